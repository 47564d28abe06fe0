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
#include "engine/sound/Sound.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/GameSettings.h"
#include "game/scenery/ambience/DynamicSoundtrack.h"
#include "game/scenery/look/InstanceRenderer.h"
#include "game/scenery/look/ParticleShipMeshAndMaterialSetter.h"
#include "game/scenery/planets/PlanetSystemGenerator.h"
#include "tests/game/core/GameWorld.h"
#include "tests/game/scenery/Staged.h"

#include <gtest/gtest.h>

namespace sceneComponentsTest {

using engine::Material, engine::Mesh, engine::Renderer;

TEST(SceneLook, FlaresNeedTheSecondQuality) {
    GameWorld world;
    GameSettings::Settings().GraphicsLevel.Apply(0);
    Ref<engine::FlareLayer> flares =
        Staged(R"(<object name="Eye"><Camera/><FlareLayer/><LensFlareController/></object>)")
            ->Find<engine::FlareLayer>();
    world.App.Frames();
    EXPECT_FALSE(flares->Enabled());
    // No frame runs between this change and the check, so the flares have to follow the setting at
    // once.
    GameSettings::Settings().GraphicsLevel.Apply(1);
    EXPECT_TRUE(flares->Enabled());
}

TEST(SceneLook, ScatteredCopiesAreOneDrawOrEveryFourth) {
    GameWorld world(engine::AppMode::Offscreen, 160, 90);
    Ref<InstanceRenderer> cloud = Staged(R"(<object name="Cloud" pos="0,0,60">
      <InstanceRenderer mesh="cube" material="dock" minCount="14" maxCount="15" enableFalloff="true" scaleMinMax="2,2"/>
      <object name="Eye" pos="0,0,-60"><Camera/></object>
    </object>)")
                                      ->Find<InstanceRenderer>();
    cloud->Generate();
    // The size falls off in a straight line from 2 at the cloud's centre to 0 at a distance of 15:
    // a copy 6 away is 2 * (1 - 0.4) = 1.2 large. The first column of the matrix carries the
    // scale, the fourth the place.
    for (const Mat4& copy : cloud->Transforms())
        EXPECT_NEAR(copy[0].XYZ().Length(), 2 * (1 - Distance(copy[3].XYZ(), {0, 0, 60}) / 15), 0.001f);
    // Of 14 copies every fourth, numbers 0, 4, 8 and 12, remains without instancing. A cube has 12
    // triangles, so 48 or 168 are expected.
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
    // The last argument is left empty, and the part for the decals is expected to be switched off
    // in return.
    wreck->Find<ParticleShipMeshAndMaterialSetter>()->SetMaterialAndMesh(Mesh::Named("cube"), paint, {});
    Ref<Material> own = wreck->Find<Renderer>()->SharedMaterial;
    EXPECT_EQ(own->Get<Ref<engine::Texture>>("_MainTex"), paint->Get<Ref<engine::Texture>>("_MainTex"));
    EXPECT_FALSE(wreck->ChildNamed("Decals")->IsActive());

    // Game time stands still for a little over eight seconds of frames, and nothing has dissolved
    // yet. That 2.6 seconds of running time then suffice shows that the wait went by in real time
    // while the dissolving itself needs game time.
    engine::Time::Scale = 0;
    world.App.Frames(8 * 30 + 2);
    EXPECT_EQ(own->Get<float>("_SliceAmount"), 0);
    engine::Time::Scale = 1;
    world.App.Run(2.6f);
    EXPECT_EQ(own->Get<float>("_SliceAmount"), 1);
}

TEST(Planets, TheSceneShowsTheSameSystemEachTimeAndItsBodiesKeepTheirOrbits) {
    GameWorld world;
    engine::Scenes::LoadNow("Planets");
    world.App.Frames(3);
    Ref<PlanetSystemGenerator> system = engine::Scenes::Find<PlanetSystemGenerator>();
    // Records the size and colour of each renderer below the system in order, so two looks are
    // equal only if the same parts come in the same sequence.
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
        // A body without a parent circles the origin of the system. The distance is measured
        // between computed local positions, so no frame has to run in between.
        EXPECT_NEAR(Distance(at, body->Parent ? body->Parent->CalculateLocalPosition() : Vec3()), body->Distance, 0.2f);
        // The outer edge of each body counts, not just its centre.
        EXPECT_LT(at.Length() + body->Radius, system->EstimateSystemRadius());
    }
    // Generating again keeps the seed and must repeat the picture; the second call draws a new
    // seed and must change it.
    system->GenerateSystem();
    EXPECT_EQ(look(), first);
    system->GenerateSeedAndSystem();
    EXPECT_NE(look(), first);
    // Switching the generator off has to remove its bodies, so no renderer is left below it.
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
    // The default state is silent, so the music bus has to be down at 0 once this time is over,
    // although the piece is playing.
    world.App.Run(1.1f);
    EXPECT_EQ(music(), 0);
    // Eleven steps of 0.1 seconds last as long as the single wait above. If each call began the
    // transition afresh, it would not be finished by the end.
    for (int i = 0; i < 11; i++) { // the same mood again starts no new transition
        sound->Find<DynamicSoundtrack>()->SetState("danger");
        world.App.Run(0.1f);
    }
    EXPECT_EQ(music(), 1);

    // The music outlives the object that started it: it still sounds after 1.5 seconds and has
    // ended after 2.2.
    sound->DestroyNow();
    world.App.Run(1.5f);
    EXPECT_TRUE(engine::Sound::IsPlaying("music_reef"));
    world.App.Run(0.7f);
    EXPECT_FALSE(engine::Sound::IsPlaying("music_reef"));
}

} // namespace sceneComponentsTest
