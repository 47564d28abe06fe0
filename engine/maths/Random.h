// Random numbers that are equal on all machines for the same seed. `Shared()` is the generator for everyone; whoever
// needs a course of its own, such as seeded scenery, owns a Random. Every call costs one draw unless it says otherwise.
#pragma once

#include "base/Vec.h"

namespace engine {

class Random {
public:
    Random() = default;
    explicit Random(int32_t seed) { Seed(seed); }
    static Random& Shared(); // seeded from the clock

    void Seed(int32_t seed);
    uint64_t State = 0;

    uint32_t Draw();
    int Range(int a, int b);       // b excluded; a when b ≤ a
    float Range(float a, float b); // both included
    float Value() { return Range(0.f, 1.f); }
    Vec3 OnSphere();   // two draws
    Vec3 InSphere();   // three
    Vec2 InCircle();   // two
    Quat Rotation();   // three, even over all rotations
    ::Colour Colour(); // three, opaque
};

} // namespace engine
