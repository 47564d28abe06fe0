// Components that older templates used.
#include "engine/core/Scenes.h"
#include "engine/maths/Maths.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/CameraBlur.h"
#include "engine/render/Screen.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/kit/framework/CameraStack.h"
#include "game/legacy/widgets/AnyObjectScaler.h"
#include "game/legacy/widgets/DeactivateAnimatorOnFinishStateBehaviour.h"
#include "game/legacy/widgets/ExponentialAlignment.h"
#include "game/legacy/widgets/PopUpBackgroundAnim.h"
#include "game/legacy/widgets/RawImageLoader.h"
#include "game/legacy/widgets/SlotItemAligner.h"
#include "game/legacy/widgets/StateIcon.h"
#include "game/legacy/widgets/StateIconProgress.h"
#include "game/legacy/widgets/StateText.h"
#include "game/legacy/widgets/TexturePreloader.h"
#include "game/legacy/widgets/grgCameraRotate.h"
#include "tests/ExpectError.h"
#include "tests/game/ui/widgets/WidgetsTest.h"

namespace smallParts {

using namespace TavrinLib::UI;
using engine::Scenes, engine::UiTransform;

// Make copies a template without a parent, for rigs that bring their own canvas or cameras, while
// the other tests go through the inherited Show. Places and RectOf read the resulting layout back
// in the parent's units or as a rectangle.
class SmallParts : public WidgetsTest {
protected:
    static Ref<engine::Object> Make(const std::string& xml) { return engine::Templates::FromText(xml)->Copy(); }
    // Gives the children's local positions in child order, each followed by a space. Rounding to
    // whole units lets circle positions be compared as text: -86.6 prints as -87.
    static std::string Places(const Ref<engine::Object>& group) {
        std::string text;
        for (engine::Transform* child : group->Place().Children())
            text += fmt::format("{},{} ", std::lround(child->LocalPosition().x), std::lround(child->LocalPosition().y));
        return text;
    }
    // The child is dereferenced at once, so the path must name an existing one.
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
    root->Send("SwapToValue", true);
    // The argument is matched against the object's Tag, not its name: the object called Tagged
    // carries the tag Lamp.
    root->Send("DisableGameObjectsById", String("Lamp"));
    // B is the card on show before any time has passed. The timer is 1, so after the 1.2 seconds
    // further down it is C's turn.
    for (const char* path : {"On", "Calm", "Cards/B"}) EXPECT_TRUE(isOn(path)) << path;
    for (const char* path : {"Off", "Rough", "Tagged", "Cards/C"}) EXPECT_FALSE(isOn(path)) << path;

    // Nothing in the test made this badge by hand, so finding it proves that the instantiator
    // built its prefab on being shown.
    Ref<engine::Object> made = Scenes::FindNamed("Badge");
    EXPECT_TRUE(made);
    // Hiding the maker must destroy the badge it made, not just hide it: the Ref has to read false
    // after the run.
    root->ChildNamed("Maker")->SetActive(false);
    App.Run(1.2f);
    EXPECT_FALSE(made);
    EXPECT_TRUE(isOn("Cards/C"));
    EXPECT_FALSE(isOn("Cards/A"));

    auto animator = root->Add<engine::Animator>();
    // The behaviour is called directly with the animator, so no state machine has to be played to
    // its end.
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
    float left = 0, right = 0;
    // Each pass looks at the hand first and then advances a frame. The extremes are kept because
    // where the hand stands at a given frame doesn't matter, just how far it swings.
    for (int i = 0; i < 100; i++, App.Frames()) {
        Vec2 at = RectOf(root, "Hand").AnchoredPosition();
        left = std::min(left, at.x), right = std::max(right, at.x);
        ASSERT_EQ(at.y, 0);
    }
    // The range is 200 wide and centred, so the swing goes 100 to either side. MoveY is off, which
    // holds y at exactly 0 in the loop.
    EXPECT_NEAR(left, -100, 1);
    EXPECT_NEAR(right, 100, 1);
    // The followers sit under other parents than Mark, so world positions are compared instead of
    // anchored ones.
    for (const char* path : {"Glued", "Row/Item"})
        EXPECT_LT(Distance(RectOf(root, path).Position(), RectOf(root, "Mark").Position()), 0.01f) << path;
    // Replaces the slot given in the template. As setSize is on, the item takes the 20 by 20 of
    // the new slot without waiting for a frame.
    root->Find<TavrinLib::UI::SlotItemAligner>(engine::Down)->OverrideSlots({&RectOf(root, "Other")});
    EXPECT_EQ(RectOf(root, "Row/Item").Size(), Vec2(20, 20));
    // The picture must cover a 400 by 200 frame from 100 by 100, so the larger ratio, 4, wins over
    // 2. BoundsIn measures in the frame's space and so includes that scale; the picture's own size
    // would not show it.
    EXPECT_NEAR(RectOf(root, "Frame/Picture").BoundsIn(RectOf(root, "Frame")).width, 400, 0.1f);
    // Glow starts at 900 and is cut down to the width that the text asks for.
    EXPECT_EQ(RectOf(root, "Label/Glow").Width(), root->Find<engine::Text>(engine::Down)->PreferredWidth());
}

TEST(SmallPartsOfScreens, ControlsShrinkOnSquarerOnes) {
    // 1280 by 720 is 16:9, which keeps full scale and the Wide position at 16. 1280 by 960 is 4:3,
    // and 4/3 divided by 16/9 gives the scale 0.75, at the Square position of 34.
    for (auto [height, scale, x] : {std::tuple(720, 1.f, 16.f), {960, 0.75f, 34.f}}) {
        // The screen size is given on construction, so each ratio needs an app of its own.
        engine::Headless app(1280, height);
        engine::Templates::FromText("<object tags='MainCamera'><Camera/></object>")->Copy();
        auto hud = engine::Templates::FromText(R"(<object name="Hud"><Canvas/>
            <ResolutionDependentScaler position16="#Wide" position34="#Square" aimButtonTransform="#Aim" targets="#Aim"/>
            <object name="Aim"/><object name="Wide" rect="centre 1x1 at 16,0"/><object name="Square" rect="centre 1x1 at 34,0"/></object>)")
                       ->Copy();
        // Child 0 is Aim, as it is the first object declared inside Hud. Another object put before
        // it would be measured instead.
        EXPECT_EQ(hud->Place().Child(0).LocalScale().x, scale);
        EXPECT_NEAR(hud->Place().Child(0).LocalPosition().x, x, 0.01f);
    }
}

TEST_F(SmallParts, LabelsFollowTheLanguage) {
    auto root = Show(R"(<UiChineseTextSwitcher defaultText="#Latin" chinese="#Asian"/>
        <UiChineseInputSwitcher defaultInput="#LatinInput" asianInput="#AsianInput"/>
        <object name="Latin"><Text/><LocalizerTMP key="fire"/></object><object name="Asian"><Text/></object>
        <use template="widgets/InputField" name="LatinInput"/><use template="widgets/InputField" name="AsianInput"/>)");
    // Under ko_KR the Latin label still receives a text, Fire, although it is switched off, so its
    // content is checked in both rounds.
    for (auto [locale, text, isAsian] : {std::tuple("ru_RU", "Огонь", false), {"ko_KR", "Fire", true}}) {
        Texts->SetCurrentLocale(locale);
        EXPECT_EQ(TextOf(root->ChildNamed("Latin")), text);
        // Labels are switched by their Text component and stay active, while input fields are
        // switched as whole objects, hence the two kinds of check.
        EXPECT_EQ(root->ChildNamed("Latin")->Find<engine::Text>()->Enabled(), !isAsian);
        EXPECT_EQ(root->ChildNamed("Asian")->Find<engine::Text>()->Enabled(), isAsian);
        EXPECT_EQ(root->ChildNamed("LatinInput")->IsActive(), !isAsian);
        EXPECT_EQ(root->ChildNamed("AsianInput")->IsActive(), isAsian);
    }
}

// Cover comes after Below and fills the same space, so its Sheet would take the tap if
// IgnoreClicks did not let it through. The proof is indirect: the click on Below is what hides
// Cover.
TEST_F(SmallParts, PressesPassThroughIgnoredElementsAndEscapeQuits) {
    auto root = Show(R"(<QuitOnEscapeOrBack/>
        <object name="Below" rect="stretch"><Image/><IgnoreUiRaycastWhenInactive/><Button/><on event="click" call="#../Cover/Object.SetActive" arg="false"/></object>
        <object name="Cover" rect="stretch"><IgnoreClicks/><object name="Sheet" rect="stretch"><Image/></object></object>)");
    App.Tap("Below");
    EXPECT_FALSE(root->ChildNamed("Cover")->IsActive());
    // QuitOnEscapeOrBack sits on the root, so hiding Cover has not switched it off.
    App.Key("Escape");
    EXPECT_TRUE(engine::App::IsQuitting());
}

TEST_F(SmallParts, CamerasStackFeedImagesAndBlurBehindDialogs) {
    GameInitState::Complete();
    // A lone # in these paths means the object itself, #../ goes through its parent and #/ starts
    // at the root of the template, so #/Waiting is found from inside Screen.
    auto rig = Make(R"(<object name="Rig">
        <object name="Shown"><Camera/><CameraStackNode activateOnStart="true"/></object>
        <object name="Waiting"><Camera/><CameraStackNode/></object>
        <object name="Screen"><Canvas kind="camera" camera="#../Shown"/>
          <object name="Dim"><CanvasGroup/><PopUpBackgroundAnim canvasGroup="#" smoothTime="0.2"/></object>
          <object name="Picture" rect="centre 64x32" active="false"><RawImage/><CameraToImageBridge sourceCamera="#/Waiting" targetImage="#"/></object>
        </object></object>)");
    // Both cameras are looked up once and kept, since the checks follow the same two components
    // through being switched on and off.
    auto shown = rig->ChildNamed("Shown")->Find<engine::Camera>(),
         waiting = rig->ChildNamed("Waiting")->Find<engine::Camera>();
    auto dim = rig->Find<PopUpBackgroundAnim>(engine::Down);
    dim->SetActive(true);
    // Half a second is longer than the smooth time of 0.2, so the blur has settled at its full
    // size before it is read.
    App.Run(0.5f);
    // Just the node with activateOnStart joins the top of the stack. The other one's camera is
    // kept off until something asks for it.
    EXPECT_EQ(ContainerHolder::Get().Resolve<CameraStack>()->TopCamera(), shown);
    EXPECT_FALSE(waiting->Enabled());
    EXPECT_EQ(shown->Find<engine::CameraBlur>()->size, 4);
    dim->SetActive(false);
    App.Run(0.5f);
    // The blur component stays on the camera and is disabled, so it can still be found here.
    EXPECT_FALSE(shown->Find<engine::CameraBlur>()->Enabled());

    // Showing the picture is enough to wake the waiting camera, at once, and to make it draw at
    // the picture's 64 by 32 instead of the screen's size.
    rig->ChildNamed("Screen/Picture")->SetActive(true);
    EXPECT_TRUE(waiting->Enabled());
    EXPECT_EQ(waiting->PixelSize(), Vec2(64, 32));
    rig->ChildNamed("Screen/Picture")->SetActive(false);
    // Hiding the picture must undo both halves: the camera goes off and its render target is let
    // go.
    EXPECT_FALSE(waiting->Enabled() || waiting->target);
}

TEST_F(SmallParts, TheFloatingCameraVisitsAFocusAndReturns) {
    auto rig = Make(R"(<object name="Rig"><object name="Model"/><object name="Decal" pos="5,1,0"/>
        <object name="Eye" pos="0,0,-10"><Camera/><grgCameraRotate car="#../Model" floatingSpeed="10"/></object></object>)");
    auto eye = rig->Find<grgCameraRotate>(engine::Down);
    // At a floating speed of 10, 9 seconds make 90 degrees. The eye started 10 behind the model,
    // so it now stands 10 to one side. The absolute value leaves open which side.
    App.Run(9);
    Vec3 floated = eye->Place().Position();
    EXPECT_NEAR(std::abs(floated.x), 10, 0.1f) << "a quarter of the way round";
    // The focus gives the place and the mode gives the field of view; both are set before the
    // camera is left to travel.
    eye->SetFocus(&rig->ChildNamed("Decal")->Place());
    eye->SetFOVMode(grgCameraRotate::FOV_MODE::DECAL);
    App.Run(5);
    EXPECT_LT(Distance(eye->Place().Position(), Vec3(5, 1, 0)), 0.02f);
    EXPECT_EQ(eye->Find<engine::Camera>()->fieldOfView, 40);
    eye->SetFloat(true);
    // Waits for the field of view to be back at 60, which marks the end of the return. The cap of
    // 300 frames keeps the loop from hanging if that value is never reached.
    for (int i = 0; i < 300 && eye->Find<engine::Camera>()->fieldOfView != 60; i++) App.Frames();
    App.Run(1);
    // One more second is 10 degrees on a circle of radius 10, a chord of 2 * 10 * sin(5 degrees) =
    // 1.74. A camera that restarted its round elsewhere would miss this distance.
    EXPECT_NEAR(Distance(eye->Place().Position(), floated), 1.74f, 0.1f) << "it floats on from where it left";

    Vec3 before = eye->Place().Position();
    App.Play("drag at 900,500 by -60,0");
    Vec3 dragged = eye->Place().Position();
    // The drag alone has to turn the eye by more than 10 degrees, so it can't be mistaken for a
    // second of floating.
    EXPECT_LT(engine::SignedAngle(before, dragged, Vec3::Up()), -10);
    App.Run(1);
    // The sign is the point here: after a drag to the left the floating goes on in the negative
    // direction at its usual 10 degrees a second.
    EXPECT_NEAR(engine::SignedAngle(dragged, eye->Place().Position(), Vec3::Up()), -10, 0.5f) << "and on that way";
}

TEST_F(SmallParts, BadgesGrowTowardsTheBest) {
    Ref<ExponentialAlignment> line = Show("")->Add<ExponentialAlignment>();
    auto places = line->PlacesOf(3, {300, 100});
    ASSERT_EQ(places.size(), 3u);
    // The sizes fit the cube of a badge's share of the way. The middle one is at 1/2, which gives
    // 1/8: icon 17.5 + 17.5 / 8 = 19.6875 and column 14 + 56 / 8 = 21. The last one gets the full
    // 35 and 70.
    for (auto [i, x, icon, column] :
         {std::tuple(0, 0.f, 17.5f, 14.f), {1, 133.33f, 19.6875f, 21.f}, {2, 270.83f, 35.f, 70.f}}) {
        EXPECT_NEAR(places[static_cast<size_t>(i)].x, x, 0.01f);
        EXPECT_NEAR(places[static_cast<size_t>(i)].icon, icon, 0.01f);
        EXPECT_NEAR(places[static_cast<size_t>(i)].column, column, 0.01f);
    }
    // With a single badge, an index divided by the count minus one would be 0 / 0, so the result
    // is checked for being a number at all.
    EXPECT_TRUE(std::isfinite(line->PlacesOf(1, {300, 100})[0].icon));
}

TEST_F(SmallParts, AStateIconShowsThePictureOfItsName) {
    GameInitState::Complete();
    // Registers the template under a name, so that the spawner's prototype attribute can find it.
    // This has to come before Show.
    engine::Templates::FromText("<object name='Icon' rect='centre 10x10'><Image/><AlignToWorldObject/></object>",
                                "test/Icon");
    Ref<engine::Object> root = Show(R"(<object name='Labels' tags='HudLabels'/>
        <object name='Spawner'><Image3dSpawner prototype='test/Icon'/><StateIcon spawner='#' images='icon_star icon_check'/></object>)");
    // The spawned copy is found under the object tagged HudLabels, not under the spawner.
    Ref<engine::Image> image = root->ChildNamed("Labels/Icon")->Find<engine::Image>();
    auto icon = root->Find<TavrinLib::UI::StateIcon>(engine::Down);
    icon->Hide();
    // Hide turns off the Image and leaves the object alone, so the same reference serves for the
    // rest of the test.
    EXPECT_FALSE(image->Enabled());
    icon->Show("icon_check");
    EXPECT_TRUE(image->Enabled());
    EXPECT_EQ(image->Sprite()->Name(), "icon_check");
    // The name is not in the images list, and an unlisted name is an error instead of an empty
    // picture.
    EXPECT_THROW(icon->Show("icon_video"), Error);
}

TEST_F(SmallParts, ScalersCoverTheParentOrFitIntoIt) {
    Ref<engine::Object> root = Show(R"(<object name='Frame' rect='centre 300x300'>
        <object name='Covers' rect='centre 100x50'><Image/><ImageScaler targetImage='#'/></object>
        <object name='Fits' rect='centre 100x50'><AnyObjectScaler target='#' onlyX='true'/></object></object>)");
    // Covering 300 by 300 from 100 by 50 needs the larger of 3 and 6 on both axes, or a gap would
    // be left at the top and bottom.
    EXPECT_EQ(root->ChildNamed("Frame/Covers")->Place().LocalScale(), Vec3(6, 6, 1));
    // With onlyX the width alone counts: 300 / 100 = 3, and the height keeps its scale of 1.
    EXPECT_EQ(root->ChildNamed("Frame/Fits")->Place().LocalScale(), Vec3(3, 1, 1));
}

TEST_F(SmallParts, TextsAreDrawnOnAnotherCanvas) {
    Ref<engine::Object> root = Show(
        R"(<object name='Row'><object name='Name' rect='centre 100x40'><Text text='Tern'/><TextClone text='#' textCanvas='#/Above'/></object></object>
        <object name='Above' rect='stretch'/>)");
    Ref<engine::Object> source = root->ChildNamed("Row/Name"), above = root->ChildNamed("Above");
    App.Frames(3);
    // Asserted because the next line takes child 0.
    ASSERT_EQ(above->Place().ChildCount(), 1);
    // A plain reference, good only as long as the clone lives; it must not be used after the
    // source is destroyed below.
    engine::Object& clone = above->Place().Child(0).Owner();
    // The source's own text is off, otherwise the words would be drawn twice.
    EXPECT_FALSE(source->Find<engine::Text>()->Enabled());
    source->Find<engine::Text>()->SetText("Gannet");
    // The clone has another parent, so it has to copy the world position, and the text, anew as
    // the source changes.
    source->Place().Move({30, 0, 0});
    App.Frames(1);
    EXPECT_EQ(TextOf(&clone), "Gannet");
    EXPECT_EQ(clone.Place().Position(), source->Place().Position());
    source->SetActive(false);
    // Hiding is passed on at once, while the removal further down is given a frame.
    EXPECT_FALSE(clone.IsActive());
    source->Destroy();
    App.Frames(1);
    EXPECT_EQ(above->Place().ChildCount(), 0);
}

TEST_F(SmallParts, ProgressFillsTheRightPicture) {
    engine::Templates::FromText(
        R"(<object name='Ring' rect='centre 64x64'><Image mode='filled'/><AlignToWorldObject/><object name='Back'><Image/></object></object>)",
        "test/Ring");
    Ref<engine::Object> root = Show(R"(<object name='Labels' tags='HudLabels'/>
        <object name='State'><FilledImage3dSpawner prototype='test/Ring'/><StateIconProgress spawner='#' images='icon_capture icon_kill'/></object>)");
    Ref<StateIconProgress> state = root->ChildNamed("State")->Find<StateIconProgress>();
    state->Show("icon_kill");
    state->SetAmount(0.25f);
    // The second colour belongs to the front picture, as the check on it shows.
    state->SetColors({1, 0, 0}, {0, 1, 0});
    Ref<engine::Image> front = root->ChildNamed("Labels/Ring")->Find<engine::Image>(),
                       back = root->ChildNamed("Labels/Ring/Back")->Find<engine::Image>();
    EXPECT_EQ(front->Fill(), 0.25f);
    EXPECT_EQ(front->Colour(), Colour(0, 1, 0));
    EXPECT_EQ(back->Sprite()->Name(), "icon_kill");
    // Names are compared with their case, so this spelling is unknown.
    EXPECT_THROW(state->Show("Icon_Kill"), std::exception);
    // The ring lives under Labels, not under State, so it would be left behind if the components
    // did not remove it themselves.
    root->ChildNamed("State")->Destroy();
    App.Frames(1);
    EXPECT_FALSE(root->ChildNamed("Labels/Ring"));
}

TEST_F(SmallParts, LargeTexturesArriveOnce) {
    ExpectError("no such picture");
    Ref<engine::Object> root =
        Show("<object name='Picture' active='false'><RawImage/><RawImageLoader assetName='sand' "
             "defaultColor='#808080'/></object>"
             "<object name='Early' active='false'><RawImage/><RawImageLoader assetName='caustics'/></object>"
             "<object name='Missing' active='false'><RawImage/><RawImageLoader assetName='no such picture'/></object>");
    std::string heard;
    // The loaders are subscribed to while their objects are still inactive. Loading starts when
    // they are shown, and Early reports during that very call, so subscribing later would miss it.
    for (const char* name : {"Picture", "Early", "Missing"}) {
        Ref<RawImageLoader> loader = root->ChildNamed(name)->Find<RawImageLoader>();
        loader->OnImageLoaded.Subscribe(loader.Get(), [&heard, name] { heard += name; });
    }
    Ref<engine::Object> preloader =
        engine::Templates::FromText(
            "<object name='Preloader'><TexturePreloader assetNames='caustics nowhere'/></object>")
            ->Copy();
    // The texture is null until the preloader has it. The unknown name in the same list must not
    // keep caustics from arriving.
    auto isReady = [] { return !!TexturePreloader::Instance->GetTexture("caustics"); };
    ASSERT_TRUE(App.Until(isReady, 10));
    root->ChildNamed("Early")->SetActive(true);
    EXPECT_EQ(heard, "Early") << "at once";

    Ref<engine::Object> picture = root->ChildNamed("Picture");
    picture->SetActive(true);
    // The picture is black while its texture is under way and takes its default colour, 0x808080,
    // once it is there.
    EXPECT_EQ(picture->Find<engine::RawImage>()->Colour(), Colour(0, 0, 0));
    root->ChildNamed("Missing")->SetActive(true);
    ASSERT_TRUE(App.Until([&] { return !!picture->Find<engine::RawImage>()->Texture(); }, 10));
    // Shown a second time with the texture already there, the loader must not report again:
    // Picture may be heard once.
    picture->SetActive(false);
    picture->SetActive(true);
    App.Frames(3);
    // Missing is not in the list either, so a failed load raises no event; it also stays black.
    EXPECT_EQ(heard, "EarlyPicture");
    EXPECT_EQ(picture->Find<engine::RawImage>()->Colour(), Colour::Hex(0x808080));
    EXPECT_EQ(root->ChildNamed("Missing")->Find<engine::RawImage>()->Colour(), Colour(0, 0, 0));
}

TEST_F(SmallParts, CirclesAndGridsPlaceTheirChildren) {
    Ref<engine::Object> root = Show(R"(
        <object name='Round' rect='centre 10x10'><UIRadialLayoutGroup radius='100'/><object/><object/><object/><object/></object>
        <object name='Part' rect='centre 10x10'><UIRadialLayoutGroup radius='100' minAngle='90' maxAngle='270' expandChildWidth='true'/><object/><object/><object/><object/></object>
        <object name='One' rect='centre 10x10'><UIRadialLayoutGroup radius='100' startAngle='90' expandChildWidth='true'/><object/></object>
        <object name='None' rect='centre 10x10'><UIRadialLayoutGroup radius='100'/></object>
        <object name='Grid' rect='centre 400x100'>
        <GridLayout cellSize='100,50' spacing='10,0' padding='5,0,5,0' constraint='Columns' count='3'/><UIGridScaler parent='#'/></object>)");
    // Four children share the full circle in steps of 90 degrees, starting at angle 0, which
    // points right. The last one does not close the circle onto the first.
    EXPECT_EQ(Places(root->ChildNamed("Round")), "100,0 0,100 -100,0 0,-100 ");
    // The children stand at 90, 120, 150 and 180 degrees. For the second, 100 * cos(120) is -50
    // and 100 * sin(120) is 86.6.
    EXPECT_EQ(Places(root->ChildNamed("Part")), "0,100 -50,87 -87,50 -100,0 ");
    EXPECT_NEAR(engine::UiTransform::Of(root->ChildNamed("Part")->Place().Child(0).Owner()).Width(), 30, 0.01f);
    EXPECT_EQ(Places(root->ChildNamed("One")), "0,100 ") << "no division by zero";
    // A group without children keeps its own size.
    EXPECT_EQ(engine::UiTransform::Of(*root->ChildNamed("None")).Size(), Vec2(10));
    Vec2 cell = root->ChildNamed("Grid")->Find<engine::GridLayout>()->CellSize();
    // Of the width 400, padding takes 10 and the two gaps between three columns take 20, so a cell
    // gets 370 / 3 = 123.33. The height keeps the cell's shape of 100 by 50 and becomes half of
    // that.
    EXPECT_NEAR(cell.x, 123.333f, 0.01f);
    EXPECT_NEAR(cell.y, 61.667f, 0.01f);

    UiTransform& target = RectOf(root, "Grid");
    // The scales fit a parent of 1920 by 1080: 1920 / 400 = 4.8 and 1080 / 100 = 10.8. Covering
    // takes the larger and fitting the smaller. The second round must not build on the scale left
    // by the first.
    for (auto [isCovering, scale] : {std::pair(true, 10.8f), {false, 4.8f}}) {
        Keldrath::ScaleToParent(target, nullptr, isCovering, false);
        EXPECT_EQ(target.LocalScale(), Vec3(scale, scale, 1));
    }
}

TEST_F(SmallParts, AMessageStandsOverTheWorldForItsTime) {
    GameInitState::Complete();
    engine::Templates::FromText("<object name='Label' rect='centre 10x10'><Text/><AlignToWorldObject/></object>",
                                "test/Label");
    Ref<engine::Object> root = Show("<object name='Labels' tags='HudLabels'/><object name='Spawner'><Text3dSpawner "
                                    "prototype='test/Label' textToSet='Tern'/><StateText widgetSpawner='#'/></object>");
    Ref<engine::Object> label = root->ChildNamed("Labels/Label");
    EXPECT_EQ(TextOf(label), "Tern");
    root->Find<StateText>(engine::Down)->ShowMessage("Hit", 1);
    EXPECT_EQ(TextOf(label), "Hit");
    App.Run(1.1f);
    // Once its time is over the message leaves an empty label; the spawner's first text does not
    // come back.
    EXPECT_EQ(TextOf(label), "");
}

TEST_F(SmallParts, AShineLeavesNothingBehind) {
    auto root = Show(
        R"(<object name='Swells'><Image/><object name='Shine' rect='centre 10x10 at -50,20'><Image/></object><ImageBlinkEffect parent='#' target='#Shine'/></object>)");
    Ref<engine::Object> swells = root->ChildNamed("Swells");
    App.Run(3.4f); // in the middle of the second time
    // Makes sure that the effect is caught in mid-swell, as the checks after it would otherwise
    // pass without any reset.
    EXPECT_GT(swells->Place().LocalScale().x, 1.05f);
    // Switching off has to restore both the parent's scale and the place of the shine at once,
    // with no frame in between.
    swells->SetActive(false);
    EXPECT_EQ(swells->Place().LocalScale(), Vec3(1));
    EXPECT_EQ(swells->ChildNamed("Shine")->Place().LocalPosition(), Vec3(-50, 20, 0));
}

} // namespace smallParts
