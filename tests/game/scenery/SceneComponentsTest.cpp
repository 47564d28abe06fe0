// The small components that move, dress and sound a scene.
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/platform/Device.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Camera.h"
#include "engine/render/Draw.h"
#include "engine/render/LensFlare.h"
#include "engine/render/ParticleSystem.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/GameSettings.h"
#include "game/scenery/ambience/DynamicSoundtrack.h"
#include "game/scenery/ambience/TQ_AudioSys.h"
#include "game/scenery/look/InstanceRenderer.h"
#include "game/scenery/look/MeshGraphGenerator.h"
#include "game/scenery/look/ParticleShipMeshAndMaterialSetter.h"
#include "game/scenery/planets/PlanetSystemGenerator.h"
#include "tests/ExpectError.h"
#include "tests/game/core/GameWorld.h"
#include "tests/game/scenery/Staged.h"

#include <gtest/gtest.h>

namespace sceneComponentsTest {

using engine::Material, engine::Mesh, engine::Renderer;

TEST(SceneMotion, EachMovesItsObjectAsItSays) {
    struct Row {
        const char* components;
        Vec3 at, forward; // after a second, from 0,0,10
    };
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
        world.App.Frames(30);
        EXPECT_TRUE(IsNear(moved->Place().Position(), row.at)) << row.components;
        EXPECT_TRUE(IsNear(moved->Place().Forward(), row.forward)) << row.components;
    }
}

TEST(SceneMotion, AFrontWheelSteersWithinItsLimitAndStraightensOut) {
    GameWorld world;
    Ref<engine::Object> car = Staged(
        R"(<object name="Car"><object name="Wheel"><WheelRotator root="#/" isFrontWheel="true"/></object></object>)");
    auto turnAfter = [&](Vec3 move) {
        car->Place().Move(move * Radians);
        world.App.Frames();
        return car->Place().Child(0).LocalEuler();
    };
    EXPECT_TRUE(IsNear(turnAfter({50, 0, 0}), {0, 20, 0}));
    EXPECT_TRUE(IsNear(turnAfter({0, 0, 15}), {15, 5, 0}));
}

TEST(SceneMotion, ATrailLiesOnTheSurfaceUntilItsBoatDives) {
    GameWorld world;
    Ref<engine::Object> boat = Staged(R"(<object name="Boat" pos="5,-0.99,0">
      <object name="Hull"><Billboard/></object><object name="Trail"><TrailRenderer/><TEMPWaterTrail/></object>
    </object>)");
    world.App.Frames();
    EXPECT_TRUE(IsNear(boat->Place().Child(1).Position(), {5, 0.02f, 0}));
    EXPECT_FALSE(boat->Place().Child(1).Find<Renderer>()->Enabled()) << "nobody sees the hull";
    boat->Place().SetPosition({5, -1, 0});
    world.App.Frames();
    EXPECT_FALSE(boat->ChildNamed("Trail")->IsActive());
}

TEST(SceneMotion, AWaveRingSpreadsFadesAndBeginsAgain) {
    GameWorld world;
    Ref<engine::Object> ring = Staged(R"(<object name="Ring" rect="centre 100x100">
      <Image/><Wave duration="0.99" scaleProgress="0:0 1:1" scalePower="2,2,1" alphaProgress="0:1 1:0"/>
    </object>)");
    world.App.Frames(16);
    EXPECT_NEAR(ring->Place().LocalScale().x, 1, 0.02f);
    EXPECT_NEAR(ring->Find<engine::Image>()->Colour().a, 0.5f, 0.02f);
    world.App.Frames(16);
    EXPECT_EQ(ring->Place().LocalScale().x, 0);
}

TEST(SceneLook, MaterialsSkyFlaresAndLightmaps) {
    GameWorld world;
    Ref<Material> sky = engine::Sky::Material = Material::Named("water_reef"), scrolled = Material::Named("kelp");
    const Vec2 offset = scrolled->TextureOffset();
    GameSettings::Settings().GraphicsLevel.Apply(0);
    Ref<engine::Object> stage = Staged(R"(<object name="Stage">
      <ActiveSkyboxRotator rotationSpeed="6"/><MaterialOffsetChanger material="kelp" speed="0.01,0"/>
      <GradientTest gradientMaterial="gradient" color2="#FF0000" angle="45"/>
      <object name="First"><MeshRenderer/><LightmapSetter lightmap="noise"/></object>
      <object name="Second"><MeshRenderer/><LightmapSetter lightmap="noise"/><CopyLightmap/></object>
      <object name="Eye"><Camera/><FlareLayer/><LensFlareController/></object>
      <object name="Probe" pos="0,0,5"><ProjectionProbe targetCamera="#/Eye"/></object>
    </object>)");
    world.App.Frames(30);
    EXPECT_NEAR(engine::Sky::Material->Get<float>("_Rotation"), 6, 0.01f);
    EXPECT_EQ(sky->Get<float>("_Rotation"), 0) << "the shared sky stays";
    EXPECT_NEAR(scrolled->TextureOffset().x, offset.x + 0.3f, 0.001f);
    EXPECT_EQ(Material::Named("gradient")->Get<Colour>("_Color2"), Colour(1, 0, 0));

    EXPECT_FALSE(stage->Find<engine::FlareLayer>(engine::Down)->Enabled());
    GameSettings::Settings().GraphicsLevel.Apply(1);
    EXPECT_TRUE(stage->Find<engine::FlareLayer>(engine::Down)->Enabled());

    const auto lit = stage->All<Renderer>(engine::Down);
    EXPECT_EQ(lit[1]->LightmapIndex, lit[0]->LightmapIndex + 1);
    lit[1]->Owner().Send("Rebake");
    EXPECT_EQ(lit[1]->LightmapIndex, lit[0]->LightmapIndex);

    stage->DestroyNow();
    EXPECT_EQ(scrolled->TextureOffset(), offset);
}

TEST(SceneLook, ScatteredCopiesAreOneDrawOrEveryFourth) {
    GameWorld world(engine::AppMode::Offscreen, 160, 90);
    Ref<InstanceRenderer> cloud = Staged(R"(<object name="Cloud" pos="0,0,60">
      <InstanceRenderer mesh="cube" material="dock" minCount="14" maxCount="15" enableFalloff="true" scaleMinMax="2,2"/>
      <object name="Eye" pos="0,0,-60"><Camera/></object>
    </object>)")
                                      ->Find<InstanceRenderer>();
    cloud->Generate();
    for (const Mat4& copy : cloud->Transforms())
        EXPECT_NEAR(copy[0].XYZ().Length(), 2 * (1 - Distance(copy[3].XYZ(), {0, 0, 60}) / 15), 0.001f);
    for (auto [instancing, copies] : {std::pair{false, 4}, {true, 14}}) {
        engine::Device::Instancing = instancing;
        world.App.Frames();
        EXPECT_EQ(engine::Draw::LastFrame().front().triangles, copies * 12);
    }
}

TEST(SceneLook, AWreckWearsItsBoatsTexturesAndDissolvesAfterEightRealSeconds) {
    GameWorld world;
    Ref<engine::Object> wreck = Staged(R"(<object name="Wreck">
      <ParticleSystem material="boat_wreck"/><ParticleShipMeshAndMaterialSetter decalsPart="#Decals"/>
      <object name="Decals"><ParticleSystem/></object>
    </object>)");
    Ref<Material> paint = Material::Named("boat");
    wreck->Find<ParticleShipMeshAndMaterialSetter>()->SetMaterialAndMesh(Mesh::Named("cube"), paint, {});
    Ref<Material> own = wreck->Find<Renderer>()->SharedMaterial;
    EXPECT_EQ(own->Get<Ref<engine::Texture>>("_MainTex"), paint->Get<Ref<engine::Texture>>("_MainTex"));
    EXPECT_FALSE(wreck->ChildNamed("Decals")->IsActive());

    engine::Time::Scale = 0;
    world.App.Frames(8 * 30 + 2);
    EXPECT_EQ(own->Get<float>("_SliceAmount"), 0);
    engine::Time::Scale = 1;
    world.App.Run(2.6f);
    EXPECT_EQ(own->Get<float>("_SliceAmount"), 1);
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
    EXPECT_EQ(heights(), (std::vector<float>{0, 0, 0, 0, 4, 3, 2, 2}));
    graph->Find<MeshGraphGenerator>()->Clear();
    EXPECT_EQ(heights(), std::vector<float>(8));

    ExpectError("_xPolys and _yPolis must be > 0");
    EXPECT_FALSE(Staged(R"(<object name="Flat"><MeshGraphGenerator yPolys="0"/></object>)")
                     ->Find<engine::MeshRenderer>()
                     ->Mesh());
}

TEST(BuiltMeshes, ATerrainBecomesAMeshThatFacesUp) {
    GameWorld world;
    Ref<engine::Object> ground = Staged(R"(<object name="Ground">
      <Terrain size="30,5,60" resolution="9" enabled="false"/><TerrainDataToMesh terrainData="#" resolution="4"/>
    </object>)");
    Ref<Mesh> mesh = ground->Find<engine::MeshRenderer>()->Mesh();
    ASSERT_EQ(mesh->TriangleCount(), 18);
    EXPECT_EQ(mesh->vertices.back(), Vec3(30, 0, 60));
    for (size_t i = 0; i < 16; i++) EXPECT_EQ(mesh->colours[i].a, i == 5 ? 255 : 0);
    mesh->RecomputeNormals();
    EXPECT_TRUE(IsNear(mesh->normals[5], Vec3::Up()));
    ground->SetActive(false);
    EXPECT_FALSE(ground->Find<engine::MeshRenderer>()->Mesh());
}

TEST(Planets, TheSceneShowsTheSameSystemEachTimeAndItsBodiesKeepTheirOrbits) {
    GameWorld world;
    engine::Scenes::LoadNow("Planets");
    world.App.Frames(3);
    Ref<PlanetSystemGenerator> system = engine::Scenes::Find<PlanetSystemGenerator>();
    auto look = [&] {
        std::vector<std::pair<Vec3, Colour>> all;
        for (const Ref<Renderer>& part : system->All<Renderer>(engine::Down))
            all.push_back({part->Place().LocalScale(), part->Properties.Get<Colour>("_ColorG")});
        return all;
    };
    const auto first = look();
    EXPECT_GT(system->Bodies().size(), 5u);
    for (const auto& body : system->Bodies()) {
        const Vec3 at = body->CalculateLocalPosition();
        EXPECT_NEAR(Distance(at, body->Parent ? body->Parent->CalculateLocalPosition() : Vec3()), body->Distance, 0.2f);
        EXPECT_LT(at.Length() + body->Radius, system->EstimateSystemRadius());
    }
    system->GenerateSystem();
    EXPECT_EQ(look(), first);
    system->GenerateSeedAndSystem();
    EXPECT_NE(look(), first);
    system->SetEnabled(false);
    EXPECT_TRUE(look().empty());
}

TEST(SceneSound, MusicFadesWithItsSceneAndMoodsMoveTheMixer) {
    GameWorld world;
    Ref<engine::Object> sound = Staged(R"(<object name="Sound">
      <PlayMusic musicName="music_reef"/>
      <DynamicSoundtrack defaultState="silent"><list field="soundStates">
        <DynamicSoundTrackState audioSnapshot="danger"/><DynamicSoundTrackState audioSnapshot="silent"/>
      </list></DynamicSoundtrack>
    </object>)");
    auto music = [] { return engine::Mixer::FactorOf(engine::Mixer::BusNumber("music")); };
    ASSERT_TRUE(world.App.Until([] { return engine::Sound::IsPlaying("music_reef"); }, 60));
    world.App.Run(1.1f);
    EXPECT_EQ(music(), 0);
    for (int i = 0; i < 11; i++) { // the same mood again starts no new transition
        sound->Find<DynamicSoundtrack>()->SetState("danger");
        world.App.Run(0.1f);
    }
    EXPECT_EQ(music(), 1);

    sound->DestroyNow();
    world.App.Run(1.5f);
    EXPECT_TRUE(engine::Sound::IsPlaying("music_reef"));
    world.App.Run(0.7f);
    EXPECT_FALSE(engine::Sound::IsPlaying("music_reef"));
}

TEST(SceneSound, ASliderKeepsItsBusesAndAClipTakesItsObjectAlong) {
    GameWorld world;
    auto slider = [] {
        return Staged(R"(<object name="Volume" rect="centre 100x10">
          <Slider max="100"><on event="change" call="#VolumeController.BusVolume"/></Slider><VolumeController busName="music ambience"/>
        </object>)")
            ->Find<engine::Slider>();
    };
    EXPECT_EQ(slider()->Value(), 100);
    slider()->SetValue(0.5f);
    EXPECT_EQ(slider()->Value(), 0.5f);
    EXPECT_EQ(engine::Mixer::BusVolume("music"), 0.5f);

    Ref<engine::Object> emitter = engine::Object::Create("Emitter");
    Ref<engine::SoundClip> clip = engine::SoundClip::Named("tap1");
    Ref<engine::AudioSource> once = emitter->Add<TQ_AudioSys>()->Play(clip, *emitter, 0.5f, 1, true, false);
    Ref<engine::AudioSource> looping = emitter->Find<TQ_AudioSys>()->Play(clip, *emitter, 1, 1, true, true);
    EXPECT_FLOAT_EQ(once->volume, 0.3f);
    world.App.Run(clip->Length() + 0.2f);
    EXPECT_FALSE(once);
    EXPECT_TRUE(looping->IsPlaying());
}

} // namespace sceneComponentsTest
