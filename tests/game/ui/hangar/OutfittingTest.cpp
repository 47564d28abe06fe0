// The workshop, the module screen and the paint screen, in the whole game.
#include "engine/drive/DriveTarget.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/player/PlayerEquipment.h"
#include "game/battle/vessels/BoatCustomizationBattleCtx.h"
#include "game/battle/vessels/ColorMap.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/start/SteppedGame.h"
#include "game/ui/hangar/equipment/ItemGrid.h"
#include "game/ui/hangar/paint/UiCustomizationController.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"
#include "game/ui/hangar/workshop/UiWorkshopMenuController.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

#include <gtest/gtest.h>

namespace {

class Outfitting : public testing::Test {
protected:
    static constexpr auto Hull = SubmarineBlueprintType::Hull;

    void Play(const String& steps) { game.Play(steps + "\nadvance 0.5"); }
    void Open(const char* screen) { Play(Format("tap UiBoatMenuController/Menu/{}", screen)); }
    void TapTwice(const char* target) { // faster than anything can answer
        game.Play(Format("wait {}", target));
        String whyNot;
        Ref<engine::Button> button =
            engine::DriveTarget::Read(String(target)).Find(whyNot)->Find<engine::Button>(engine::Up);
        button->Press();
        button->Press();
        game.Play("advance 0.5");
    }
    bool Says(const String& target, std::string_view words) {
        return game.App().Print(target).View().find(words) != std::string_view::npos;
    }

    Ref<SubmarineItem> Boat() { return game.Get<RuzivevedoModule>()->GetActiveSubmarine(); }
    int Silver() { return game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame); }
    int Gold() { return game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal); }
    int HullBlueprints() { return game.Get<BlueprintModule>()->GetSubmarineBlueprintsAmount(Hull, 1); }
    static void Give(const char* reward) { SharedLogicCommand::ChestModule::GiveByRewardId(reward); }
    static void GiveHullBlueprints(int count) {
        SharedLogicCommand::BlueprintModule::AddSubmarineBlueprints(Hull, 1, count, "Test", "");
    }
    void SpendAll(MoneyType currency) { // on buying back no blueprints
        SharedLogicCommand::SubmarineUpgradesModule::TryRefundBlueprints(
            currency, game.Get<MoneyModule>()->GetAmount(currency), Hull, 1, 0);
    }

    // Ends with the failure on show.
    void UpgradeUntilItFails() {
        for (;;) {
            int level = Boat()->HullLevel;
            Play("tap Action/Upgrade\nwait Chance/Content/Buttons/Ok");
            if (Boat()->HullLevel == level) return;
            Play("tap Chance/Content/Buttons/Ok");
            if (game.App().Visible("screen UiChoosePerkPanel")) Play("tap Panel/Perks/PerkItem#1");
            if (game.App().Visible("screen UiUnlockedSubmarinePopup")) Play("tap Frame/Panel/Close");
        }
    }

    static Ref<engine::Texture> PaintOn(const ShipBase& boat) {
        return boat.Find<BoatCustomizationBattleCtx>(engine::Down)
            ->BoatLOD0->SharedMaterial->Get<Ref<engine::Texture>>("_CamoTex");
    }
    Ref<engine::Texture> PaintInDock() {
        return PaintOn(*game.Get<SubmarineCustomizationBehaviour>()->GetActiveShipBase());
    }

    SteppedGame game;
};

TEST_F(Outfitting, WhatIsDoneInTheDockSurvivesARestartAndGoesToBattle) {
    Give("shop_hard_300");
    Give("shop_soft_5000");
    Give("shop_hard_300");

    Open("Workshop");
    int gold = Gold();
    Play("tap Action/Upgrade\nadvance 0.5");
    TapTwice("Panel/Buy");
    EXPECT_EQ(Gold(), gold - 10);
    Play("wait screen DiDuzeredaroDuzuvEvaredUdodiz\nadvance 1\nkey Escape");
    for (const char* line : {"Hull", "Engine", "MainWeapon", "SecondWeapon"}) {
        Play(Format("tap Lines/{}", line));
        TapTwice("Action/Upgrade");
        EXPECT_FALSE(game.App().Visible("Chance/Content/Buttons/Ok")) << "while the rings spin";
        Play("tap Chance/Content/Buttons/Ok");
    }
    EXPECT_FALSE(game.App().Visible("screen UiUnlockedSubmarinePopup")) << "before the perk is chosen";
    Play("tap Panel/Perks/PerkItem#2");
    EXPECT_TRUE(Says("screen UiUnlockedSubmarinePopup", "Lamprey"));
    Play("tap Frame/Panel/Close\nadvance 0.5\nkey Escape");

    SharedLogicCommand::ExperienceModule::SetLevel(2); // opens the first decal
    Play("tap Level/Button\ntap Left/Close\nadvance 2");
    Open("Paint");
    gold = Gold();
    int silver = Silver();
    Play("tap Content/color_2\ntap UiCustomizationController/Apply\nadvance 0.5\ntap Panel/Buy\nadvance 0.5");
    TapTwice("MessageBoxScreen/Panel/Buttons/A");
    Play("tap Tabs/Decals\ntap Content/decal_1\ntap UiCustomizationController/Apply\nadvance 0.5");
    TapTwice("MessageBoxScreen/Panel/Buttons/A");
    EXPECT_EQ(Gold(), gold - 25 - 10);
    EXPECT_EQ(Silver(), silver - 100);
    Play("key Escape");

    // Boxes fill the store of modules, and lead to the shop for keys.
    Play("tap UiBoatMenuController/Boxes\ntap piratebox_common/Open\ntap Buttons/A\ntap keys_100/Buy\nadvance 0.5");
    TapTwice("MessageBoxScreen/Panel/Buttons/A");
    Play("repeat\nkey Escape\nadvance 1\nuntil UiBoatMenuController/Boxes");
    for (const char* slot : {"Emblem", "Torpedo2", "Module1"}) {
        Open("Modules");
        Play(Format("tap Slots/{}", slot));
        while (game.App().Visible("Item/Nothing")) {
            Play(
                "key Escape\ntap UiBoatMenuController/Boxes\ntap piratebox_common/Open\ntap Left/Skip\ntap Left/Close\n"
                "advance 1\nkey Escape");
            Open("Modules");
            Play(Format("tap Slots/{}", slot));
        }
        for (const char* next : {"Remove", "Install", "Remove"}) {
            TapTwice("UiConsumableMenuController/Fit");
            Play(Format("wait text:\"{}\"", next));
        }
        Play("key Escape");
    }

    Play("advance 10");
    game.Restart();
    EXPECT_EQ(game.Get<RuzivevedoModule>()->SubmarineLevel(Boat()), 5);
    EXPECT_EQ(Boat()->Perks.Count(), 1);
    Play("battle team\nadvance 1");
    Ref<PlayerController> me = PlayerController::GlobalPlayer;
    float emblem = game.Get<ConsumableModule>()->GetCurrentEmblemID() == "emblem_hull_1" ? 1.05f : 1;
    EXPECT_NEAR(me->Ship()->Stats().Health, game.Get<RuzivevedoModule>()->GetStats(Boat()).Health * emblem, 1);
    auto fitted = game.Get<ConsumableModule>()->GetDefs(Boat());
    EXPECT_EQ(fitted.Count(), 3);
    for (const auto& module : fitted)
        EXPECT_TRUE(me->Find<PlayerEquipment>()->LoadModuleItemIds().Has(module->Id)) << module->Id.View();
    EXPECT_EQ(PaintOn(*me->Ship()), ColorMap::Get()->ColorsMap.At("color_2"));
    Ref<engine::Renderer> decal = me->Ship()->Find<BoatCustomizationBattleCtx>(engine::Down)->CustomizationLOD0;
    EXPECT_TRUE(decal->Owner().IsActive());
    EXPECT_EQ(decal->SharedMaterial->Get<Ref<engine::Texture>>("_TextureSample0"),
              DecalMap::Get()->DecalsMap.At("decal_1"));
}

TEST_F(Outfitting, AfterAFailureTheBlueprintsCanBeBoughtBackWithGoldFromTheShop) {
    Give("shop_soft_25000");
    GiveHullBlueprints(300);
    SpendAll(MoneyType::MoneyTypeReal);
    Open("Workshop");
    UpgradeUntilItFails();
    int left = HullBlueprints(), spent = 2 * (Boat()->HullLevel + 1);

    Play("tap text:\"Get gold\"\nwait screen UiPremiumShopMenu");
    Give("shop_hard_100");
    Play("key Escape");
    TapTwice("text:\"Buy back\"");
    EXPECT_EQ(HullBlueprints(), left + spent);
    EXPECT_EQ(Gold(), 100 - spent);

    // More blueprints raise the chance and the price, up to 99 %; another line forgets them.
    String chance = game.App().Print("Info/Odds/Value");
    Play("tap Info/More");
    EXPECT_NE(game.App().Print("Info/Odds/Value"), chance);
    EXPECT_EQ(game.App().Print("Prices/Blueprints"), Format("{}\n", spent + 1));
    while (game.Get<Gui>()->Get<Keldrath::UiWorkshopMenuController>()->IncreaseUpgradeChance()) {
    }
    EXPECT_EQ(game.App().Print("Info/Odds/Value"), "99%\n");
    Play("tap Lines/Engine\ntap Lines/Hull");
    EXPECT_EQ(game.App().Print("Info/Odds/Value"), chance);
}

TEST_F(Outfitting, AMedalForTheBoatsLevelComesAfterItsPerkAndLeadsToTheProfile) {
    Give("shop_soft_100000");
    for (auto line : {Hull, SubmarineBlueprintType::Engine})
        SharedLogicCommand::BlueprintModule::AddSubmarineBlueprints(line, 1, 5000, "Test", "");
    while (Boat()->HullLevel < 8) SharedLogicCommand::SubmarineUpgradesModule::TryUpgrade(Hull, 0, 30);
    while (Boat()->EngineLevel < 3)
        SharedLogicCommand::SubmarineUpgradesModule::TryUpgrade(SubmarineBlueprintType::Engine, 0, 30);
    Open("Workshop");
    Play("tap Lines/Engine");
    while (game.Get<Gui>()->Get<Keldrath::UiWorkshopMenuController>()->IncreaseUpgradeChance()) {
    }
    Play("tap Action/Upgrade\ntap Chance/Content/Buttons/Ok\nwait screen UiChoosePerkPanel");
    EXPECT_FALSE(game.App().Visible("screen UiUnlockedPopup"));
    Play("tap Panel/Perks/PerkItem#1");
    EXPECT_TRUE(Says("screen UiUnlockedPopup", "Minnow has reached level 13"));
    Play("tap Panel/Profile\nwait screen UIPlayerProfileScreen\nkey Escape\nwait Action/Upgrade");
    EXPECT_FALSE(game.Get<Gui>()->AnyVisibleDialog());
}

TEST_F(Outfitting, ANewDesignThatWasBoughtMeanwhileIsNotOfferedAgain) {
    Open("Workshop");
    Play("key Escape");
    Give("shop_soft_25000");
    Give("boat_west_t2_prem");
    ASSERT_FALSE(game.Get<LockerModule>()->IsLocked("west_t3_2")); // it comes with that one
    SharedLogicCommand::RuzivevedoModule::BuyAndEquipSubmarine("west_t3_2", 0);
    Open("Workshop");
    EXPECT_FALSE(game.Get<Gui>()->AnyVisibleDialog());
}

TEST_F(Outfitting, TheFirstFailureIsExplainedOnceAndThePanelCanStartABattle) {
    Give("shop_soft_25000");
    GiveHullBlueprints(300);
    SharedLogicCommand::TutorialModule::ResetTutorialByIdSL("upgrades_chance_tutorial");
    Open("Workshop");
    UpgradeUntilItFails();
    Play("tap Chance/Content/Buttons/Cancel\nwait text:\"Each failed try raises the odds of the next.\"\n"
         "tap Chance/ButtonsPanel/Next\ntap More/ButtonsPanel/Next\nwait gone Coach");
    UpgradeUntilItFails();
    Play("tap Chance/Content/Buttons/Cancel\nadvance 2");
    EXPECT_FALSE(game.App().Visible("Coach"));

    for (int level = Boat()->HullLevel;
         Play("tap Action/Upgrade\nwait Chance/Content/Buttons/Ok"), Boat()->HullLevel == level;)
        Play("tap Chance/Content/Buttons/Cancel\nadvance 1");
    Play("tap Chance/Content/Buttons/Battle\nwait Matchmaking2/Cancel");
    EXPECT_TRUE(Says("Matchmaking2", "Stay with your team")); // point capture is locked at this level
    Play("tap Matchmaking2/Cancel\nwait screen UiMainScreenController");
    EXPECT_FALSE(game.App().Visible("Chance/Content"));
}

TEST_F(Outfitting, ALineAtItsLastLevelHasNothingToPress) {
    Give("shop_soft_100000");
    GiveHullBlueprints(5000);
    while (Boat()->HullLevel < 8) SharedLogicCommand::SubmarineUpgradesModule::TryUpgrade(Hull, 0, 30);
    Open("Workshop");
    EXPECT_EQ(game.App().Print("Info/Odds/Value"), "Fully upgraded\n");
    EXPECT_FALSE(game.App().Visible("Action/Upgrade"));
    Play("tap Lines/Engine\nwait Action/Upgrade");
}

TEST_F(Outfitting, WhatIsMissingIsNamedAndLeadsToTheShop) {
    SharedLogicCommand::CustomizationModule::AddDecal("decal_1");
    SharedLogicCommand::CustomizationModule::AddColor("color_1", 5);
    SpendAll(MoneyType::MoneyTypeReal);
    struct Case {
        const char *screen, *steps, *says, *way;
        bool hasSilver;
    };
    const char* toBuyGold = "tap Panel/Buy\nadvance 0.5\ntap MessageBoxScreen/Panel/Buttons/A";
    for (const Case& one : std::initializer_list<Case>{
             {"Workshop", "tap Action/Upgrade", "Not enough blueprints", toBuyGold, true},
             {"Paint", "tap Content/color_2\ntap Apply", "Not enough paint", toBuyGold, true},
             {"Paint", "tap Tabs/Decals\ntap Content/decal_1\ntap Apply", "gold",
              "tap MessageBoxScreen/Panel/Buttons/A", true},
             {"Workshop", "tap Action/Upgrade", "Not enough silver", "tap Buttons/Agree", false},
             {"Paint", "tap Content/color_1\ntap Apply", "Not enough silver", "tap Buttons/Agree", false}}) {
        SCOPED_TRACE(one.steps);
        if (!one.hasSilver) SpendAll(MoneyType::MoneyTypeIngame);
        int silver = Silver();
        Open(one.screen);
        Play(one.steps);
        EXPECT_TRUE(Says(game.Get<Gui>()->TopDialog()->Owner().Name(), one.says));
        Play(one.way);
        Play("wait screen UiPremiumShopMenu\nkey Escape\nadvance 0.5\nkey Escape");
        EXPECT_EQ(Silver(), silver);
        EXPECT_EQ(Gold(), 0);
    }
    EXPECT_EQ(Boat()->HullLevel, 0);
    EXPECT_EQ(game.Get<CustomizationModule>()->GetEquipedDecal(), "default");
    EXPECT_EQ(PaintInDock(), ColorMap::Get()->DefaultCamoTexture) << "what was tried on is gone";
}

TEST_F(Outfitting, TheButtonOfAModuleSaysWhatItWouldDo) {
    for (const char* id : {"repair_2", "sealant_1", "repair_1", "torp_fire_1"})
        SharedLogicCommand::ConsumableModule::AddModule(id, 9);
    Open("Modules");
    EXPECT_TRUE(Says("UiConsumableMenuController/Item", "Choose an emblem"));
    EXPECT_FALSE(game.App().Visible("Fit"));
    Play("tap Slots/Module3");
    int third = game.Get<RuzivevedoModule>()->GetSubmarineDef(Boat()->ItemId)->AddConsSlot3AtLevel;
    EXPECT_TRUE(Says("screen MessageBoxScreen", fmt::format("level {}.", third)));
    Play("tap Buttons/A\nadvance 0.5\nkey Escape");

    Give("shop_soft_100000");
    GiveHullBlueprints(5000);
    while (Boat()->HullLevel < 8) SharedLogicCommand::SubmarineUpgradesModule::TryUpgrade(Hull, 0, 30);
    Open("Modules");
    for (auto [steps, label] : std::initializer_list<std::pair<const char*, const char*>>{
             {"tap Slots/Module1\ntap Fit", "Remove"}, // the latest of the lowest tier: repair_1
             {"tap Slots/Module2", "In use"},
             {"tap Content/repair_2", "Same kind fitted"},
             {"tap Content/sealant_1", "Install"},
             {"tap Slots/Module1\ntap Content/repair_2", "Install"},
             {"tap Fit", "Remove"}}) {
        Play(steps);
        EXPECT_EQ(game.App().Print("Fit"), Format("{}\n", label)) << steps;
    }
    EXPECT_EQ(Boat()->ModulesContexts[3]->ModuleId, "repair_2");
    Play("tap Fit");
    EXPECT_FALSE(Boat()->ModulesContexts[3]);
    for (const char* id : {"repair_1", "repair_2"}) EXPECT_EQ(game.Get<ConsumableModule>()->GetConsumableAmount(id), 9);
}

TEST_F(Outfitting, AModuleOfTheOtherSideIsListedOnlyOnRequestAndNotFitted) {
    SharedLogicCommand::ConsumableModule::AddModule("repair_1", 9);
    game.Get<ConsumableModule>()->GetDef("repair_1")->Faction = SubmarineFaction::West;
    Open("Modules");
    Play("tap Slots/Module1");
    EXPECT_FALSE(game.App().Visible("Content/repair_1"));
    Play("tap Store/All\ntap Content/repair_1\ntap Fit");
    EXPECT_EQ(game.App().Print("Fit"), Format("{}\n", game.Get<ILocalization>()->Get("ModuleFractionUncompatible")));
    EXPECT_FALSE(Boat()->ModulesContexts[3]);
}

TEST_F(Outfitting, AModuleThatIsUsedUpLeavesItsSlotWhenRemoved) {
    SharedLogicCommand::ConsumableModule::AddModule("repair_1", 1);
    SharedLogicCommand::ConsumableModule::EquipModule(Boat()->SerialId, "repair_1", 3);
    SharedLogicCommand::ConsumableModule::ConsumeModule(Boat()->SerialId, "repair_1");
    Open("Modules");
    Play("tap Slots/Module1\ntap Fit\nwait Item/Nothing");
}

TEST_F(Outfitting, TheLessonOnModulesTakesNothingOff) {
    SharedLogicCommand::ConsumableModule::AddModule("torp_fire_1", 9);
    Open("Modules");
    Play("tap tag:TutorTorpedoSlot\ntap Fit");
    Play("tap Title/Help\ntap Slots/ButtonsPanel/Next\ntap Store/ButtonsPanel/Next");
    Play("tap UiConsumableMenuController/Fit\ntap UiConsumableMenuController/Fit"); // the first ends the lesson
    EXPECT_EQ(game.App().Print("Fit"), "Remove\n");
}

TEST_F(Outfitting, EachBoatKeepsItsOwnPaintWhenTheArrowsChangeThem) {
    SharedLogicCommand::CustomizationModule::EquipColor("color_3", 0, 0);
    SharedLogicCommand::RuzivevedoModule::BuyAndEquipSubmarine("east_t1_2", 1);
    SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(game.Get<RuzivevedoModule>()->GetSubmarine(0)->SerialId);
    Open("Paint");
    EXPECT_FALSE(game.App().Visible("Free/Left"));
    Play("tap Content/color_1\ntap Free/Right");
    EXPECT_EQ(PaintInDock(), ColorMap::Get()->DefaultCamoTexture);
    Play("tap Content/color_2\ntap Free/Left");
    EXPECT_EQ(PaintInDock(), ColorMap::Get()->ColorsMap.At("color_3"));
    Play("tap Free/Right");
    EXPECT_EQ(PaintInDock(), ColorMap::Get()->DefaultCamoTexture);

    SharedLogicCommand::CustomizationModule::EquipColor("color_of_a_later_version", 0, 0);
    Play("tap Free/Left\ntap Free/Right");
    EXPECT_EQ(PaintInDock(), ColorMap::Get()->DefaultCamoTexture);
    EXPECT_TRUE(Says("Facts", "Choose a paint"));
}

TEST_F(Outfitting, AnEventsPaintIsNotForSale) {
    Give("shop_hard_300");
    Ref<ColorMap> paints = ColorMap::Get();
    paints->ColorsMap.Add("ny_color_1", paints->DefaultCamoTexture);
    Open("Paint");
    game.Get<Gui>()->Get<Keldrath::UiCustomizationController>()->SelectCategory("");
    Play("advance 0.1\ntap Content/ny_color_1\ntap Apply");
    EXPECT_TRUE(Says("screen MessageBoxScreen", "Not enough paint"));
    paints->ColorsMap.Remove("ny_color_1");
}

TEST_F(Outfitting, PaintIsTakenOffByItsOwnCellAndADecalOfTheOtherSideIsRefused) {
    Give("shop_hard_100");
    SharedLogicCommand::CustomizationModule::AddDecal("decal_6");
    SharedLogicCommand::CustomizationModule::EquipColor("color_3", 0, 0);
    Open("Paint");
    EXPECT_EQ(game.App().Print("Apply"), "Remove\n");
    Play("tap Content/color_1");
    EXPECT_EQ(PaintInDock(), ColorMap::Get()->ColorsMap.At("color_1"));
    Play("tap Tabs/Decals\ntap Content/decal_6\ntap Apply");
    EXPECT_FALSE(game.Get<Gui>()->AnyVisibleDialog());
    EXPECT_EQ(PaintInDock(), ColorMap::Get()->ColorsMap.At("color_3"));
    Play("tap Tabs/Paints\ntap Content/default\ntap Apply\ntap Buttons/A");
    EXPECT_EQ(game.Get<CustomizationModule>()->GetEquipedColor(), "default");
    EXPECT_TRUE(Says("Facts", "Choose a paint"));
    EXPECT_FALSE(game.App().Visible("Content/default"));
}

TEST_F(Outfitting, ABoatThatIsWonDoesNotBecomeTheActiveOneOnceTheFleetWasOpen) {
    Open("Boats");
    Play("key Escape");
    Give("boat_west_t2_prem");
    Play("advance 1");
    EXPECT_EQ(game.Get<RuzivevedoModule>()->GetAllRuzivevedo(false).Count(), 2);
    EXPECT_EQ(Boat()->ItemId, "east_t1_1");
}

TEST(ItemGrid, EndsWithWholeRows) {
    for (auto [items, empty] : {std::pair(0u, 28u), {28, 4}, {30, 2}})
        EXPECT_EQ(Keldrath::ItemGrid::EmptyCellsAfter(items), empty);
}

} // namespace
