/*
 * Draws numbers from one 64-bit state, and every other method shapes the results of Draw. The
 * number and order of draws are part of the behaviour: changing them shifts everything drawn later
 * from the same seed.
 */
#include "engine/maths/Random.h"

#include "base/Chance.h"
#include "engine/maths/Noise.h"

#include <bit>

namespace engine {

Random& Random::Shared() {
    static Random shared(static_cast<int32_t>(Chance::Draw()));
    return shared;
}

uint32_t Random::Draw() {
    uint64_t s = State;
    State = s * 6364136223846793005ull + 1442695040888963407ull;
    // The output comes from the old state, rotated by its top five bits.
    return std::rotr(static_cast<uint32_t>(((s >> 18) ^ s) >> 27), static_cast<int>(s >> 59));
}

void Random::Seed(int32_t seed) {
    State = 0;
    Draw();
    State += static_cast<uint32_t>(seed);
    Draw();
}

int Random::Range(int a, int b) {
    // Drawn before the check, so that an empty range costs a draw too.
    uint32_t draw = Draw();
    if (b <= a) return a;
    uint64_t width = static_cast<uint64_t>(static_cast<int64_t>(b) - a);
    // Scales without a modulo: for 0 to 6 a draw of 2³¹ gives 3.
    return static_cast<int>(a + static_cast<int64_t>(draw * width >> 32));
}

float Random::Range(float a, float b) {
    // 24 bits fit a float exactly, and dividing by their maximum makes 1 reachable.
    float t = static_cast<float>(Draw() >> 8) / 16777215.f;
    return a * (1 - t) + b * t;
}

Vec3 Random::OnSphere() {
    // An even height gives an even spread over the surface.
    float z = Range(-1.f, 1.f), angle = Range(0.f, 360.f), radius = std::sqrt(std::max(0.f, 1 - z * z));
    return {radius * CosExact(angle), radius * SinExact(angle), z};
}
Vec3 Random::InSphere() {
    Vec3 direction = OnSphere();
    return direction * std::cbrt(Value());
}
Vec2 Random::InCircle() {
    // The root evens out the area; without it points would crowd the centre.
    float angle = Range(0.f, 360.f), radius = std::sqrt(Value());
    return {radius * CosExact(angle), radius * SinExact(angle)};
}
Quat Random::Rotation() {
    float u = Value(), a = Range(0.f, 360.f), b = Range(0.f, 360.f), x = std::sqrt(1 - u), y = std::sqrt(u);
    return {x * SinExact(a), x * CosExact(a), y * SinExact(b), y * CosExact(b)};
}
Colour Random::Colour() {
    float r = Value(), g = Value(), b = Value();
    return {r, g, b, 1};
}

} // namespace engine
