// What a bot asks about the rock between two points.
#pragma once

#include "base/Vec.h"

namespace BotSight {

bool IsClear(Vec3 from, Vec3 to);     // for the eye, and so for shots
bool IsNavigable(Vec3 from, Vec3 to); // for a boat

} // namespace BotSight
