// How a movement between two values gathers and loses speed.
#pragma once

#include "engine/maths/Curve.h"

namespace engine {

ENUM_HERE(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
          OutQuart, InOutQuart)

float Eased(Ease ease, float share); // both 0 to 1

} // namespace engine
