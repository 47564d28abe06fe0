// Follows a target softly, like a critically damped spring. The caller keeps the velocity from one call to the next.
#pragma once

#include "base/Vec.h"
#include "engine/core/Time.h"

#include <limits>

namespace engine {

constexpr float NoLimit = std::numeric_limits<float>::infinity();

float Smooth(float x, float to, float& velocity, float time, float maxSpeed = NoLimit, float dt = Time::Delta);
Vec2 Smooth(Vec2 x, Vec2 to, Vec2& velocity, float time, float maxSpeed = NoLimit, float dt = Time::Delta);
Vec3 Smooth(Vec3 x, Vec3 to, Vec3& velocity, float time, float maxSpeed = NoLimit, float dt = Time::Delta);

} // namespace engine
