#include "engine/input/InputFeed.h"
#include "engine/sound/AudioListener.h"
#include "game/core/Tag.h"
#include "game/kit/effects/OnSubmarineItemMaskIndexHolderSpawner.h"
#include "game/kit/framework/CameraStack.h"
#include "game/kit/layout/AnyObjectScaler.h"
#include "game/kit/layout/ExponentialAlignment.h"
#include "game/kit/layout/RectResizer.h"
#include "game/kit/layout/UIArcLayoutGroup.h"
#include "game/kit/layout/UIGridScaler.h"
#include "game/kit/layout/UIRadialLayoutGroup.h"
#include "game/kit/markers/StateIcon.h"
#include "game/kit/markers/StateText.h"
#include "game/kit/widgets/UIUtils.h"
#include "game/ui/preview/ObjectPreview.h"
#include "sharedlogic/tables/FleetDefs.h"
#include "tests/ExpectError.h"
#include "tests/game/ui/widgets/WidgetsTest.h"

// Stands in for a boat's card.
class CardOfBoat : public engine::Behaviour, public ISubmarineDefView {
public:
    Ref<SubmarineDef> Def() const override { return def; }
    Ref<SubmarineDef> def;
};
COMPONENT(CardOfBoat)

class GeometryTest : public WidgetsTest {
protected:
    static std::string Places(const Ref<engine::Object>& group) {
        std::string text;
        for (engine::Transform* child : group->Place().Children())
            text += fmt::format("{},{} ", std::lround(child->LocalPosition().x), std::lround(child->LocalPosition().y));
        return text;
    }
};

TEST_F(GeometryTest, CirclesPlaceTheirChildren) {
    Ref<engine::Object> root = Show(R"(
        <object name='Arc' rect='centre 10x10'><UIArcLayoutGroup radius='100'/>
          <object name='A'/><object name='Off' active='false'/><object name='Out'><LayoutElement ignore='true'/></object><object name='B'/><object name='C'/></object>
        <object name='Round' rect='centre 10x10'><UIRadialLayoutGroup radius='100'/><object/><object/><object/><object/></object>
        <object name='Part' rect='centre 10x10'><UIRadialLayoutGroup radius='100' minAngle='90' maxAngle='270' expandChildWidth='true'/><object/><object/><object/><object/></object>
        <object name='One' rect='centre 10x10'><UIRadialLayoutGroup radius='100' startAngle='90' expandChildWidth='true'/><object/></object>
        <object name='None' rect='centre 10x10'><UIRadialLayoutGroup radius='100'/></object>)");
    Ref<engine::Object> arc = root->ChildNamed("Arc");
    EXPECT_NEAR(arc->ChildNamed("A")->Place().LocalPosition().x, -50, 0.01f);
    EXPECT_NEAR(arc->ChildNamed("A")->Place().LocalPosition().y, 86.6f, 0.01f);
    EXPECT_NEAR(arc->ChildNamed("B")->Place().LocalPosition().y, 100, 0.01f);
    EXPECT_NEAR(arc->ChildNamed("C")->Place().LocalPosition().x, 50, 0.01f);
    EXPECT_EQ(engine::UiTransform::Of(*arc).Size(), Vec2(200));
    EXPECT_EQ(Places(root->ChildNamed("Round")), "100,0 0,100 -100,0 0,-100 ");
    EXPECT_EQ(Places(root->ChildNamed("Part")), "0,100 -50,87 -87,50 -100,0 ");
    EXPECT_NEAR(engine::UiTransform::Of(root->ChildNamed("Part")->Place().Child(0).Owner()).Width(), 30, 0.01f);
    EXPECT_EQ(Places(root->ChildNamed("One")), "0,100 ") << "no division by zero";
    EXPECT_EQ(engine::UiTransform::Of(*root->ChildNamed("None")).Size(), Vec2(10));
}

TEST_F(GeometryTest, RectanglesFitOneAnother) {
    Ref<engine::Object> root =
        Show(R"(<object name='Mask' rect='centre 5x5'/><object name='Box' rect='top-left 300x300'>
        <object name='Target' rect='bottom-right 100x50 at -20,10'/></object><object name='Grid' rect='centre 400x100'>
        <GridLayout cellSize='100,50' spacing='10,0' padding='5,0,5,0' constraint='Columns' count='3'/><UIGridScaler parent='#'/></object>)");
    engine::UiTransform &canvas = engine::UiTransform::Of(*root),
                        &mask = engine::UiTransform::Of(*root->ChildNamed("Mask")),
                        &target = engine::UiTransform::Of(*root->ChildNamed("Box/Target"));
    auto covers = [&] {
        return (mask.BoundsIn(canvas).Min() - target.BoundsIn(canvas).Min()).Length() +
                   (mask.Size() - target.Size()).Length() <
               0.01f;
    };
    RectResizer::ResizeRectTo(mask, target, canvas.Size(), canvas.WorldScale().x, 0.5f);
    EXPECT_EQ(mask.Size(), canvas.Size()) << "it begins with everything";
    App.Run(0.6f);
    EXPECT_TRUE(covers());
    target.SetSizeDelta({40, 40});
    RectResizer::ResizeRectTo(mask, target, canvas.Size(), canvas.WorldScale().x);
    EXPECT_TRUE(covers());

    Vec2 cell = root->ChildNamed("Grid")->Find<engine::GridLayout>()->CellSize();
    EXPECT_NEAR(cell.x, 123.333f, 0.01f);
    EXPECT_NEAR(cell.y, 61.667f, 0.01f);

    UIUtils::Top(UIUtils::Right(target, 5), 10);
    EXPECT_EQ(target.UpperRightOffset(), Vec2(-5, -10));
    EXPECT_EQ(UIUtils::GetTop(target), 10);

    target.SetSize({100, 50});
    for (auto [isCovering, scale] : {std::pair(true, 6.f), {false, 3.f}}) {
        Keldrath::ScaleToParent(target, nullptr, isCovering, false);
        EXPECT_EQ(target.LocalScale(), Vec3(scale, scale, 1));
    }
}

TEST_F(GeometryTest, BadgesGrowTowardsTheBest) {
    Ref<ExponentialAlignment> line = Show("")->Add<ExponentialAlignment>();
    auto places = line->PlacesOf(3, {300, 100});
    ASSERT_EQ(places.size(), 3u);
    for (auto [i, x, icon, column] :
         {std::tuple(0, 0.f, 17.5f, 14.f), {1, 133.33f, 19.6875f, 21.f}, {2, 270.83f, 35.f, 70.f}}) {
        EXPECT_NEAR(places[static_cast<size_t>(i)].x, x, 0.01f);
        EXPECT_NEAR(places[static_cast<size_t>(i)].icon, icon, 0.01f);
        EXPECT_NEAR(places[static_cast<size_t>(i)].column, column, 0.01f);
    }
    EXPECT_TRUE(std::isfinite(line->PlacesOf(1, {300, 100})[0].icon));
}

TEST_F(GeometryTest, OnlyTheTopCameraIsOn) {
    ExpectError("push null");
    Ref<CameraStack> stack = ContainerHolder::Get().Resolve<CameraStack>();
    std::vector<Ref<engine::Camera>> cameras;
    for (const char* name : {"A", "B", "C"}) {
        Ref<engine::Object> object = engine::Object::Create(name);
        object->Add<engine::AudioListener>();
        cameras.push_back(object->Add<engine::Camera>());
        stack->Push(cameras.back());
    }
    auto on = [&] {
        std::string names;
        for (const auto& camera : cameras)
            if (camera && camera->Enabled() && camera->Find<engine::AudioListener>()->Enabled())
                names += camera->Owner().Name().Std();
        return names;
    };
    EXPECT_EQ(on(), "C");
    stack->Push(cameras[0]); // from below to the top
    EXPECT_EQ(on(), "A");
    stack->RemoveCamera(cameras[1]);
    EXPECT_EQ(on(), "A");
    stack->RemoveCamera(cameras[0]);
    stack->Pop(); // the last one stays
    EXPECT_EQ(on(), "C");
    cameras[2]->Owner().DestroyNow(); // with its scene
    EXPECT_FALSE(stack->TopCamera());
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
    App.Drag("Drag", "by 60,0", 0.1f);
    float released = angle();
    EXPECT_NE(released, 0);
    App.Run(0.2f);
    EXPECT_NE(angle(), released) << "it runs on";
    App.Run(6);
    float rested = angle();
    App.Run(1);
    EXPECT_EQ(angle(), rested);

    preview->ShowPrev();
    preview->ShowNext();
    App.Run(1);
    EXPECT_NEAR(models[1]->LocalPosition().x, 0, 0.01f);
    EXPECT_NEAR(models[0]->LocalPosition().x, -2, 0.01f);
    preview->ToggleZoom();
    preview->ToggleZoom(); // still on its way
    App.Run(1);
    EXPECT_TRUE(preview->IsZoomed());
    EXPECT_EQ(models[1]->Parent()->Owner().Name(), "Close");
}

TEST_F(GeometryTest, LabelsFollowTheWorld) {
    GameInitState::Complete();
    Ref<engine::Object> eye = engine::Object::Create("Eye");
    ContainerHolder::Get().Resolve<CameraStack>()->Push(eye->Add<engine::Camera>());
    Ref<engine::Object> boat = engine::Object::Create("Boat");
    boat->Place().SetPosition({0, 0, 20});
    engine::Templates::FromText("<object name='Label' rect='centre 10x10'><Text/><CanvasGroup/><AlignToWorldObject "
                                "CanvasGroup='#' ScreenOffset='0,30'/></object>",
                                "test/Label");
    Ref<engine::Object> root = Show(
        "<object name='Labels' tags='HudLabels' anchors='0,0,0,0' pivot='0,0'/><object name='Spawner'><Text3dSpawner "
        "prototype='test/Label' textToSet='Tern'/><StateText widgetSpawner='#'/></object>");
    Ref<engine::Object> label = root->ChildNamed("Labels/Label");
    ASSERT_TRUE(label);
    EXPECT_EQ(TextOf(label), "Tern");
    Ref<TavrinLib::UI::AlignToWorldObject> align = label->Find<TavrinLib::UI::AlignToWorldObject>();
    App.Frames(1);
    align->SetTarget(&boat->Place());
    Vec2 canvas = engine::UiTransform::Of(*root).Size();
    auto at = [&] { return label->Place().LocalPosition().XY(); };
    EXPECT_LT((at() - (canvas / 2 + Vec2(0, 30))).Length(), 0.5f);

    boat->Place().SetPosition({500, 0, 20});
    App.Frames(1);
    EXPECT_GT(at().x, canvas.x);
    align->IsAlwaysOnScreen = true;
    App.Frames(1);
    EXPECT_EQ(at().x, canvas.x);
    boat->Place().SetPosition({0, 0, -20});
    App.Frames(1);
    EXPECT_EQ(align->CanvasGroup->Alpha(), 0);

    root->ChildNamed("Spawner")->Find<TavrinLib::UI::StateText>()->ShowMessage("Hit", 1);
    EXPECT_EQ(TextOf(label), "Hit");
    App.Run(1.1f);
    EXPECT_EQ(TextOf(label), "");
}

TEST_F(GeometryTest, AStateIconShowsThePictureOfItsName) {
    GameInitState::Complete();
    engine::Templates::FromText("<object name='Icon' rect='centre 10x10'><Image/><AlignToWorldObject/></object>",
                                "test/Icon");
    Ref<engine::Object> root = Show(R"(<object name='Labels' tags='HudLabels'/>
        <object name='Spawner'><Image3dSpawner prototype='test/Icon'/><StateIcon spawner='#' images='icon_star icon_check'/></object>)");
    Ref<engine::Image> image = root->ChildNamed("Labels/Icon")->Find<engine::Image>();
    auto icon = root->Find<TavrinLib::UI::StateIcon>(engine::Down);
    icon->Hide();
    EXPECT_FALSE(image->Enabled());
    icon->Show("icon_check");
    EXPECT_TRUE(image->Enabled());
    EXPECT_EQ(image->Sprite()->Name(), "icon_check");
    EXPECT_THROW(icon->Show("icon_video"), Error);
}

TEST_F(GeometryTest, ScalersCoverTheParentOrFitIntoIt) {
    Ref<engine::Object> root = Show(R"(<object name='Frame' rect='centre 300x300'>
        <object name='Covers' rect='centre 100x50'><Image/><ImageScaler targetImage='#'/></object>
        <object name='Fits' rect='centre 100x50'><AnyObjectScaler target='#' onlyX='true'/></object></object>)");
    EXPECT_EQ(root->ChildNamed("Frame/Covers")->Place().LocalScale(), Vec3(6, 6, 1));
    EXPECT_EQ(root->ChildNamed("Frame/Fits")->Place().LocalScale(), Vec3(3, 1, 1));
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
    for (int i = 0; i < 2; i++) {
        card->SetActive(true);
        card->Find<CardOfBoat>()->OnDefSetted(boat("west_t1_1"));
        EXPECT_FALSE(engine::Tags::First("BuySubmarine_east_t1_2"));
        card->SetActive(false);
    }
    for (int i = 0; i < 2; i++) card->Find<CardOfBoat>()->OnDefSetted(boat("east_t1_2"));
    EXPECT_EQ(TagRegistry::GetObjectsByTag("BuySubmarine_east_t1_2").size(), 1u);
}
