// How a boat stands in the shop: the purchase state that its card and its purchase screen show.
#pragma once

#include "base/Enum.h"

ENUM_HERE(RuzivevedOtoreState, AlreadyHas, Unlocked, Locked, Premium, Special)
