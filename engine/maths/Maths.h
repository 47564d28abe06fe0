// Everyday mathematics of the game: blending, angles, rotations. Angles are degrees unless a comment says otherwise.
#pragma once

#include "base/Vec.h"

namespace engine {

constexpr float Clamp01(float t) { return t < 0 ? 0 : t > 1 ? 1 : t; }

constexpr float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Colour Lerp(Colour a, Colour b, float t) { return a + (b + a * -1.f) * Clamp01(t); }
constexpr float InverseLerp(float a, float b, float value) { return a == b ? 0 : Clamp01((value - a) / (b - a)); }
constexpr float SmoothStep(float a, float b, float t) {
    t = Clamp01(t);
    return Lerp(a, b, t * t * (3 - 2 * t));
}

float MoveTowards(float x, float to, float most); // never past `to`
Vec2 MoveTowards(Vec2 x, Vec2 to, float most);
Vec3 MoveTowards(Vec3 x, Vec3 to, float most);

float Repeat(float t, float length);    // 0 to length, over and over
float PingPong(float t, float length);  // there and back
float DeltaAngle(float from, float to); // the shortest way, -180 to 180
float Angle(Vec3 a, Vec3 b);
float SignedAngle(Vec3 a, Vec3 b, Vec3 axis);
float Angle(Quat a, Quat b);

float Round(float x); // halves to even
int RoundToInt(float x);
bool Same(float a, float b); // within 10⁻⁶ of the larger one, at least 10⁻⁶
bool Same(Vec2 a, Vec2 b);   // squared distance below 10⁻¹⁰
bool Same(Vec3 a, Vec3 b);

Quat LookRotation(Vec3 forward, Vec3 up = Vec3::Up());
Quat FromTo(Vec3 from, Vec3 to);     // the shortest turn that leads from one direction to the other
Quat Slerp(Quat a, Quat b, float t); // t is clamped
Quat RotateTowards(Quat from, Quat to, float mostDegrees);
Vec3 RotateTowards(Vec3 from, Vec3 to, float mostRadians, float mostLength = 0);

} // namespace engine
