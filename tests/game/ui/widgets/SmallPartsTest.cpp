// Components that templates may use, and none of the shipped ones does at present.
#include "engine/core/Scenes.h"
#include "engine/maths/Maths.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/CameraBlur.h"
#include "engine/render/Screen.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/kit/effects/DeactivateAnimatorOnFinishStateBehaviour.h"
#include "game/kit/framework/CameraStack.h"
#include "game/kit/framework/PopUpBackgroundAnim.h"
#include "game/kit/layout/SlotItemAligner.h"
#include "game/ui/preview/grgCameraRotate.h"
#include "tests/ExpectError.h"
#include "tests/game/ui/widgets/WidgetsTest.h"

namespace smallParts {

using engine::Scenes, engine::UiTransform;

// Adds two helpers to the widget fixture. Show, inherited, wraps markup in a canvas and runs one
// frame; Make does neither, so it suits trees that bring their own canvas and cameras.
class SmallParts : public WidgetsTest {
protected:
    static Ref<engine::Object> Make(const std::string& xml) { return engine::Templates::FromText(xml)->Copy(); }
    // The path must lead to an existing child, because the result is dereferenced at once.
    static UiTransform& RectOf(const Ref<engine::Object>& root, const char* path) {
        return UiTransform::Of(*root->ChildNamed(path));
    }
};

TEST_F(SmallParts, SwitchersShowAndHide) {
    auto root = Show(
        R"(<ActiveStateSwapper on="#On" off="#Off"/><GameObjectStateChanger/><WaterSwitcher targets="#Calm #Rough"/>
        <object name="On" active="false"/><object name="Off"/><object name="Calm" active="false"/><object name="Rough" active="false"/>
        <object name="Tagged"><Tag tags="Lamp"/></object>
        <object name="Maker"><ObjectInstantiator prefab="widgets/Badge"/></object>
        <object name="Cards"><CardTimer timer="1"/><object name="A" active="false"/><object name="B" active="false"/><object name="C" active="false"/></object>)");
    auto isOn = [&](const char* path) { return root->ChildNamed(path)->IsActive(); };
    // Nothing runs between the two messages and the checks, so both must take effect within Send.
    // Calm starts inactive and is expected on without any message, since the switcher picks one of
    // its targets by itself.
    root->Send("SwapToValue", true);
    root->Send("DisableGameObjectsById", String("Lamp"));
    for (const char* path : {"On", "Calm", "Cards/B"}) EXPECT_TRUE(isOn(path)) << path;
    for (const char* path : {"Off", "Rough", "Tagged", "Cards/C"}) EXPECT_FALSE(isOn(path)) << path;

    // The badge is looked up by name across the scenes, so the test does not depend on where the
    // instantiator puts it. The Ref is kept on purpose: it turns false when its object is
    // destroyed, which is what the check after Maker's deactivation relies on.
    Ref<engine::Object> made = Scenes::FindNamed("Badge");
    EXPECT_TRUE(made);
    root->ChildNamed("Maker")->SetActive(false);
    // With a timer of 1 second, 1.2 seconds hold exactly one change of card. B was on and C off
    // before it; now C is on, and A is still off.
    App.Run(1.2f);
    EXPECT_FALSE(made);
    EXPECT_TRUE(isOn("Cards/C"));
    EXPECT_FALSE(isOn("Cards/A"));

    auto animator = root->Add<engine::Animator>();
    // OnExit is called directly on a temporary, so no animation has to be played to its end first.
    DeactivateAnimatorOnFinishStateBehaviour().OnExit(*animator);
    EXPECT_FALSE(animator->Enabled());
}

TEST_F(SmallParts, FollowersTakeTheirPlacesAndSizes) {
    auto root = Show(R"(<object name="Mark" rect="top-left 80x40 at 100,-50"/><object name="Other" rect="bottom 20x20"/>
        <object name="Glued"><Anchor2d target="#../Mark"/></object>
        <object name="Row"><SlotItemAligner slots="#../Mark" setSize="true"/><object name="Item"/></object>
        <object name="Frame" rect="centre 400x200"><ImageScaler targetImage="#Picture"/><object name="Picture" rect="centre 100x100"><Image/></object></object>
        <object name="Label"><Text text="Fire"/><UiLightTextScaler targetTransform="#Glow"/><object name="Glow" rect="centre 900x30"/></object>
        <object name="Way" rect="centre 200x100"/>
        <object name="Hand" rect="centre 10x10"><HandMover range="#../Way" MoveY="false"/></object>)");
    // The range is 200 wide around the centre, so the hand should swing between -100 and 100. Both
    // extremes start at 0 and widen as positions are sampled; the tolerance of 1 allows for frames
    // that miss the exact turning point.
    float left = 0, right = 0;
    // The increment runs a frame after each sample, so the first sample shows the position before
    // the loop has moved anything.
    for (int i = 0; i < 100; i++, App.Frames()) {
        Vec2 at = RectOf(root, "Hand").AnchoredPosition();
        left = std::min(left, at.x), right = std::max(right, at.x);
        ASSERT_EQ(at.y, 0);
    }
    EXPECT_NEAR(left, -100, 1);
    EXPECT_NEAR(right, 100, 1);
    // World positions are compared because the followers and Mark have different parents, so their
    // anchored positions would not be comparable.
    for (const char* path : {"Glued", "Row/Item"})
        EXPECT_LT(Distance(RectOf(root, path).Position(), RectOf(root, "Mark").Position()), 0.01f) << path;
    // The new slot must apply within the call, since no frame runs before the size is read. With
    // setSize on, the item goes from Mark's 80x40 to Other's 20x20.
    root->Find<TavrinLib::UI::SlotItemAligner>(engine::Down)->OverrideSlots({&RectOf(root, "Other")});
    EXPECT_EQ(RectOf(root, "Row/Item").Size(), Vec2(20, 20));
    // The picture has to cover its frame, so the larger ratio wins: 400/100 = 4 against 200/100 =
    // 2 gives a width of 400. Measuring in the frame's space counts scale as well as size.
    EXPECT_NEAR(RectOf(root, "Frame/Picture").BoundsIn(RectOf(root, "Frame")).width, 400, 0.1f);
    EXPECT_EQ(RectOf(root, "Label/Glow").Width(), root->Find<engine::Text>(engine::Down)->PreferredWidth());
}

TEST(SmallPartsOfScreens, ControlsShrinkOnSquarerOnes) {
    // 1280x720 is 16:9 and keeps the control at full size at Wide's x of 16. 1280x960 is 4:3,
    // which gives 0.75 and Square's x of 34.
    for (auto [height, scale, x] : {std::tuple(720, 1.f, 16.f), {960, 0.75f, 34.f}}) {
        // Each pass starts its own engine with the window size already set, which is why this test
        // does without the fixture and its ready-made App.
        engine::Headless app(1280, height);
        engine::Templates::FromText("<object tags='MainCamera'><Camera/></object>")->Copy();
        auto hud = engine::Templates::FromText(R"(<object name="Hud"><Canvas/>
            <ResolutionDependentScaler position16="#Wide" position34="#Square" aimButtonTransform="#Aim" targets="#Aim"/>
            <object name="Aim"/><object name="Wide" rect="centre 1x1 at 16,0"/><object name="Square" rect="centre 1x1 at 34,0"/></object>)")
                       ->Copy();
        // Child 0 is Aim, the first nested object; the components written before it do not count
        // as children.
        EXPECT_EQ(hud->Place().Child(0).LocalScale().x, scale);
        EXPECT_NEAR(hud->Place().Child(0).LocalPosition().x, x, 0.01f);
    }
}

TEST_F(SmallParts, LabelsFollowTheLanguage) {
    auto root = Show(R"(<UiChineseTextSwitcher defaultText="#Latin" chinese="#Asian"/>
        <UiChineseInputSwitcher defaultInput="#LatinInput" asianInput="#AsianInput"/>
        <object name="Latin"><Text/><LocalizerTMP key="fire"/></object><object name="Asian"><Text/></object>
        <use template="widgets/InputField" name="LatinInput"/><use template="widgets/InputField" name="AsianInput"/>)");
    // Korean has no text among the fixture's definitions, so the label falls back to the English
    // "Fire". It is translated even while its Text is disabled.
    for (auto [locale, text, isAsian] : {std::tuple("ru_RU", "Огонь", false), {"ko_KR", "Fire", true}}) {
        // No frame runs before the checks, so the switchers must react within this call. The text
        // switcher toggles Text components and leaves their objects on, whereas the input switcher
        // toggles whole objects.
        Texts->SetCurrentLocale(locale);
        EXPECT_EQ(TextOf(root->ChildNamed("Latin")), text);
        EXPECT_EQ(root->ChildNamed("Latin")->Find<engine::Text>()->Enabled(), !isAsian);
        EXPECT_EQ(root->ChildNamed("Asian")->Find<engine::Text>()->Enabled(), isAsian);
        EXPECT_EQ(root->ChildNamed("LatinInput")->IsActive(), !isAsian);
        EXPECT_EQ(root->ChildNamed("AsianInput")->IsActive(), isAsian);
    }
}

TEST_F(SmallParts, PressesPassThroughIgnoredElementsAndEscapeQuits) {
    // Cover comes later among the siblings and so lies above Below, with an image that would
    // normally take the tap. The click on Below hides Cover, so a hidden Cover proves that the tap
    // went through.
    auto root = Show(R"(<QuitOnEscapeOrBack/>
        <object name="Below" rect="stretch"><Image/><IgnoreUiRaycastWhenInactive/><Button/><on event="click" call="#../Cover/Object.SetActive" arg="false"/></object>
        <object name="Cover" rect="stretch"><IgnoreClicks/><object name="Sheet" rect="stretch"><Image/></object></object>)");
    App.Tap("Below");
    EXPECT_FALSE(root->ChildNamed("Cover")->IsActive());
    App.Key("Escape");
    EXPECT_TRUE(engine::App::IsQuitting());
}

TEST_F(SmallParts, CamerasStackFeedImagesAndBlurBehindDialogs) {
    GameInitState::Complete();
    auto rig = Make(R"(<object name="Rig">
        <object name="Shown"><Camera/><CameraStackNode activateOnStart="true"/></object>
        <object name="Waiting"><Camera/><CameraStackNode/></object>
        <object name="Screen"><Canvas kind="camera" camera="#../Shown"/>
          <object name="Dim"><CanvasGroup/><PopUpBackgroundAnim canvasGroup="#" smoothTime="0.2"/></object>
          <object name="Picture" rect="centre 64x32" active="false"><RawImage/><CameraToImageBridge sourceCamera="#/Waiting" targetImage="#"/></object>
        </object></object>)");
    auto shown = rig->ChildNamed("Shown")->Find<engine::Camera>(),
         waiting = rig->ChildNamed("Waiting")->Find<engine::Camera>();
    auto dim = rig->Find<PopUpBackgroundAnim>(engine::Down);
    dim->SetActive(true);
    // Half a second is well over the smoothing time of 0.2, so the blur has reached its full size
    // of 4 and can be compared exactly.
    App.Run(0.5f);
    EXPECT_EQ(ContainerHolder::Get().Resolve<CameraStack>()->TopCamera(), shown);
    EXPECT_FALSE(waiting->Enabled());
    EXPECT_EQ(shown->Find<engine::CameraBlur>()->size, 4);
    dim->SetActive(false);
    App.Run(0.5f);
    // The blur component stays on the camera after the dialog closes and is merely disabled, so
    // Find still returns it here.
    EXPECT_FALSE(shown->Find<engine::CameraBlur>()->Enabled());

    // Showing the picture switches on the camera that the stack left disabled, with a target of
    // the picture's own 64x32. Hiding it must both disable the camera and release the target, and
    // both happen without a frame in between.
    rig->ChildNamed("Screen/Picture")->SetActive(true);
    EXPECT_TRUE(waiting->Enabled());
    EXPECT_EQ(waiting->PixelSize(), Vec2(64, 32));
    rig->ChildNamed("Screen/Picture")->SetActive(false);
    EXPECT_FALSE(waiting->Enabled() || waiting->target);
}

TEST_F(SmallParts, TheFloatingCameraVisitsAFocusAndReturns) {
    auto rig = Make(R"(<object name="Rig"><object name="Model"/><object name="Decal" pos="5,1,0"/>
        <object name="Eye" pos="0,0,-10"><Camera/><grgCameraRotate car="#../Model" floatingSpeed="10"/></object></object>)");
    auto eye = rig->Find<grgCameraRotate>(engine::Down);
    // At 10 degrees a second, 9 seconds make 90 degrees. From (0,0,-10) around the model that ends
    // at x = 10 or -10, and the absolute value accepts either direction.
    App.Run(9);
    Vec3 floated = eye->Place().Position();
    EXPECT_NEAR(std::abs(floated.x), 10, 0.1f) << "a quarter of the way round";
    eye->SetFocus(&rig->ChildNamed("Decal")->Place());
    eye->SetFOVMode(grgCameraRotate::FOV_MODE::DECAL);
    App.Run(5);
    EXPECT_LT(Distance(eye->Place().Position(), Vec3(5, 1, 0)), 0.02f);
    EXPECT_EQ(eye->Find<engine::Camera>()->fieldOfView, 40);
    eye->SetFloat(true);
    // Waits for the field of view to come back from 40 to 60, but for 300 frames at most, so that
    // a camera that never returns fails the test instead of hanging it.
    for (int i = 0; i < 300 && eye->Find<engine::Camera>()->fieldOfView != 60; i++) App.Frames();
    App.Run(1);
    // One more second of floating is 10 degrees on a circle of radius 10, whose chord is 2 * 10 *
    // sin(5°), about 1.74.
    EXPECT_NEAR(Distance(eye->Place().Position(), floated), 1.74f, 0.1f) << "it floats on from where it left";

    Vec3 before = eye->Place().Position();
    App.Play("drag at 900,500 by -60,0");
    Vec3 dragged = eye->Place().Position();
    // The angle is signed around the up axis: a drag to the left must turn the camera by more than
    // 10 degrees the negative way. The next second then adds another -10, the floating speed in
    // the drag's direction.
    EXPECT_LT(engine::SignedAngle(before, dragged, Vec3::Up()), -10);
    App.Run(1);
    EXPECT_NEAR(engine::SignedAngle(dragged, eye->Place().Position(), Vec3::Up()), -10, 0.5f) << "and on that way";
}

TEST_F(SmallParts, ANarrowPlaceHoldsOnlyWhileTheWindowIsNarrow) {
    auto root = Show(R"(<object name="Panel" rect="top-left 500x400 at 24,-128">
        <NarrowPlace rect="bottom-right 300x200"/></object>)");
    // The narrow window comes first and the wide one second, so the last pass shows the panel's
    // own size coming back. The checks after the loop make sure that its anchors and position
    // return too.
    for (auto [height, size] : {std::pair(960, Vec2(300, 200)), {720, Vec2(500, 400)}}) {
        engine::Screen::SetWindowSize(1280, height);
        App.Frames(2);
        EXPECT_EQ(RectOf(root, "Panel").Size(), size);
    }
    EXPECT_EQ(RectOf(root, "Panel").AnchorMin(), Vec2(0, 1));
    EXPECT_EQ(RectOf(root, "Panel").AnchoredPosition(), Vec2(24, -128));
}

TEST_F(SmallParts, DevelopersSwitchCanvasesAndModelsOff) {
    // The tools log these lines as errors while they work, so they are announced before the first
    // call.
    for (const char* line : {"canvases: ", "comps: ", "SwitchGo | ", "SwitchCanvas | "}) ExpectError(line);
    auto screen = Show(""), first = Make("<object><MeshHolder/></object>"), second = first->Copy();
    auto tools =
        Make(R"(<object name="DbgTools"><Canvas/><CanvasSwitcher/><GoSwitcher goSliderFrom="#From" goSliderTo="#To"/>
        <object name="From"><Slider/></object><object name="To"><Slider/></object></object>)");
    // The steps build on one another: OffGo hides the second model, which stays hidden through
    // both SwitchCanvas calls until ResetGo brings it back. The first model and the tools' own
    // object must stay on throughout.
    const struct {
        const char* call;
        bool isScreenOn, isSecondOn;
    } steps[] = {{"Switch", false, true}, {"Switch", true, true},         {"Capture", true, true},
                 {"OffGo", true, false},  {"SwitchCanvas", false, false}, {"SwitchCanvas", true, false},
                 {"ResetGo", true, true}};
    for (const auto& step : steps) {
        tools->Send(step.call);
        EXPECT_EQ(screen->IsActive(), step.isScreenOn) << step.call;
        EXPECT_EQ(second->IsActive(), step.isSecondOn) << step.call;
        EXPECT_TRUE(first->IsActive() && tools->IsActive()) << step.call;
    }
    tools->Send("Off", screen);
    EXPECT_FALSE(screen->IsActive());
}

} // namespace smallParts
