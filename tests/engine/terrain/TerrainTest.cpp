/*
 * Pins down the ground that a Terrain stores, measures and hands to physics. One test hashes 2000
 * sampled heights and normals, one reads a 3x3 grid that can be worked out by hand, and one sends
 * rays, shapes and a falling body at the surface. Seeded noise makes the ground of the first and
 * the last, centred on x and z, with height 0 at y = -80.
 */
#include "engine/terrain/Terrain.h"
#include "engine/core/Headless.h"
#include "engine/maths/Noise.h"
#include "engine/maths/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/physics/SphereCollider.h"
#include "engine/terrain/TerrainCollider.h"

#include <bit>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// The collider is added before the heights are set, so it has to take in later changes. The
// heights go in row after row: i runs along z, j along x.
Ref<Terrain> SeededTerrain(int resolution, int seed) {
    Ref<Object> object = Object::Create("Seabed");
    object->Place().SetPosition({-500, -80, -400});
    Ref<Terrain> terrain = object->Add<Terrain>();
    terrain->SetResolution(resolution);
    terrain->SetSize({1000, 60, 800});
    object->Add<TerrainCollider>();
    Random random(seed);
    float a = static_cast<float>(random.Range(0, 50)), b = static_cast<float>(random.Range(0, 50));
    std::vector<float> heights;
    for (int i = 0; i < resolution; i++)
        for (int j = 0; j < resolution; j++)
            heights.push_back(Noise(0.07f * static_cast<float>(i) + a, 0.05f * static_cast<float>(j) + b));
    terrain->SetHeights(heights);
    return terrain;
}

struct Hash { // FNV-1a over the bits of floats
    uint32_t value = 2166136261u;
    // Takes the four bytes by shifting, lowest first, so the byte order of the machine plays no
    // part. The product wraps at 32 bits, as unsigned numbers do.
    void Add(float number) {
        for (int shift = 0; shift < 32; shift += 8)
            value = (value ^ (std::bit_cast<uint32_t>(number) >> shift & 255)) * 16777619u;
    }
};

} // namespace

TEST(TerrainHeights, AreEqualOnAllMachinesToTheBit) {
    Headless app;
    Ref<Terrain> terrain = SeededTerrain(65, 7);
    EXPECT_EQ(Terrain::Active(), terrain);
    Hash heights, normals;
    Random random(3);
    for (int i = 0; i < 2000; i++) {
        Vec3 point(random.Range(-500.f, 500.f), 0, random.Range(-400.f, 400.f));
        heights.Add(terrain->HeightAt(point));
        // NormalAt takes shares of the size from 0 to 1, while HeightAt takes a position in the
        // world.
        Vec3 normal = terrain->NormalAt((point.x + 500) / 1000, (point.z + 400) / 800);
        for (int axis = 0; axis < 3; axis++) normals.Add(normal[axis]);
    }
    EXPECT_EQ(heights.value, 4240144456u);
    EXPECT_EQ(normals.value, 1695082893u);
}

TEST(TerrainHeights, LieAlongXAndZAsWritten) {
    Headless app;
    Ref<Terrain> terrain = Object::Create("Seabed")->Add<Terrain>();
    terrain->SetResolution(3);
    terrain->SetSize({20, 10, 40});
    terrain->SetHeights(std::vector<float>{0, 0, 0, 0, 0, 0, 0, 1, NAN}); // [2][1]: z = 40, x = 10
    EXPECT_EQ(terrain->HeightAt({10, 99, 40}), 10);
    // The middle of a cell with corners 0, 0, 0 and 1: a quarter of the height 10.
    EXPECT_EQ(terrain->HeightAt({5, 0, 30}), 2.5f);
    EXPECT_EQ(terrain->HeightAt({10, 0, 500}), 10); // beyond the edge
    EXPECT_LT(terrain->NormalAt(0.5f, 1).z, 0);
    // The NAN beside the 1 has to count as something lower, since a normal of NAN would fail this
    // comparison.
    EXPECT_GT(terrain->NormalAt(1, 1).x, 0);
    EXPECT_THROW(terrain->SetHeights(std::vector<float>(8)), RangeError);
}

TEST(TerrainCollider, LiesWhereTheHeightsAre) {
    Headless app;
    Ref<Terrain> terrain = SeededTerrain(129, 1);
    Random random(5);
    // ASSERT_TRUE leaves just this lambda, not the test. The second call draws on from the same
    // Random and so tries other points.
    auto check = [&] {
        for (int i = 0; i < 200; i++) {
            Vec3 from(random.Range(-490.f, 490.f), 100, random.Range(-390.f, 390.f));
            auto hit = Physics::Ray(from, {0, -1, 0});
            ASSERT_TRUE(hit) << from.x << " " << from.z;
            EXPECT_NEAR(hit->point.y, -80 + terrain->HeightAt(from), 0.4f); // triangles, not curved cells
            EXPECT_GT(hit->normal.y, 0.5f);
        }
    };
    check();
    std::vector<float> flat(terrain->Heights().size(), 0.25f);
    terrain->SetHeights(flat); // counts at once
    check();
    auto hit = Physics::Sphere({0, 0, 0}, 5, {0, -1, 0}, 100);
    ASSERT_TRUE(hit);
    // The ground is now at -80 + 0.25 * 60 = -65, which a ball of radius 5 coming from y = 0
    // touches after 60.
    EXPECT_NEAR(hit->distance, 60, 0.05f);
    EXPECT_EQ(Physics::Box({0, -65, 0}, Vec3(1)).size(), 1u);
    EXPECT_EQ(Physics::Box({0, -60, 0}, Vec3(1)).size(), 0u);

    Ref<Object> wreck = Object::Create("Wreck");
    wreck->Place().SetPosition({30, -62, 30});
    wreck->Add<Body>();
    wreck->Add<SphereCollider>();
    app.Run(3);
    EXPECT_NEAR(wreck->Place().Position().y, -64.5f, 0.05f);
}
