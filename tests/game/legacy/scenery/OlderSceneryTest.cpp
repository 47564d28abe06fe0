// Small components that moved, dressed and sounded older scenes.
#include "engine/core/Scenes.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/legacy/scenery/MeshGraphGenerator.h"
#include "game/legacy/scenery/TQ_AudioSys.h"
#include "tests/ExpectError.h"
#include "tests/game/core/GameWorld.h"
#include "tests/game/scenery/Staged.h"

#include <gtest/gtest.h>

namespace olderScenery {

using engine::Material, engine::Mesh, engine::Renderer;

// Each row runs in a world of its own, so nothing an earlier component moved can carry over. Eye
// stands at the origin and Goal at 30,0,10, and the expected places and directions can be worked
// out from these two.
TEST(SceneMotion, EachMovesItsObjectAsItSays) {
    struct Row {
        const char* components;
        Vec3 at, forward; // after a second, from 0,0,10
    };
    // MoveForward covers 25 units in the second, and Rotate turns 100 degrees (sine 0.985, cosine
    // -0.174). The first Wanderer goes round by 0.7854 radians, an eighth of a circle, which puts
    // it 2 * 0.707 = 1.414 from its start on both x and z. A follower allowed 40 units a second
    // stops on the goal 30 units off instead of passing it. ShadowTransform ends up pointing away
    // from the camera, the billboard towards it.
    const Row rows[] = {
        {R"(<MoveForward/>)", {0, 0, 35}, {0, 0, 1}},
        {R"(<Rotate/>)", {0, 0, 10}, {0.985f, 0, -0.174f}},
        {R"(<TargetFollower target="#/Goal"/>)", {0.5f, 0, 10}, {1, 0, 0}},
        {R"(<TargetFollower target="#/Goal" maxVelocity="40"/>)", {30, 0, 10}, {1, 0, 0}},
        {R"(<Wanderer radius="2" heightRange="0,5" speed="0.7854"/>)", {1.414f, 5, 11.414f}, {0, 0, 1}},
        {R"(<SinusMovement speed="0,0,0" force="1,0.1,1" rotate="true" rotateForce="1,3,1"/>)", {0, 3, 10}, {1, 0, 0}},
        {R"(<Wanderer radius="0" heightRange="10,10"/><ShadowTransform/>)", {0, 10, 10}, {0, 0.707f, 0.707f}},
        {R"(<Billboard/><BillboardTransform/>)", {0, 0, 10}, {0, 0, -1}},
    };
    for (const Row& row : rows) {
        GameWorld world;
        Ref<engine::Object> moved = Staged(fmt::format(R"(<object name="Stage">
          <object name="Eye"><Camera/></object><object name="Goal" pos="30,0,10"/><object name="Moved" pos="0,0,10">{}</object>
        </object>)",
                                                       row.components))
                                        ->ChildNamed("Moved");
        // A frame is a thirtieth of a second here, so 30 of them make the second that the rows are
        // worked out for.
        world.App.Frames(30);
        EXPECT_TRUE(IsNear(moved->Place().Position(), row.at)) << row.components;
        EXPECT_TRUE(IsNear(moved->Place().Forward(), row.forward)) << row.components;
    }
}

// Sideways motion steers the wheel, while forward motion rolls it and brings the steering back.
// The second expectation starts from the angle the first one left, so the two must stay in this
// order.
TEST(SceneMotion, AFrontWheelSteersWithinItsLimitAndStraightensOut) {
    GameWorld world;
    Ref<engine::Object> car = Staged(
        R"(<object name="Car"><object name="Wheel"><WheelRotator root="#/" isFrontWheel="true"/></object></object>)");
    auto turnAfter = [&](Vec3 move) {
        // Scaling by Radians lets a move be given in degrees of arc on a wheel of radius 1: 15
        // forward rolls the wheel by 15 degrees.
        car->Place().Move(move * Radians);
        world.App.Frames();
        return car->Place().Child(0).LocalEuler();
    };
    // The 50 asked for is cut to the limit of 20. The 15 forward that follow take the steering
    // from 20 down to 5.
    EXPECT_TRUE(IsNear(turnAfter({50, 0, 0}), {0, 20, 0}));
    EXPECT_TRUE(IsNear(turnAfter({0, 0, 15}), {15, 5, 0}));
}

TEST(SceneMotion, ATrailLiesOnTheSurfaceUntilItsBoatDives) {
    GameWorld world;
    Ref<engine::Object> boat = Staged(R"(<object name="Boat" pos="5,-0.99,0">
      <object name="Hull"><Billboard/></object><object name="Trail"><TrailRenderer/><TEMPWaterTrail/></object>
    </object>)");
    world.App.Frames();
    // The trail keeps the boat's x and z but lies at height 0.02, although the boat itself is at
    // -0.99.
    EXPECT_TRUE(IsNear(boat->Place().Child(1).Position(), {5, 0.02f, 0}));
    EXPECT_FALSE(boat->Place().Child(1).Find<Renderer>()->Enabled()) << "nobody sees the hull";
    // A hundredth lower is enough to count as a dive, and then the whole trail object goes
    // inactive, not just its renderer.
    boat->Place().SetPosition({5, -1, 0});
    world.App.Frames();
    EXPECT_FALSE(boat->ChildNamed("Trail")->IsActive());
}

TEST(BuiltMeshes, AGraphRisesWithItsData) {
    GameWorld world;
    Ref<engine::Object> graph = Staged(R"(<object name="Graph"><MeshGraphGenerator xPolys="3" yWidth="4"/></object>)");
    auto heights = [&] {
        std::vector<float> all;
        for (Vec3 vertex : graph->Find<engine::MeshRenderer>()->Mesh()->vertices) all.push_back(vertex.y);
        return all;
    };
    graph->Find<MeshGraphGenerator>()->ProcessData(std::array{1.f, 0.5f}, true);
    // Three polygons across need four columns, so the eight vertices are a base row at 0 and a top
    // row at value times yWidth. 1 gives 4, 0.5 gives 2, the column between them gets the middle
    // value 3, and the last column repeats the final value.
    EXPECT_EQ(heights(), (std::vector<float>{0, 0, 0, 0, 4, 3, 2, 2}));
    graph->Find<MeshGraphGenerator>()->Clear();
    // Clear flattens the graph but keeps its eight vertices.
    EXPECT_EQ(heights(), std::vector<float>(8));

    // With no rows to build, the component reports the error and leaves the renderer without a
    // mesh.
    ExpectError("_xPolys and _yPolis must be > 0");
    EXPECT_FALSE(Staged(R"(<object name="Flat"><MeshGraphGenerator yPolys="0"/></object>)")
                     ->Find<engine::MeshRenderer>()
                     ->Mesh());
}

// The terrain component is disabled and still supplies the data. The mesh has its own resolution
// of 4, independent of the terrain's 9.
TEST(BuiltMeshes, ATerrainBecomesAMeshThatFacesUp) {
    GameWorld world;
    Ref<engine::Object> ground = Staged(R"(<object name="Ground">
      <Terrain size="30,5,60" resolution="9" enabled="false"/><TerrainDataToMesh terrainData="#" resolution="4"/>
    </object>)");
    Ref<Mesh> mesh = ground->Find<engine::MeshRenderer>()->Mesh();
    // 4 by 4 vertices enclose 3 by 3 cells of two triangles each, which makes 18.
    ASSERT_EQ(mesh->TriangleCount(), 18);
    EXPECT_EQ(mesh->vertices.back(), Vec3(30, 0, 60));
    // Of the 16 vertices only number 5, one step in from the corner on both axes, carries full
    // alpha.
    for (size_t i = 0; i < 16; i++) EXPECT_EQ(mesh->colours[i].a, i == 5 ? 255 : 0);
    // The normals are worked out again from the triangles, so an upward one shows that the winding
    // order is right.
    mesh->RecomputeNormals();
    EXPECT_TRUE(IsNear(mesh->normals[5], Vec3::Up()));
    // Switching the object off also takes the built mesh away from its renderer.
    ground->SetActive(false);
    EXPECT_FALSE(ground->Find<engine::MeshRenderer>()->Mesh());
}

TEST(SceneMotion, AWaveRingSpreadsFadesAndBeginsAgain) {
    GameWorld world;
    Ref<engine::Object> ring = Staged(R"(<object name="Ring" rect="centre 100x100">
      <Image/><Wave duration="0.99" scaleProgress="0:0 1:1" scalePower="2,2,1" alphaProgress="0:1 1:0"/>
    </object>)");
    world.App.Frames(16);
    // The first frame adds no time, so 16 frames make 15 steps, or 0.5 seconds. 0.5 / 0.99 is
    // about 0.505, which gives a scale of 2 * 0.505 = 1.01 and an alpha of 0.495, both within the
    // tolerance.
    EXPECT_NEAR(ring->Place().LocalScale().x, 1, 0.02f);
    EXPECT_NEAR(ring->Find<engine::Image>()->Colour().a, 0.5f, 0.02f);
    world.App.Frames(16);
    // The duration is just under a second so that the ring ends within these 16 frames. A scale of
    // exactly 0 means that it has started over.
    EXPECT_EQ(ring->Place().LocalScale().x, 0);
}

TEST(SceneLook, MaterialsSkyAndLightmaps) {
    GameWorld world;
    Ref<Material> sky = engine::Sky::Material = Material::Named("water_reef"), scrolled = Material::Named("kelp");
    // Taken before the stage exists, because the changer scrolls the shared material itself and
    // has to put this offset back at the end.
    const Vec2 offset = scrolled->TextureOffset();
    Ref<engine::Object> stage = Staged(R"(<object name="Stage">
      <ActiveSkyboxRotator rotationSpeed="6"/><MaterialOffsetChanger material="kelp" speed="0.01,0"/>
      <GradientTest gradientMaterial="gradient" color2="#FF0000" angle="45"/>
      <object name="First"><MeshRenderer/><LightmapSetter lightmap="noise"/></object>
      <object name="Second"><MeshRenderer/><LightmapSetter lightmap="noise"/><CopyLightmap/></object>
      <object name="Eye"><Camera/></object>
      <object name="Probe" pos="0,0,5"><ProjectionProbe targetCamera="#/Eye"/></object>
    </object>)");
    world.App.Frames(30);
    // The rotator turns a copy that it puts in place of the sky, so the angle is read from
    // Sky::Material and not from the material assigned above.
    EXPECT_NEAR(engine::Sky::Material->Get<float>("_Rotation"), 6, 0.01f);
    EXPECT_EQ(sky->Get<float>("_Rotation"), 0) << "the shared sky stays";
    // The speed counts per frame, not per second: 30 * 0.01 = 0.3.
    EXPECT_NEAR(scrolled->TextureOffset().x, offset.x + 0.3f, 0.001f);
    EXPECT_EQ(Material::Named("gradient")->Get<Colour>("_Color2"), Colour(1, 0, 0));

    const auto lit = stage->All<Renderer>(engine::Down);
    // Both setters name the same picture, yet each adds an entry of its own, so the indices are
    // neighbours until CopyLightmap acts.
    EXPECT_EQ(lit[1]->LightmapIndex, lit[0]->LightmapIndex + 1);
    lit[1]->Owner().Send("Rebake");
    EXPECT_EQ(lit[1]->LightmapIndex, lit[0]->LightmapIndex);

    // Destroying the stage is what makes the changer restore the offset.
    stage->DestroyNow();
    EXPECT_EQ(scrolled->TextureOffset(), offset);
}

TEST(SceneSound, AClipTakesItsObjectAlong) {
    GameWorld world;
    Ref<engine::Object> emitter = engine::Object::Create("Emitter");
    Ref<engine::SoundClip> clip = engine::SoundClip::Named("tap1");
    Ref<engine::AudioSource> once = emitter->Add<TQ_AudioSys>()->Play(clip, *emitter, 0.5f, 1, true, false);
    Ref<engine::AudioSource> looping = emitter->Find<TQ_AudioSys>()->Play(clip, *emitter, 1, 1, true, true);
    // The requested volume is scaled by 0.6, so 0.5 arrives as 0.3.
    EXPECT_FLOAT_EQ(once->volume, 0.3f);
    world.App.Run(clip->Length() + 0.2f);
    // The finished source is gone together with the object that carried it, which empties the
    // reference. The looping one, started with true as its last argument, plays on.
    EXPECT_FALSE(once);
    EXPECT_TRUE(looping->IsPlaying());
}

TEST(SceneSound, ASliderKeepsItsBuses) {
    GameWorld world;
    // Each call stages another slider, so a value seen by a later one must have been kept outside
    // the widget.
    auto slider = [] {
        return Staged(R"(<object name="Volume" rect="centre 100x10">
          <Slider max="100"><on event="change" call="#VolumeController.BusVolume"/></Slider><VolumeController busName="music ambience"/>
        </object>)")
            ->Find<engine::Slider>();
    };
    EXPECT_EQ(slider()->Value(), 100);
    // Setting the value fires the change event, which passes it to the buses. The 0.5 arrives
    // there unscaled, although the slider reaches to 100.
    slider()->SetValue(0.5f);
    EXPECT_EQ(slider()->Value(), 0.5f);
    EXPECT_EQ(engine::Mixer::BusVolume("music"), 0.5f);
}

} // namespace olderScenery
