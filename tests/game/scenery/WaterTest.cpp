// The surface with its three passes, and the lights that are laid over a camera's picture.
#include "engine/core/Time.h"
#include "engine/render/Draw.h"
#include "engine/render/Screen.h"
#include "game/core/GraphicsController.h"
#include "game/scenery/lights/FakePointLight.h"
#include "game/scenery/lights/FakePointLightRenderer.h"
#include "game/scenery/lights/ViewSpaceCausticsProjector.h"
#include "game/scenery/water/FoamBufferGenerator.h"
#include "game/scenery/water/ReflectionBufferGenerator.h"
#include "game/scenery/water/WaterBufferGenerator.h"
#include "game/scenery/water/WaterController.h"
#include "tests/ExpectError.h"
#include "tests/game/TemplateField.h"
#include "tests/game/core/GameWorld.h"
#include "tests/game/scenery/Staged.h"

#include <gtest/gtest.h>

namespace waterTest {

using engine::Camera, engine::Scenes, engine::Shader, engine::Texture;

// A boat with its wake close below the surface, and a lamp beside it.
Ref<engine::Object> Sea() {
    // The lamp begins inactive, so no point light burns until a test switches it on.
    return Staged(R"(<object name="Stage">
      <object name="Directional Light" rot="52,90,0"><Light/></object>
      <object name="Water"><UnderwaterRenderingStack causticsTexture="caustics"/></object>
      <use template="levels/Sea" name="Sea"/>
      <use template="levels/SeaCamera" name="Eye" pos="0,-70,-150" rot="-15,0,0"><remove name="Specks"/></use>
      <object name="Boat" layer="ShipLayer" pos="0,-20,0" rot="0,90,0">
        <ModelView model="west_t4_2" material="boat"/><MoveForward dir="0,0,20"/>
        <use template="levels/SurfaceWake" name="Wake"/>
        <object name="Lamp" pos="15,0,0" active="false"><FakePointLight radius="60" intensity="2"/></object>
      </object>
    </object>)");
}

// Has to be called before the scene is staged: the renderer of the lamps keeps the choice it made
// at its start, even if the quality rises later.
void Choose(int quality, int graphicsLevel) {
    New<GraphicsController>()->ApplyGraphicSettings(quality);
    GameSettings::Settings().GraphicsLevel.Apply(graphicsLevel);
}

Ref<engine::Material> Surface() {
    return Scenes::FindNamed("TesselatedWater")->Find<engine::Renderer>()->SharedMaterial;
}

// A camera that drew nothing in the last frame may be absent from the figures, which counts as 0
// draws.
int DrawsOf(std::string_view camera) {
    for (const engine::Draw::Figures& figures : engine::Draw::LastFrame())
        if (figures.name == camera) return figures.draws;
    return 0;
}

// How many colour values of the picture plainly change by something, while time stands still.
int ChangeBy(GameWorld& world, const std::function<void()>& change) {
    // Time stays stopped after the return and the change is not undone, so later calls in a test
    // compare against a picture that already holds the earlier changes.
    engine::Time::Scale = 0;
    world.App.Frames(2);
    const engine::Pixels before = engine::Screen::Capture();
    change();
    world.App.Frames(2);
    const engine::Pixels after = engine::Screen::Capture();
    int count = 0;
    // Every fourth value is alpha and is skipped, and differences of up to 6 are ignored. A pixel
    // that goes from 10, 20, 30 to 20, 20, 37 adds 2.
    for (size_t i = 0; i < before.rgba.size(); i++) count += i % 4 != 3 && std::abs(before.rgba[i] - after.rgba[i]) > 6;
    return count;
}

TEST(Water, EachGraphicsLevelPublishesWhatItShowsFromTheStartAndAfterAResize) {
    struct Row {
        int level;
        const char* shader;
        Vec2 waves, foam, mirror; // sizes; placeholders are one pixel
    };
    // After the resize to 1366 x 768 the waves have the full size. The mirror has a quarter of
    // each side at level 1, where 341.5 is cut to 341, and half at level 2, as has the foam.
    for (const Row& row : {Row{0, "Environment/Water/WaterMinimal", {1, 1}, {1, 1}, {1, 1}},
                           Row{1, "Environment/Water/WaterNormal", {1366, 768}, {1, 1}, {341, 192}},
                           Row{2, "Environment/Water/WaterTesselated", {1366, 768}, {683, 384}, {683, 384}}}) {
        SCOPED_TRACE(row.level);
        GameWorld world;
        Choose(3, row.level);
        Sea();
        world.App.Frames();
        // The window is 1280 wide before the resize; at level 0 the placeholder is published from
        // the start instead.
        EXPECT_EQ(Shader::GetGlobal<Ref<Texture>>("_WaterBuffer")->Width(), row.level ? 1280 : 1);
        EXPECT_FALSE(WaterBufferGenerator::Instance->RefreshRT(false));

        // The window changes while the scene runs, so the sizes below prove that the buffers are
        // made again and handed on to the surface's material.
        engine::Screen::SetWindowSize(1366, 768);
        world.App.Frames();
        EXPECT_EQ(Surface()->Shader()->Name(), row.shader);
        EXPECT_EQ(Shader::GetGlobal<Ref<Texture>>("_WaterBuffer")->Size(), row.waves);
        EXPECT_EQ(Surface()->Get<Ref<Texture>>("_FoamBuffer")->Size(), row.foam);
        EXPECT_EQ(Surface()->Get<Ref<Texture>>("_ReflectionBuffer")->Size(), row.mirror);
        EXPECT_EQ(Surface()->Find("_MainWaterTex") != nullptr, row.level == 0);
    }
}

TEST(Water, ThePassesGoAndComeWithTheSurface) {
    GameWorld world;
    Choose(3, 2);
    Sea();
    world.App.Frames();
    Ref<WaterController> water = Scenes::Find<WaterController>();
    // With the surface its three generators have to go as well, and the material gets the
    // one-pixel placeholder back, so it does not keep a buffer that nobody fills.
    water->SetEnabled(false);
    EXPECT_FALSE(WaterBufferGenerator::Instance || FoamBufferGenerator::Instance ||
                 ReflectionBufferGenerator::Instance);
    EXPECT_EQ(Surface()->Get<Ref<Texture>>("_FoamBuffer")->Width(), 1);
    water->SetEnabled(true);
    // Half of the window's 1280, as level 2 prescribes for the foam.
    EXPECT_EQ(Surface()->Get<Ref<Texture>>("_FoamBuffer")->Width(), 640);

    // Announced before the second generator is staged, as the error is raised while that object
    // comes to life. The first one has to remain the instance.
    ExpectError("Attempted to register second singleton instance of type FoamBufferGenerator");
    Ref<FoamBufferGenerator> first = FoamBufferGenerator::Instance;
    Staged(R"(<object name="Second"><Camera/><FoamBufferGenerator/></object>)");
    EXPECT_EQ(FoamBufferGenerator::Instance, first);
}

TEST(Water, TheMirrorsCameraIsTheImageOfThePlayers) {
    GameWorld world;
    Sea();
    Camera::Main()->Place().SetPositionAndRotation({0, 10, 0}, Quat::Euler(30, 0, 0));
    Ref<ReflectionBufferGenerator> mirror = ReflectionBufferGenerator::Instance;
    mirror->VerticalOffset = 3.2f;
    world.App.Frames();
    // The height is mirrored and lowered by the offset: -(10 + 3.2) = -13.2, which is a reflection
    // in the plane y = -1.6.
    EXPECT_TRUE(IsNear(mirror->Place().Position(), {0, -13.2f, 0}));
    // The player's camera looks down by 30 degrees, so its image looks up by as much.
    EXPECT_TRUE(IsNear(mirror->Place().Forward(), {0, 0.5f, 0.866f}));
    // The points are mirror images in the same plane: 0.4 becomes -3.2 - 0.4 = -3.6. Both cameras
    // have to show them at the same spot of the picture.
    EXPECT_TRUE(IsNear(mirror->Find<Camera>()->WorldToViewport({3, 0.4f, 20}),
                       Camera::Main()->WorldToViewport({3, -3.6f, 20})));
}

TEST(Water, EveryPassShowsInThePictureWhereItIsOn) {
    GameWorld world(engine::AppMode::Offscreen, 480, 270);
    Choose(3, 2);
    engine::Sky::Material = engine::Material::Named("water_reef");
    Ref<engine::Object> stage = Sea();
    // The boat has to move for a while first, so that there is a wake, because ChangeBy stops time
    // for the rest of the test.
    world.App.Run(2);
    // Takes all layers from a camera, so that its pass stays in place but has nothing to show.
    auto blind = [](const char* camera) { return [=] { Scenes::FindNamed(camera)->Find<Camera>()->layers = {}; }; };
    // The control: if the picture changed by itself, the counts below would prove nothing, so the
    // test stops here.
    ASSERT_EQ(ChangeBy(world, [] {}), 0);
    EXPECT_GT(ChangeBy(world, blind("WaterPasses/Mirror")), 300);
    EXPECT_GT(ChangeBy(world, blind("WaterPasses/Foam")), 300);
    EXPECT_GT(ChangeBy(world, blind("WaterPasses/Waves")), 300);
    EXPECT_GT(ChangeBy(world, [] { Scenes::Find<ViewSpaceCausticsProjector>()->SetEnabled(false); }), 300);
    EXPECT_EQ(DrawsOf("DepthNormalsCamera"), 0) << "while no light burns";
    EXPECT_GT(ChangeBy(world, [&] { stage->ChildNamed("Boat/Lamp")->SetActive(true); }), 300);
    // Set before the call, so the blur is already in the first of its two pictures and the lamp is
    // the only difference between them.
    TemplateField<bool>(*Scenes::Find<FakePointLightRenderer>(), "useKawaseBlur") = true;
    EXPECT_GT(ChangeBy(world, [&] { stage->ChildNamed("Boat/Lamp")->SetActive(false); }), 300) << "by the wider blur";
}

TEST(Water, NoPassDrawsWhereItIsOff) {
    GameWorld world(engine::AppMode::Offscreen, 480, 270);
    Choose(0, 0);
    // The lamp burns here, so a DepthNormalsCamera without draws is due to the low quality and not
    // to a lack of lights.
    Sea()->ChildNamed("Boat/Lamp")->SetActive(true);
    world.App.Frames(3);
    for (const char* camera : {"Waves", "Foam", "Mirror", "DepthNormalsCamera"})
        EXPECT_EQ(DrawsOf(camera), 0) << camera;
    EXPECT_FALSE(Scenes::Find<ViewSpaceCausticsProjector>()->ProjectedTexture);

    Choose(3, 0); // too late for this scene
    world.App.Frames();
    EXPECT_FALSE(Scenes::Find<FakePointLightRenderer>()->Enabled());
}

TEST(Water, ShadowsAndScatteredCopiesShowInThePicture) {
    GameWorld world(engine::AppMode::Offscreen, 480, 270);
    Ref<engine::Object> stage = Staged(R"(<object name="Stage">
      <object name="Water"><UnderwaterRenderingStack/></object>
      <object name="Sun" rot="80,0,0"><Light/></object>
      <object name="Eye" pos="0,30,-60" rot="30,0,0"><Camera/></object>
      <object name="Floor" rot="90,0,0" scale="200,200,1"><MeshHolder mesh="quad"/><MeshRenderer material="dock_sand"/></object>
      <object name="Roof" pos="0,60,0" scale="30,2,30"><MeshHolder mesh="cube"/><MeshRenderer material="dock"/></object>
      <object name="Stones"><InstanceRenderer mesh="boulder" material="dock" scaleMinMax="0.3,0.4"/></object>
      <object name="Shadows" rot="80,0,0">
        <Camera enabled="false" orthographic="true" size="100" near="-150" far="150" clear="Depth" replacement="Unlit/DepthNormals"/>
        <StaticCascadeShadowsRenderer shadowResolution="128"/>
      </object>
    </object>)");
    // Time stands still from here on; what changes is the shadow, chiefly that of the roof above
    // the floor.
    EXPECT_GT(ChangeBy(world, [&] { stage->ChildNamed("Shadows")->SetActive(false); }), 3000);
    // Once switched off, the renderer leaves a projection scaled to zero, and not the matrix of
    // its last shadow.
    EXPECT_EQ(Shader::GetGlobal<Mat4>("_CachedShadowProjection"), Mat4::Scale(Vec3(0)));
    // The stones are scattered only when the message arrives, so the picture before it has none.
    EXPECT_GT(ChangeBy(world, [&] { stage->ChildNamed("Stones")->Send("Generate"); }), 300);
}

TEST(Water, LightsBeyondTheMostStayDarkUntilEnabledAgain) {
    GameWorld world;
    std::vector<Ref<FakePointLight>> lights;
    // The loop includes the upper bound and so creates one light more than the renderer takes.
    for (int i = 0; i <= FakePointLightRenderer::MaxLightCount; i++)
        lights.push_back(engine::Object::Create("Light")->Add<FakePointLight>());
    EXPECT_EQ(FakePointLight::Instances.size(), lights.size() - 1);
    // A place becomes free, but the light that was turned away does not move up by itself. It is
    // entered only when it is enabled again, and then at the end of the list.
    lights.front()->DestroyNow();
    lights.back()->SetEnabled(false);
    lights.back()->SetEnabled(true);
    EXPECT_EQ(FakePointLight::Instances.back(), lights.back().Get());
}

} // namespace waterTest
