// The colours of something that can be selected.
#pragma once

#include "base/Vec.h"

namespace TavrinLib::UI {

struct StateColour {
    Colour normal, selected;
};

} // namespace TavrinLib::UI
