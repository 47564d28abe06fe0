/*
 * Checks where things end up: children on an arc, one rectangle over another, models under a
 * finger, labels over world objects and panels in a narrow window. Two further tests cover which
 * camera is on and which card carries a tutorial tag. Expected places are worked out by hand from
 * the sizes in the markup. Positions are read only after enough frames or seconds for layout and
 * movement, except where a result has to be there at once.
 */
#include "engine/input/InputFeed.h"
#include "engine/render/Screen.h"
#include "engine/sound/AudioListener.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/core/Tag.h"
#include "game/kit/effects/OnSubmarineItemMaskIndexHolderSpawner.h"
#include "game/kit/framework/CameraStack.h"
#include "game/kit/layout/RectResizer.h"
#include "game/kit/layout/UIArcLayoutGroup.h"
#include "game/kit/markers/AlignToWorldObject.h"
#include "game/kit/widgets/UIUtils.h"
#include "game/ui/preview/ObjectPreview.h"
#include "sharedlogic/tables/FleetDefs.h"
#include "tests/ExpectError.h"
#include "tests/game/ui/widgets/WidgetsTest.h"

// Stands in for a boat's card.
class CardOfBoat : public engine::Behaviour, public ISubmarineDefView {
public:
    Ref<SubmarineDef> Def() const override { return def; }
    // Stays empty in these tests: the boat travels as the argument of OnDefSetted instead.
    Ref<SubmarineDef> def;
};
// Lets markup name the class, as the tutorial test does with its CardOfBoat tag.
COMPONENT(CardOfBoat)

class GeometryTest : public WidgetsTest {
protected:
};

TEST_F(GeometryTest, ArcsPlaceTheirChildren) {
    // The inactive and the ignored child take no slot, so A, B and C share the arc 30 degrees
    // apart around its top. With radius 100, A stands at 120 degrees: x is 100 * cos 120 = -50 and
    // y is 100 * sin 120 = 86.6.
    Ref<engine::Object> root = Show(R"(
        <object name='Arc' rect='centre 10x10'><UIArcLayoutGroup radius='100'/>
          <object name='A'/><object name='Off' active='false'/><object name='Out'><LayoutElement ignore='true'/></object><object name='B'/><object name='C'/></object>)");
    Ref<engine::Object> arc = root->ChildNamed("Arc");
    EXPECT_NEAR(arc->ChildNamed("A")->Place().LocalPosition().x, -50, 0.01f);
    EXPECT_NEAR(arc->ChildNamed("A")->Place().LocalPosition().y, 86.6f, 0.01f);
    EXPECT_NEAR(arc->ChildNamed("B")->Place().LocalPosition().y, 100, 0.01f);
    EXPECT_NEAR(arc->ChildNamed("C")->Place().LocalPosition().x, 50, 0.01f);
    // The group also resizes itself, from 10x10 to twice the radius each way.
    EXPECT_EQ(engine::UiTransform::Of(*arc).Size(), Vec2(200));
}

TEST_F(GeometryTest, RectanglesFitOneAnother) {
    Ref<engine::Object> root =
        Show(R"(<object name='Mask' rect='centre 5x5'/><object name='Box' rect='top-left 300x300'>
        <object name='Target' rect='bottom-right 100x50 at -20,10'/></object>)");
    engine::UiTransform &canvas = engine::UiTransform::Of(*root),
                        &mask = engine::UiTransform::Of(*root->ChildNamed("Mask")),
                        &target = engine::UiTransform::Of(*root->ChildNamed("Box/Target"));
    // Compares lower corner and size in the canvas's space, since mask and target have different
    // parents.
    auto covers = [&] {
        return (mask.BoundsIn(canvas).Min() - target.BoundsIn(canvas).Min()).Length() +
                   (mask.Size() - target.Size()).Length() <
               0.01f;
    };
    // Given a duration, the mask first spans the whole canvas and then closes in on the target,
    // here within half a second.
    RectResizer::ResizeRectTo(mask, target, canvas.Size(), canvas.WorldScale().x, 0.5f);
    EXPECT_EQ(mask.Size(), canvas.Size()) << "it begins with everything";
    EXPECT_LT((mask.BoundsIn(canvas).Min() - canvas.Rect().Min()).Length(), 0.01f) << "wherever the target's pivot is";
    App.Run(0.6f);
    EXPECT_TRUE(covers());
    target.SetSizeDelta({40, 40});
    // Without a duration the fit must be there at once; no frame runs before the check.
    RectResizer::ResizeRectTo(mask, target, canvas.Size(), canvas.WorldScale().x);
    EXPECT_TRUE(covers());

    // Right hands back the rectangle, so the calls can be chained. Insets are given as positive
    // distances from the edge, but the corner's offset points inward and is therefore negative.
    UIUtils::Top(UIUtils::Right(target, 5), 10);
    EXPECT_EQ(target.UpperRightOffset(), Vec2(-5, -10));
    EXPECT_EQ(UIUtils::GetTop(target), 10);
}

TEST_F(GeometryTest, OnlyTheTopCameraIsOn) {
    // Announced up front, though the null push comes last.
    ExpectError("push null");
    Ref<CameraStack> stack = ContainerHolder::Get().Resolve<CameraStack>();
    std::vector<Ref<engine::Camera>> cameras;
    for (const char* name : {"A", "B", "C"}) {
        Ref<engine::Object> object = engine::Object::Create(name);
        object->Add<engine::AudioListener>();
        cameras.push_back(object->Add<engine::Camera>());
        stack->Push(cameras.back());
    }
    // Names the cameras that are on together with their listener, as two active listeners would be
    // as wrong as two cameras. A destroyed camera reads as empty and is passed over.
    auto on = [&] {
        std::string names;
        for (const auto& camera : cameras)
            if (camera && camera->Enabled() && camera->Find<engine::AudioListener>()->Enabled())
                names += camera->Owner().Name().Std();
        return names;
    };
    EXPECT_EQ(on(), "C");
    // Pushing a camera that is already in the stack moves it: the order becomes B, C, A, with no
    // second entry for A.
    stack->Push(cameras[0]); // from below to the top
    EXPECT_EQ(on(), "A");
    // Taking one out below the top must not change what is shown.
    stack->RemoveCamera(cameras[1]);
    EXPECT_EQ(on(), "A");
    stack->RemoveCamera(cameras[0]);
    stack->Pop(); // the last one stays
    EXPECT_EQ(on(), "C");
    cameras[2]->Owner().DestroyNow(); // with its scene
    // The stack must notice by itself that its camera is gone, without a call to RemoveCamera.
    EXPECT_FALSE(stack->TopCamera());
    // B was taken out earlier and now enters an empty stack, so it is both top and last, and Pop
    // leaves it on.
    stack->Push(cameras[1]);
    stack->Pop();
    EXPECT_EQ(on(), "B");
    stack->Push(nullptr);
    EXPECT_EQ(Logged, "Can't push null to camera stack\n");
}

TEST_F(GeometryTest, ModelsTurnUnderAFingerAndRunOut) {
    Ref<engine::Object> root =
        Show("<object name='Drag' rect='stretch'><Image/><ObjectPreview modelsRoot='#/Row' "
             "closeViewModelRoot='#/Close'/></object><object name='Row'/><object name='Close'/>");
    Ref<ObjectPreview> preview = root->ChildNamed("Drag")->Find<ObjectPreview>();
    std::vector<Ref<engine::Transform>> models;
    for (int i = 0; i < 2; i++) {
        models.push_back(&engine::Object::Create("Model", root->ChildNamed("Row"))->Place());
        preview->AddModel(models.back());
    }
    auto angle = [&] { return models[0]->LocalEuler().y; };
    // A short, quick drag, so the model still has speed when the finger lifts.
    App.Drag("Drag", "by 60,0", 0.1f);
    float released = angle();
    EXPECT_NE(released, 0);
    App.Run(0.2f);
    EXPECT_NE(angle(), released) << "it runs on";
    App.Run(6);
    float rested = angle();
    App.Run(1);
    // Compared exactly: the turning must come to a full stop and not creep on.
    EXPECT_EQ(angle(), rested);

    // ShowPrev at the first model must not wrap to the last; otherwise ShowNext would end on the
    // first again. Instead the second stands in the middle and the first one place, 2 units, to
    // its left.
    preview->ShowPrev();
    preview->ShowNext();
    App.Run(1);
    EXPECT_NEAR(models[1]->LocalPosition().x, 0, 0.01f);
    EXPECT_NEAR(models[0]->LocalPosition().x, -2, 0.01f);
    preview->ToggleZoom();
    // A toggle during the move is ignored, so the model still ends up zoomed and under the Close
    // root. Only the toggle after the move has ended brings it back.
    preview->ToggleZoom(); // still on its way
    App.Run(1);
    EXPECT_TRUE(preview->IsZoomed());
    EXPECT_EQ(models[1]->Parent()->Owner().Name(), "Close");
    preview->ToggleZoom();
    App.Run(1);
    EXPECT_NEAR(models[1]->LocalPosition().x, 0, 0.01f);
}

TEST_F(GeometryTest, LabelsFollowTheWorld) {
    GameInitState::Complete();
    Ref<engine::Object> eye = engine::Object::Create("Eye");
    ContainerHolder::Get().Resolve<CameraStack>()->Push(eye->Add<engine::Camera>());
    Ref<engine::Object> boat = engine::Object::Create("Boat");
    // Straight ahead of the camera, so the boat appears in the middle of the screen.
    boat->Place().SetPosition({0, 0, 20});
    // Anchored and pivoted at the lower left corner, so a label's local position can be compared
    // directly with canvas coordinates.
    Ref<engine::Object> root = Show(R"(<object name='Labels' anchors='0,0,0,0' pivot='0,0'>
        <object name='Label' rect='centre 10x10'><CanvasGroup/><AlignToWorldObject CanvasGroup='#' ScreenOffset='0,30'/></object></object>)");
    Ref<engine::Object> label = root->ChildNamed("Labels/Label");
    Ref<TavrinLib::UI::AlignToWorldObject> align = label->Find<TavrinLib::UI::AlignToWorldObject>();
    App.Frames(1);
    align->SetTarget(&boat->Place());
    Vec2 canvas = engine::UiTransform::Of(*root).Size();
    auto at = [&] { return label->Place().LocalPosition().XY(); };
    // The middle of the canvas plus the ScreenOffset of 30 upwards.
    EXPECT_LT((at() - (canvas / 2 + Vec2(0, 30))).Length(), 0.5f);

    // Far to the side: the label follows it off the screen until IsAlwaysOnScreen holds it at the
    // right edge, where x equals the canvas width.
    boat->Place().SetPosition({500, 0, 20});
    App.Frames(1);
    EXPECT_GT(at().x, canvas.x);
    align->IsAlwaysOnScreen = true;
    App.Frames(1);
    EXPECT_EQ(at().x, canvas.x);
    // Behind the camera there is no sensible place, so the label is made invisible even though it
    // should always stay on screen.
    boat->Place().SetPosition({0, 0, -20});
    App.Frames(1);
    EXPECT_EQ(align->CanvasGroup->Alpha(), 0);
}

TEST_F(GeometryTest, TutorialFindsTheBoatItAsksFor) {
    Ref<engine::Object> root =
        Show("<object name='Card' active='false'><CardOfBoat/><OnSubmarineItemMaskIndexHolderSpawner "
             "submarineID='east_t1_2'/></object>");
    Ref<engine::Object> card = root->ChildNamed("Card");
    auto boat = [](const char* id) {
        Ref<SubmarineDef> def = New<SubmarineDef>();
        def->Id = id;
        return def;
    };
    // The card is shown twice with another boat, as a reused card would be, and must not gain the
    // tag either time.
    for (int i = 0; i < 2; i++) {
        card->SetActive(true);
        card->Find<CardOfBoat>()->OnDefSetted(boat("west_t1_1"));
        EXPECT_FALSE(engine::Tags::First("BuySubmarine_east_t1_2"));
        card->SetActive(false);
    }
    // Setting the wanted boat twice must still register the card only once.
    for (int i = 0; i < 2; i++) card->Find<CardOfBoat>()->OnDefSetted(boat("east_t1_2"));
    EXPECT_EQ(TagRegistry::GetObjectsByTag("BuySubmarine_east_t1_2").size(), 1u);
}

TEST_F(GeometryTest, ANarrowPlaceHoldsOnlyWhileTheWindowIsNarrow) {
    auto root = Show(R"(<object name="Panel" rect="top-left 500x400 at 24,-128">
        <NarrowPlace rect="bottom-right 300x200"/>
        <object name="Feed" rect="top 40x20"><NarrowPlace tall="true" rect="top 30x10" scale="1.5"/></object></object>)");
    auto& panel = engine::UiTransform::Of(*root->ChildNamed("Panel"));
    auto& feed = engine::UiTransform::Of(*root->ChildNamed("Panel/Feed"));
    const Vec2 usual(40, 20), tall(30, 10);
    // At a width of 1280, a height of 960 is narrow but still wider than tall, so only the panel
    // moves. At 1440 the window is taller than wide and the feed's tall place applies too. 720 is
    // wide again and brings everything back.
    for (auto [height, size, feedSize, feedScale] : {std::tuple(960, Vec2(300, 200), usual, 1.f),
                                                     {1440, Vec2(300, 200), tall, 1.5f},
                                                     {720, Vec2(500, 400), usual, 1.f}}) {
        engine::Screen::SetWindowSize(1280, height);
        App.Frames(2);
        EXPECT_EQ(panel.Size(), size);
        EXPECT_EQ(feed.Size(), feedSize);
        EXPECT_EQ(feed.LocalScale().x, feedScale);
    }
    // Size alone would not prove the return: the narrow place is anchored at the bottom right, so
    // anchors and position must be restored as well.
    EXPECT_EQ(panel.AnchorMin(), Vec2(0, 1));
    EXPECT_EQ(panel.AnchoredPosition(), Vec2(24, -128));
}
