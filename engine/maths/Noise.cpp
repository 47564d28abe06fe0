/*
 * Computes gradient noise on a grid that repeats every 256 cells, and sine and cosine from a fixed
 * series, since library versions may differ in their last bits. Noise hashes the four corners of a
 * cell through one shuffled table and blends their gradients. SinExact and CosExact share
 * SineSeries and differ by one quarter turn.
 */
#include "engine/maths/Noise.h"

#include "engine/maths/Random.h"

#include <array>

namespace engine {

namespace noise {

// Shuffled once, on first use. The seed and the order of the swaps fix the pattern, so changing
// either changes all noise.
static const std::array<uint8_t, 256>& Permutation() {
    static const std::array<uint8_t, 256> shuffled = [] {
        std::array<uint8_t, 256> p;
        for (int i = 0; i < 256; i++) p[static_cast<size_t>(i)] = static_cast<uint8_t>(i);
        Random random(0);
        for (int i = 255; i >= 1; i--)
            std::swap(p[static_cast<size_t>(i)], p[static_cast<size_t>(random.Range(0, i + 1))]);
        return p;
    }();
    return shuffled;
}

// The corner's gradient times the way from it.
static float Corner(int i, int j, float x, float y) {
    static constexpr float d = 0.70710677f;
    static constexpr Vec2 gradients[8] = {{1, 0}, {d, d}, {0, 1}, {-d, d}, {-1, 0}, {-d, -d}, {0, -1}, {d, -d}};
    const auto& p = Permutation();
    // The masks also wrap negative cells: -1 & 255 is 255.
    Vec2 gradient = gradients[p[static_cast<size_t>((p[static_cast<size_t>(i & 255)] + j) & 255)] & 7];
    return gradient.x * x + gradient.y * y;
}

// Slope and curvature are 0 at both ends, so neighbouring cells join without creases.
static float Fade(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }
static float Blend(float a, float b, float t) { return a + (b - a) * t; }

} // namespace noise

float Noise(float x, float y) {
    float floorX = std::floor(x), floorY = std::floor(y), u = x - floorX, v = y - floorY;
    // Far outside of int the pattern repeats all the same.
    int i = static_cast<int>(std::fmod(floorX, 256.f)), j = static_cast<int>(std::fmod(floorY, 256.f));
    float fadeX = noise::Fade(u), fadeY = noise::Fade(v);
    float low = noise::Blend(noise::Corner(i, j, u, v), noise::Corner(i + 1, j, u - 1, v), fadeX);
    float high = noise::Blend(noise::Corner(i, j + 1, u, v - 1), noise::Corner(i + 1, j + 1, u - 1, v - 1), fadeX);
    // Unit gradients reach at most about 0.7071 in the middle of a cell, which this factor turns
    // into 0.5. At whole numbers the blend is 0, leaving 0.5.
    return std::clamp(0.5f + 0.70710677f * noise::Blend(low, high, fadeY), 0.f, 1.f);
}

// Quarter turns are taken off, the rest lies within ±45°, where a short series is exact enough.
static float SineSeries(double degrees, int quarter) {
    degrees -= 90.0 * std::nearbyint(degrees / 90.0);
    double x = degrees * (3.14159265358979323846 / 180), x2 = x * x;
    double sine = x * (1 - x2 / 6 * (1 - x2 / 20 * (1 - x2 / 42 * (1 - x2 / 72 * (1 - x2 / 110)))));
    double cosine = 1 - x2 / 2 * (1 - x2 / 12 * (1 - x2 / 30 * (1 - x2 / 56 * (1 - x2 / 90 * (1 - x2 / 132)))));
    // For the sine of 120 the quarter is 1 and the rest 30, so it returns cos 30; the cosine uses
    // quarter 2 and returns -sin 30 = -0.5. The mask maps negative quarters, -1 to 3.
    switch (quarter & 3) {
    case 0: return static_cast<float>(sine);
    case 1: return static_cast<float>(cosine);
    case 2: return static_cast<float>(-sine);
    default: return static_cast<float>(-cosine);
    }
}
// Must round as SineSeries does, or quarter and rest would not belong together. fmod keeps large
// angles within int.
static int QuarterOf(double degrees) { return static_cast<int>(std::fmod(std::nearbyint(degrees / 90.0), 4.0)); }

float SinExact(float degrees) {
    return SineSeries(static_cast<double>(degrees), QuarterOf(static_cast<double>(degrees)));
}
float CosExact(float degrees) {
    return SineSeries(static_cast<double>(degrees), QuarterOf(static_cast<double>(degrees)) + 1);
}

} // namespace engine
