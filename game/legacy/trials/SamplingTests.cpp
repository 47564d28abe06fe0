/*
 * Draws samples as lines, anew in each frame. The terrain test projects its object onto the active
 * terrain and draws 64 spokes and the normal from there. The directions test turns the object's
 * axes at random, hands them to the cone or the spherical sampler, and draws the resulting
 * directions along with the axes themselves.
 */
#include "game/legacy/trials/SamplingTests.h"

#include "engine/debug/DebugWindows.h"
#include "engine/maths/Random.h"
#include "engine/terrain/Terrain.h"
#include "game/battle/weapons/MathUtils.h"

using engine::DebugWindows;

void TerrainSamplingTest::OnFrame() {
    constexpr float MarkRadius = 10, NormalLength = 20;
    Ref<engine::Terrain> terrain = engine::Terrain::Active();
    if (!terrain) return;
    // `share` is the place on the terrain as a fraction of its size, which NormalAt takes: 50
    // units in on a terrain 200 wide is 0.25.
    Vec3 ground = Place().Position(), share = (ground - terrain->Position()) / terrain->Size();
    // HeightAt is taken relative to the terrain, so the terrain's own height is added: 12 on a
    // terrain at 5 gives 17.
    ground.y = terrain->HeightAt(ground) + terrain->Position().y;
    for (Vec3 spoke : MathUtils::SampleUniformlyWithinSphere(64))
        DebugWindows::Line(ground, ground + spoke * MarkRadius);
    DebugWindows::Line(ground, ground + terrain->NormalAt(share.x, share.z) * NormalLength);
}

void DirectionsSamplingTest::OnFrame() {
    engine::Random& chance = engine::Random::Shared();
    bool cone = _testDistribution == TestDistribution::Cone;
    // The cone is only rolled, by an angle about the fixed forward axis, while the sphere gets a
    // fully random rotation.
    Quat turn = cone ? Quat::About(Vec3::Forward(), static_cast<float>(chance.Range(0, 360))) : chance.Rotation();
    Vec3 from = Place().Position();
    Vec3 forward = turn * Place().Forward(), up = turn * Place().Up(), right = turn * Place().Right();
    // Values out of range are pulled in: 0 draws one sample, 100 draws 64.
    int count = std::clamp(_numSamples, 1, 64);
    for (Vec3 direction : cone ? MathUtils::SampleUniformlyWithinCone(_maxTheta, count, up, forward, right)
                               : MathUtils::SampleUniformlyWithinConeSpherical(count, up, forward, right))
        DebugWindows::Line(from, from + direction * 5, {0.5f, 0.5f, 0.5f});
    // The turned axes show how the samples lie: forward is red, up is blue and right is green.
    DebugWindows::Line(from, from + forward * 3, {1, 0, 0});
    DebugWindows::Line(from, from + up * 3, {0, 0, 1});
    DebugWindows::Line(from, from + right * 3, {0, 1, 0});
}

COMPONENT(TerrainSamplingTest)
COMPONENT(DirectionsSamplingTest, FIELD(_testDistribution), FIELD(_numSamples), FIELD(_maxTheta))
