/*
 * Moves a value towards its target by the exact solution of a critically damped spring, so without
 * a speed limit the step length hardly matters. The overloads of Smooth share one template, for
 * which Length and Dot also accept plain floats.
 */
#include "engine/maths/Smooth.h"

#include "engine/maths/Maths.h"

namespace engine {

namespace smoothing {

static float Length(float x) { return std::abs(x); }
template <class V> static float Length(V v) { return v.Length(); }
static float Dot(float a, float b) { return a * b; }
template <class V> static float Dot(V a, V b) { return ::Dot(a, b); }

template <class V> static V Follow(V x, V to, V& velocity, float time, float maxSpeed, float dt) {
    if (dt <= 0) return x;
    time = std::max(time, 0.0001f);
    float w = 2 / time, most = maxSpeed * time;
    V d = x - to;
    // Limits speed by pretending that the target is nearer: with time 0.5 and maxSpeed 10, at most
    // 5 away.
    if (float length = Length(d); length > most) d = d * (most / length);
    V k = (velocity + d * w) * dt;
    float e = std::exp(-w * dt);
    velocity = (velocity - k * w) * e;
    // From 0 to 10 at rest, with time 1 and dt 0.5, this gives 10 - 20 * 0.368 = 2.64.
    V result = (x - d) + (d + k) * e;
    if (Dot(to - x, result - to) > 0) { // beyond the target
        velocity = V();
        return to;
    }
    return result;
}

} // namespace smoothing

float Smooth(float x, float to, float& velocity, float time, float maxSpeed, float dt) {
    return smoothing::Follow(x, to, velocity, time, maxSpeed, dt);
}
Vec2 Smooth(Vec2 x, Vec2 to, Vec2& velocity, float time, float maxSpeed, float dt) {
    return smoothing::Follow(x, to, velocity, time, maxSpeed, dt);
}
Vec3 Smooth(Vec3 x, Vec3 to, Vec3& velocity, float time, float maxSpeed, float dt) {
    return smoothing::Follow(x, to, velocity, time, maxSpeed, dt);
}

} // namespace engine
