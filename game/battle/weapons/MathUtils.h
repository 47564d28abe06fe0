// Directions that are spread evenly, in rings: for the fragments of a cluster torpedo.
#pragma once

#include "base/Vec.h"

#include <vector>

namespace MathUtils {

// Exactly `count`, up to `maxTheta` radians around `forward`.
std::vector<Vec3> SampleUniformlyWithinCone(float maxTheta, int count, Vec3 up, Vec3 forward, Vec3 right);
// Exactly `count`, all around.
std::vector<Vec3> SampleUniformlyWithinConeSpherical(int count, Vec3 up, Vec3 forward, Vec3 right);
// About `count`, in rings of latitude, with both poles.
std::vector<Vec3> SampleUniformlyWithinSphere(int count);

} // namespace MathUtils
