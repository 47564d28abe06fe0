/*
 * Moves values towards targets by limited steps, wraps numbers and angles, and builds and blends
 * rotations. The rotation functions rest on each other: both RotateTowards measure with Angle and
 * turn with Slerp, and LookRotation falls back on FromTo. Small thresholds catch zero lengths and
 * nearly equal or opposite directions before they reach a division or acos.
 */
#include "engine/maths/Maths.h"

namespace engine {

template <class T> static T Approach(T x, T to, float most) {
    T way = to - x;
    float length = way.Length();
    // The second test keeps a tiny distance out of the division even when `most` is 0.
    return length <= most || length < 1e-12f ? to : x + way * (most / length);
}

float MoveTowards(float x, float to, float most) {
    return std::abs(to - x) <= most ? to : x + std::copysign(most, to - x);
}
Vec2 MoveTowards(Vec2 x, Vec2 to, float most) { return Approach(x, to, most); }
Vec3 MoveTowards(Vec3 x, Vec3 to, float most) { return Approach(x, to, most); }

float Repeat(float t, float length) {
    // floor makes negative input wrap upwards: -30 with length 360 becomes 330. The clamp catches
    // rounding at the ends.
    return length > 0 ? std::clamp(t - std::floor(t / length) * length, 0.f, length) : 0;
}
// With length 3, t = 5 gives 3 - |5 - 3| = 1, on the way back.
float PingPong(float t, float length) { return length - std::abs(Repeat(t, length * 2) - length); }

float DeltaAngle(float from, float to) {
    float delta = Repeat(to - from, 360);
    // From 350 to 10 the difference -340 wraps to 20; from 10 to 350 it is 340 and becomes -20.
    // Exactly half a turn stays +180.
    return delta > 180 ? delta - 360 : delta;
}

float Angle(Vec3 a, Vec3 b) {
    float lengths = std::sqrt(a.LengthSquared() * b.LengthSquared());
    // Rounding can push the quotient just past 1, where acos would give NaN.
    return lengths < 1e-15f ? 0 : std::acos(std::clamp(Dot(a, b) / lengths, -1.f, 1.f)) * Degrees;
}
float SignedAngle(Vec3 a, Vec3 b, Vec3 axis) { return std::copysign(Angle(a, b), Dot(axis, Cross(a, b))); }
float Angle(Quat a, Quat b) {
    // q and -q are the same rotation, so the sign of the dot product is dropped.
    float dot = std::min(std::abs(Dot(a, b)), 1.f);
    return dot > 0.999999f ? 0 : std::acos(dot) * 2 * Degrees;
}

float Round(float x) { return std::nearbyint(x); } // the processor rounds halves to even unless told otherwise
int RoundToInt(float x) { return static_cast<int>(Round(x)); }

bool Same(float a, float b) { return std::abs(b - a) <= std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 1e-6f); }
bool Same(Vec2 a, Vec2 b) { return (a - b).LengthSquared() < 1e-10f; }
bool Same(Vec3 a, Vec3 b) { return (a - b).LengthSquared() < 1e-10f; }

// Expects perpendicular unit axes. Each branch takes the root for a component that is large enough
// to divide by. A half turn about up has trace -1 and lands in the `up.y` branch with s = 4, which
// gives y = 1 and the rest 0.
static Quat FromAxes(Vec3 right, Vec3 up, Vec3 forward) {
    float trace = right.x + up.y + forward.z;
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        return {(up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, s / 4};
    }
    if (right.x > up.y && right.x > forward.z) {
        float s = std::sqrt(1 + right.x - up.y - forward.z) * 2;
        return {s / 4, (up.x + right.y) / s, (forward.x + right.z) / s, (up.z - forward.y) / s};
    }
    if (up.y > forward.z) {
        float s = std::sqrt(1 + up.y - right.x - forward.z) * 2;
        return {(up.x + right.y) / s, s / 4, (forward.y + up.z) / s, (forward.x - right.z) / s};
    }
    float s = std::sqrt(1 + forward.z - right.x - up.y) * 2;
    return {(forward.x + right.z) / s, (forward.y + up.z) / s, s / 4, (right.y - up.x) / s};
}

Quat LookRotation(Vec3 forward, Vec3 up) {
    Vec3 ahead = forward.Normalized();
    if (ahead == Vec3()) return {};
    Vec3 right = Cross(up, ahead).Normalized();
    if (right == Vec3()) return FromTo(Vec3::Forward(), ahead); // looking along `up`
    // The up axis is rebuilt from the other two, so the `up` passed in need not be perpendicular
    // to `forward`.
    return FromAxes(right, Cross(ahead, right), ahead).Normalized();
}

Quat FromTo(Vec3 from, Vec3 to) {
    Vec3 a = from.Normalized(), b = to.Normalized();
    float dot = Dot(a, b);
    if (dot > 0.999999f) return {};
    // Opposite directions leave no usable cross product, so any perpendicular axis serves; Up
    // steps in when `a` lies along Right.
    if (dot < -0.999999f) {
        Vec3 axis = Cross(Vec3::Right(), a);
        return Quat::About(axis.LengthSquared() < 1e-6f ? Cross(Vec3::Up(), a) : axis, 180);
    }
    Vec3 axis = Cross(a, b);
    // Sine times axis and 1 + cosine, once normalized, are the quaternion of the full angle,
    // without trigonometry.
    return Quat(axis.x, axis.y, axis.z, 1 + dot).Normalized();
}

Quat Slerp(Quat a, Quat b, float t) {
    t = Clamp01(t);
    float dot = Dot(a, b);
    // Negating b keeps its rotation but makes the blend take the short way.
    if (dot < 0) b = {-b.x, -b.y, -b.z, -b.w}, dot = -dot;
    float fromA = 1 - t, fromB = t;
    // For closer rotations the sine nears 0, so the plain linear weights stay and the normalizing
    // below corrects the length.
    if (dot < 0.9995f) {
        float angle = std::acos(dot), sine = std::sin(angle);
        fromA = std::sin(fromA * angle) / sine;
        fromB = std::sin(fromB * angle) / sine;
    }
    return Quat(a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB, a.z * fromA + b.z * fromB,
                a.w * fromA + b.w * fromB)
        .Normalized();
}

Quat RotateTowards(Quat from, Quat to, float mostDegrees) {
    float angle = Angle(from, to);
    return angle <= 0 ? to : Slerp(from, to, std::min(1.f, mostDegrees / angle));
}

Vec3 RotateTowards(Vec3 from, Vec3 to, float mostRadians, float mostLength) {
    float fromLength = from.Length(), toLength = to.Length();
    // Without a length there is no direction to turn, so the vector moves straight.
    if (fromLength < 1e-6f || toLength < 1e-6f) return MoveTowards(from, to, mostLength);
    float angle = Angle(from, to) * Radians;
    Quat turn = angle < 1e-6f ? Quat() : Slerp(Quat(), FromTo(from, to), std::min(1.f, mostRadians / angle));
    // When the step covers the whole angle, the target's own direction is used, free of the
    // rounding of the turn.
    Vec3 direction = mostRadians >= angle ? to / toLength : (turn * from).Normalized();
    return direction * MoveTowards(fromLength, toLength, mostLength);
}

} // namespace engine
