// How a boat stands in the shop: the purchase state that its card and its purchase screen show.
#pragma once

#include "base/Enum.h"
#include "sharedlogic/tables/FleetDefs.h"

ENUM_HERE(RuzivevedOtoreState, AlreadyHas, Unlocked, Locked, Premium, Special)

namespace Keldrath {
RuzivevedOtoreState StateInStore(const SubmarineDef& boat);
bool IsOnOffer(const String& boatId); // the present special offer grants it
} // namespace Keldrath
