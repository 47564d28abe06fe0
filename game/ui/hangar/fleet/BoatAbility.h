// What a boat can do that others cannot, as players read it.
#pragma once

#include "sharedlogic/tables/FleetDefs.h"

namespace Keldrath {

struct BoatAbility {
    String icon = "", title = "", description = ""; // all empty for a boat without one

    static BoatAbility Of(const SubmarineDef& boat);
};

} // namespace Keldrath
