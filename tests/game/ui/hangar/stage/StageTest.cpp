#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Camera.h"
#include "game/battle/vessels/CustomizationLoader.h"
#include "game/battle/vessels/ZYV_ShipConstructor.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/scenery/water/ReflectionBufferGenerator.h"
#include "game/services/BundleManager.h"
#include "game/start/MenuInitializer.h"
#include "game/ui/hangar/stage/CameraHangarControl.h"
#include "game/ui/hangar/stage/ContainersOpening.h"
#include "game/ui/hangar/stage/HangarStateViewSwitcher.h"
#include "game/ui/hangar/stage/Services.h"
#include "game/ui/hangar/stage/SubmarineCameraSwitcher.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/ExpectError.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

using State = HangarStateView::State;

class StageTest : public testing::Test {
protected:
    StageTest() {
        hangarstage::RegisterServices(ContainerHolder::Get());
        GameInitState::Complete();
        HangarStateViewSwitcher::CurrentState = State::None;
        engine::Scenes::OnLoaded.Subscribe([](const String&, engine::LoadMode) {
            auto menu = engine::Scenes::Find<MenuInitializer>();
            if (!menu) return;
            menu->SetEnabled(false); // the dock without its screens
            HangarStateViewSwitcher::SetState(State::MainHangar);
        });
        engine::Scenes::LoadNow("hangar");
        World.App.Run(1.5f);
        Show = ContainerHolder::Get().Resolve<SubmarineCustomizationBehaviour>();
        Dock = SubmarineCameraSwitcher::Instance;
    }

    Vec3 Slot() const { return {0, -10, 0}; }
    Ref<ShipBase> Boat() const { return Show->GetActiveShipBase(); }
    Ref<BoatCustomizationBattleCtx> Looks() const { return Boat()->Find<BoatCustomizationBattleCtx>(); }
    String Worn(const char* property = "_CamoTex") const {
        Ref<engine::Texture> texture = Looks()->BoatLOD0->SharedMaterial->Get<Ref<engine::Texture>>(property);
        return texture ? texture->Name() : String("none");
    }
    bool HasDecal() const { return Looks()->CustomizationLOD0->Owner().IsActive(); }

    GameWorld World;
    Ref<SubmarineCustomizationBehaviour> Show;
    Ref<SubmarineCameraSwitcher> Dock;
};

TEST_F(StageTest, TheActiveBoatLiesInItsSlotAndAnotherOneTakesItsPlace) {
    Ref<RuzivevedoModule> fleet = ContainerHolder::Get().Resolve<RuzivevedoModule>();
    ASSERT_TRUE(Boat());
    EXPECT_EQ(Boat()->ShipID, fleet->GetActiveSubmarine()->ItemId);
    EXPECT_LT((Boat()->Place().Position() - Slot()).Length(), 0.01f);

    int arrived = 0;
    int told = SubmarineCameraSwitcher::OnSubmarineMovingDone.Subscribe([&] { arrived++; });
    Show->LoadSubmarine("west_t2_1");
    Ref<ShipBase> first = Boat();
    World.App.Run(0.4f);
    Show->LoadSubmarine("east_t3_2"); // while the other one is still on its way
    EXPECT_FALSE(first->Owner().IsActive());
    EXPECT_GT((Boat()->Place().Position() - Slot()).Length(), 20);
    World.App.Run(1.2f);
    EXPECT_EQ(arrived, 1);
    EXPECT_LT((Boat()->Place().Position() - Slot()).Length(), 0.01f);

    Show->LoadSubmarine("west_t2_1");
    EXPECT_EQ(Boat(), first) << "a boat that was on show before is used again";
    SubmarineCameraSwitcher::OnSubmarineMovingDone.Unsubscribe(told);

    int32_t serial = SharedLogicCommand::RuzivevedoModule::BuySubmarine("west_t1_2");
    if (fleet->GetRuzivevedOlot(fleet->GetSubmarineBySerialId(serial)) < 0) return;
    SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(serial);
    World.App.Frames(2);
    EXPECT_EQ(Boat()->ShipID, "west_t1_2");
}

TEST_F(StageTest, TheBoatGoesWithABattleAndComesBackWithTheHangar) {
    Show->LoadSubmarine("east_t3_2"); // only looked at
    engine::Scenes::LoadNow("demo");  // no hangar, no menu: it counts as a battle
    World.App.Frames(2);
    EXPECT_FALSE(Boat());
    engine::Scenes::LoadNow("hangar");
    World.App.Run(1.5f);
    ASSERT_TRUE(Boat());
    EXPECT_EQ(Boat()->ShipID, ContainerHolder::Get().Resolve<RuzivevedoModule>()->GetActiveSubmarine()->ItemId);
    EXPECT_LT((Boat()->Place().Position() - Slot()).Length(), 0.01f);
}

TEST_F(StageTest, EachBoatHasACameraAndAnUnknownOneTheUsualOne) {
    Dock->ChangeCameraTo("west_t1_1");
    float near = Dock->CurrentPreset()->CameraDistance;
    Dock->ChangeCameraTo("east_t6_2");
    EXPECT_GT(Dock->CurrentPreset()->CameraDistance, near);

    Dock->ChangeCameraTo("boat of a later version");
    Ref<SubmarineCameraPreset> usual = Dock->CurrentPreset();
    EXPECT_EQ(usual->CameraDistance, 20);
    EXPECT_EQ(usual->EllipseAxis, Vec2(1, 1));
    Dock->ChangeCameraTo("west_t1_1");
    Dock->ChangeCameraTo("boat of a later version");
    EXPECT_EQ(Dock->CurrentPreset(), usual);
}

TEST_F(StageTest, UnknownBoatsAndPaintsGetAPlainLook) {
    ExpectError("boat of a later version");
    ExpectError("gone.png");
    Show->LoadSubmarine("boat of a later version");
    ASSERT_TRUE(Boat());
    EXPECT_EQ(Boat()->ShipID, "boat of a later version");
    EXPECT_TRUE(Looks()->BoatLOD0->SharedMaterial);

    Ref<CustomizationLoader> loader = Boat()->Find<CustomizationLoader>();
    loader->Load("color_7", "decal_2", false);
    EXPECT_EQ(Worn(), "color_7");
    EXPECT_TRUE(HasDecal());
    loader->Load("gone", "gone", false);
    EXPECT_EQ(Worn(), "paint_none");
    EXPECT_FALSE(HasDecal());

    Boat()->SetShipEmblem("emblem_hull_1");
    EXPECT_TRUE(Boat()->EmblemMesh->Owner().IsActive());
    Boat()->SetShipEmblem("gone");
    EXPECT_FALSE(Boat()->EmblemMesh->Owner().IsActive());

    loader->Load("color_7", "decal_2", true);
    loader->Load(nullptr, nullptr, true); // parked at a base and never painted
    EXPECT_EQ(Worn(), "paint_none");
    EXPECT_FALSE(HasDecal());
}

TEST_F(StageTest, TheShopShowsBoatsAsTheyLeaveTheYard) {
    Ref<CustomizationModule> paints = ContainerHolder::Get().Resolve<CustomizationModule>();
    SharedLogicCommand::CustomizationModule::AddColor("color_5", 5);
    SharedLogicCommand::CustomizationModule::EquipColor("color_5", 1, 0);
    Show->LoadSubmarine(ContainerHolder::Get().Resolve<RuzivevedoModule>()->GetActiveSubmarine());
    EXPECT_EQ(Worn(), "color_5");
    EXPECT_EQ(Looks()->BoatLOD0->SharedMaterial->TextureScale("_CamoTex"), Vec2(6, 2));
    paints->SetInBoatShop(true);
    EXPECT_EQ(Worn(), "paint_none");
    paints->SetInBoatShop(false);
    EXPECT_EQ(Worn(), "color_5");
}

// Finer textures are looked for now and after 1, 2, 3 and 4 seconds.
TEST_F(StageTest, FinerTexturesAreTakenWhenTheyArriveInTime) {
    BundleLoaderBase::ArePacksComing = true;
    for (auto [arriveAfter, taken] : {std::pair(2.5f, true), {4.5f, false}}) {
        BundleLoaderBase::AssetsCache = {};
        Boat()->Find<CustomizationLoader>()->Load(nullptr, nullptr, false);
        auto nameOf = [&](const char* property) {
            return Worn(property) == "none" ? String("_hd") : Worn(property) + "_hd";
        };
        std::vector<String> names = {nameOf("_MainTex"), nameOf("_DataMap"), nameOf("_BumpMap")};
        World.App.Run(arriveAfter);
        for (const String& name : names)
            BundleLoaderBase::AssetsCache.Set(name, New<engine::Texture>(engine::Pixels{1, 1, {0, 0, 0, 0}}, "fine"));
        World.App.Run(3);
        EXPECT_EQ(Worn("_MainTex") == "fine", taken) << arriveAfter;
    }
    BundleLoaderBase::AssetsCache = {};
    BundleLoaderBase::ArePacksComing = false;
}

TEST_F(StageTest, EachStateShowsItsOwnView) {
    struct Case {
        State state;
        const char* shown;
        float density;
    };
    engine::Scenes::FindNamed("Base/BaseDock", engine::AlsoInactive)->SetActive(true); // as the bases do
    for (Case c : {Case{State::Containers, "ChestCorner", 0.0008f}, Case{State::BasesMap, "SeaChart", 0.0008f},
                   Case{State::BaseHangar, "Base", 0.0005f}, Case{State::MainHangar, "Main", 0.0008f}}) {
        HangarStateViewSwitcher::SetState(c.state);
        for (const char* view : {"Main", "ChestCorner", "SeaChart", "Base"})
            EXPECT_EQ(engine::Scenes::FindNamed(view, engine::AlsoInactive)->IsActive(), view == std::string(c.shown))
                << c.shown << view;
        EXPECT_EQ(engine::Fog::Density, c.density);
        EXPECT_TRUE(engine::Camera::Main());
        engine::Fog::Density = 7;
        HangarStateViewSwitcher::SetState(c.state); // as it is already
        EXPECT_EQ(engine::Fog::Density, 7);
    }
}

TEST_F(StageTest, AFingerTurnsTheBoatWhichThenStands) {
    Ref<CameraHangarControl> orbit = engine::Scenes::Find<CameraHangarControl>();
    World.App.Run(1);
    float before = orbit->Turns();
    World.App.Drag("at 1400,500", "by -480,0", 0.5f); // a quarter of the width
    float released = orbit->Turns();
    EXPECT_NEAR(released - before, 0.125f, 0.03f);
    World.App.Run(1);
    EXPECT_EQ(orbit->Turns(), released);
    EXPECT_TRUE(ReflectionBufferGenerator::CacheReflection);
    Vec3 camera = engine::Camera::Main()->Place().Position();
    EXPECT_GT((camera - Slot()).Length(), 30) << "all around it keeps its distance";
}

TEST_F(StageTest, ChestsShowWhatTheyAreAndTheDockComesBack) {
    Ref<Keldrath::ContainersOpening> chests = Keldrath::ContainersOpening::Instance();
    Ref<engine::Object> chest = engine::Scenes::FindNamed("ChestCorner", engine::AlsoInactive)->ChildNamed("Middle");
    for (auto [box, material] : {std::pair("pirate_box_epic_1", "chest_epic"),
                                 {"league_gold_advanced", "chest_advanced"},
                                 {"league_gold_common", "chest"},
                                 {"unheard of", "chest"},
                                 {"", "chest"}}) {
        chests->SetChestMaterialByType(box);
        EXPECT_EQ(chest->Find<engine::MeshRenderer>()->SharedMaterial->Name(), material) << box;
    }
    float fog = engine::Fog::End;
    chests->SetState(true);
    EXPECT_EQ(HangarStateViewSwitcher::CurrentState, State::Containers);
    EXPECT_NE(engine::Fog::End, fog);
    chests->SetState(false);
    EXPECT_EQ(HangarStateViewSwitcher::CurrentState, State::MainHangar);
    EXPECT_EQ(engine::Fog::End, fog);
}
