// What the roles ask about capture zones and grab points. Those that are switched off do not count: the zones in a grab
// match, and points that were taken.
#pragma once

#include "base/Ref.h"
#include "base/Vec.h"

class CapturePoint;
class ObjectiveVolume;
class PointForGrab;

class BotObjectives {
public:
    static bool IsOn(const Ref<ObjectiveVolume>& objective);
    // Of equally near ones the later; none without any.
    static Ref<CapturePoint> NearestZone(Vec3 from);
    static Ref<PointForGrab> NearestGrabPoint(Vec3 from);
    // A random point on the way from the objective's near edge (0) to its centre (1).
    static Vec3 Approach(const ObjectiveVolume& objective, Vec3 from, float leastDepth, float mostDepth);
};
