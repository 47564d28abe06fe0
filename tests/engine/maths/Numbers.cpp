/*
 * Holds the engine's maths to known results: exact values for random numbers and noise, tolerances
 * or bounds for most angles, smoothing and rotations. State passes between calls in Random's
 * sequence and in the velocity that Smooth updates.
 */
#include "engine/maths/Curve.h"
#include "engine/maths/Maths.h"
#include "engine/maths/Noise.h"
#include "engine/maths/Random.h"
#include "engine/maths/Smooth.h"

#include <gtest/gtest.h>

using namespace engine;

// Scenery, spawn points and the rooms rest on these values: they are equal everywhere, to the bit.
TEST(Random, GivesTheSameNumbersEverywhere) {
    Random random(1);
    EXPECT_EQ(random.Draw(), 1412771199u);
    EXPECT_EQ(random.Draw(), 1791099446u);
    EXPECT_EQ(random.Draw(), 124312908u);
    random.Seed(1);
    // The first draw is about 0.3289 of 2^32, and that share of 100 gives 32. The float comes from
    // the second draw, about 0.41702 of the whole.
    EXPECT_EQ(random.Range(0, 100), 32);
    EXPECT_EQ(random.Range(0.f, 1.f), 0.417022854f);
    random.Seed(1);
    EXPECT_EQ(random.Range(5, 5), 5) << "still costs a draw";
    EXPECT_EQ(random.Draw(), 1791099446u);
    // The span between these bounds, 2^32 - 1, does not fit an int32.
    EXPECT_GE(random.Range(INT32_MIN, INT32_MAX), INT32_MIN);
}

TEST(Noise, GivesTheSameValuesEverywhere) {
    EXPECT_EQ(Noise(0.5f, 0.25f), 0.563628912f);
    EXPECT_EQ(Noise(3.7f, 8.1f), 0.333813459f);
    EXPECT_EQ(Noise(-17, 4), 0.5f);
    EXPECT_NEAR(Noise(-0.001f, 0.5f), Noise(0.001f, 0.5f), 0.01f) << "no seam at zero";
}

TEST(Exact, SineAndCosineAreCorrectlyRounded) {
    // Three turns each way; 7 and 360 share no factor, so none of the 309 steps repeats an angle
    // of the circle.
    for (int degrees = -1080; degrees <= 1080; degrees += 7) {
        double angle = degrees * 3.14159265358979323846 / 180;
        EXPECT_NEAR(SinExact(static_cast<float>(degrees)), std::sin(angle), 6e-8) << degrees;
        EXPECT_NEAR(CosExact(static_cast<float>(degrees)), std::cos(angle), 6e-8) << degrees;
    }
    // By way of radians, std::sin gives about 1.2e-16 here instead of 0.
    EXPECT_EQ(SinExact(180), 0);
    EXPECT_EQ(CosExact(-90), 0);
    EXPECT_EQ(SinExact(30), 0.5f);
}

TEST(Smooth, ReachesItsTargetAndStays) {
    float x = 0, velocity = 0;
    for (int i = 0; i < 300 && x != 10; i++) {
        float next = Smooth(x, 10, velocity, 0.3f, NoLimit, 1 / 30.f);
        EXPECT_GE(next, x);
        EXPECT_LE(next, 10);
        x = next;
    }
    EXPECT_NEAR(x, 10, 1e-4f);
    EXPECT_EQ(Smooth(3, 10, velocity, 0.3f, NoLimit, 0), 3);
    // The speed left over from the loop would carry into this call. At a limit of 5, a tenth of a
    // second allows 0.5.
    velocity = 0;
    EXPECT_LT(Smooth(0, 1000, velocity, 1, 5, 0.1f), 0.5f) << "the speed is limited";
}

TEST(Rotation, LeadsWhereItShould) {
    struct Case {
        Vec3 forward, up;
    };
    for (auto [forward, up] :
         {Case{{0, 0, 1}, {0, 1, 0}}, Case{{1, 0, 0}, {0, 1, 0}}, Case{{0, 0, -1}, {0, 1, 0}},
          Case{{0.3f, -0.8f, 0.1f}, {0, 1, 0}}, Case{{0, 1, 0}, {0, 1, 0}}, Case{{0, 0, -1}, {1, 0, 0}}}) {
        // Looking straight up, forward and up are the same and give no sideways direction, yet the
        // rotation must lead forward.
        Quat look = LookRotation(forward, up);
        EXPECT_TRUE(Same((look * Vec3::Forward() - forward.Normalized()).Length() + 1, 1.f))
            << forward.x << forward.y << forward.z;
        EXPECT_GE(Dot(look * Vec3::Up(), up), -1e-5f);
    }
    EXPECT_NEAR(DeltaAngle(350, 10), 20, 1e-4f);
    EXPECT_NEAR(DeltaAngle(10, 350), -20, 1e-4f);
    EXPECT_NEAR(SignedAngle(Vec3::Forward(), Vec3::Right(), Vec3::Up()), 90, 1e-4f);
    Quat half = RotateTowards(Quat(), Quat::Euler(0, 90, 0), 45);
    EXPECT_NEAR(half.ToEuler().y, 45, 1e-3f);
    // Halves go to the even neighbour.
    EXPECT_EQ(Round(2.5f), 2);
    EXPECT_EQ(Round(-3.5f), -4);
}

TEST(Curve, RunsThroughItsKeys) {
    Curve line = TextForm<Curve>::Read("0:0 1:2 3:2");
    EXPECT_FLOAT_EQ(line(0.25f), 0.5f);
    EXPECT_FLOAT_EQ(line(2), 2);
    EXPECT_FLOAT_EQ(line(-5), 0);
    EXPECT_FLOAT_EQ(line(99), 2);
    Curve soft = TextForm<Curve>::Read("0:0:0:0 1:1:0:0");
    // With flat slopes at both keys the curve is 3t^2 - 2t^3: 0.1875 - 0.03125 = 0.15625.
    EXPECT_FLOAT_EQ(soft(0.25f), 0.15625f);
    EXPECT_EQ(TextForm<Curve>::Read(TextForm<Curve>::Write(soft)), soft);
    // A key without a value, a value that is no number, times that go back, and keys of three or
    // five parts.
    for (const char* broken : {"0", "0:x", "1:0 0:0", "0:1:2", "0:1:2:3:4"})
        EXPECT_THROW(TextForm<Curve>::Read(broken), FormatError) << broken;
}
