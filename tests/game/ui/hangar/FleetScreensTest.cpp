#include "engine/templates/Templates.h"
#include "game/start/SteppedGame.h"
#include "game/ui/hangar/fleet/UiLockerCollectionPanel.h"
#include "game/ui/hangar/fleet/UiSelectBoatMenuController.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"
#include "game/ui/hangar/fleet/UiUltItem.h"
#include "game/ui/hangar/purchase/UiLockerType.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/game/ui/hangar/HangarWorld.h"

#include <gtest/gtest.h>

using namespace Keldrath;

namespace {

class FleetScreens : public testing::Test {
protected:
    void OpenTree() {
        World.App.Tap("UiBoatMenuController/Menu/Tree");
        World.App.Run(0.5f);
    }
    Ref<UiSubmarineItem> CardOf(const char* boat) const {
        for (const Ref<UiSubmarineItem>& card :
             World.Screens->Get<UiSubmarineTreeMenuController>()->All<UiSubmarineItem>(engine::Down))
            if (card->Def()->Id == boat) return card;
        throw Error(fmt::format("no card for {}", boat));
    }

    HangarWorld World;
    Ref<RuzivevedoModule> Fleet = World.Get<RuzivevedoModule>();
};

// Whichever way led to the purchase: it ends in the hub, with the new boat active.
TEST(Purchase, ClosesTheScreensOnTheWayToIt) {
    struct Way {
        const char *name, *boat;
        std::vector<const char*> taps;
    };
    const Way ways[] = {{"tree", "west_t1_1", {"UiBoatMenuController/Menu/Tree"}},
                        {"empty place of the fleet", "west_t1_2", {"UiBoatMenuController/Menu/Boats", "SlotRow#2"}}};
    for (const Way& way : ways) {
        SCOPED_TRACE(way.name);
        HangarWorld world;
        Ref<RuzivevedoModule> fleet = world.Get<RuzivevedoModule>();
        int32_t before = world.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame);
        for (const char* target : way.taps) {
            world.App.Tap(target);
            world.App.Run(0.5f);
        }
        world.App.Tap(way.boat);
        world.App.Run(0.5f);
        ASSERT_EQ(world.Top(), "UiBuySubmarineMenuController");
        world.App.Tap("UiBuySubmarineMenuController/Buy");
        world.App.Run(0.5f);

        EXPECT_EQ(world.Top(), "UiBoatMenuController");
        EXPECT_EQ(fleet->GetActiveSubmarine()->ItemId, way.boat);
        EXPECT_EQ(fleet->GetRuzivevedoCount(), 2);
        EXPECT_EQ(world.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame), before - 1500);
        EXPECT_FALSE(world.Screens->Get<UiSubmarineTreeMenuController>());
        EXPECT_FALSE(world.Screens->Get<UiSelectBoatMenuController>());
    }
}

TEST_F(FleetScreens, CardsTellWhatThePlayerMayDoWithABoat) {
    OpenTree();
    using enum RuzivevedOtoreState;
    EXPECT_EQ(CardOf("east_t1_1")->State(), AlreadyHas);
    EXPECT_EQ(CardOf("west_t1_1")->State(), Unlocked);
    EXPECT_EQ(CardOf("west_t2_1")->State(), Locked);
    EXPECT_EQ(CardOf("west_t2_prem")->State(), Premium);
}

TEST_F(FleetScreens, AFilterDimsTheOtherBoats) {
    OpenTree();
    auto shown = [&] {
        std::string names;
        for (const char* boat : {"west_t1_1", "west_t1_2", "east_t1_1", "east_t1_2"})
            if (CardOf(boat)->Find<engine::Button>()->Interactable()) names += fmt::format("{} ", boat);
        return names;
    };
    const std::pair<const char*, const char*> filters[] = {{"West", "west_t1_1 west_t1_2 "},
                                                           {"East", "east_t1_1 east_t1_2 "},
                                                           {"Light", "west_t1_1 east_t1_1 "},
                                                           {"Heavy", "west_t1_2 east_t1_2 "},
                                                           {"All", "west_t1_1 west_t1_2 east_t1_1 east_t1_2 "}};
    for (auto [filter, boats] : filters) {
        World.App.Tap(Format("Filters/{}", filter));
        World.App.Frames(2);
        EXPECT_EQ(shown(), boats) << filter;
    }
}

TEST_F(FleetScreens, TheBoatThatIsTappedInTheFleetGoesToBattle) {
    SharedLogicCommand::RuzivevedoModule::BuyAndEquipSubmarine("west_t1_1", 1);
    ASSERT_EQ(Fleet->ActiveSubmarineIndex(), 0);
    World.App.Tap("UiBoatMenuController/Menu/Boats");
    World.App.Run(0.5f);
    World.App.Tap("SlotRow#2");
    World.App.Frames(2);
    EXPECT_EQ(Fleet->GetActiveSubmarine()->ItemId, "west_t1_1");
    EXPECT_EQ(World.Top(), "UiSelectBoatMenuController");
}

TEST(FleetList, ABoatOnItsWayHomeCountsDownAndCannotBeChosen) {
    SteppedGame game;
    auto fleet = game.Get<RuzivevedoModule>();
    auto boat = Clone(fleet->GetActiveSubmarine());
    boat->TransferTime = SharedLogicCommand::BasesModule::GetCurrentTimestamp() + 30 * TimeSpan::TicksPerSecond;
    SharedLogicCommand::RuzivevedoModule::TransferSubmarineToHQ(boat);
    game.Play("tap Menu/Boats\nwait Travel/Time");
    String first = game.App().Print("Travel/Time");
    EXPECT_TRUE(first.Contains("Time left: 00:00:")) << first.Std();
    game.App().Run(2);
    EXPECT_NE(game.App().Print("Travel/Time"), first);
    EXPECT_THROW(game.Play("tap SlotRow#2"), Error); // it is locked
    game.Play("wait gone Travel 30\ntap SlotRow#2\nadvance 0.1");
    EXPECT_EQ(fleet->ActiveSubmarineIndex(), 1);
}

TEST_F(FleetScreens, TheHubAnnouncesANewDesignOnlyBesideAPremiumBoat) {
    auto isAnnounced = [&](const char* after) {
        auto boat = New<SubmarineItem>();
        boat->ItemId = after;
        World.Player->GetModule<LockerModule>()->UnlockByUpgrades(boat);
        World.Player->OnExecuteScheduled();
        World.App.Run(2);
        return World.App.Visible("screen UiUnlockedSubmarinePopup");
    };
    EXPECT_FALSE(isAnnounced("west_t1_1"));
    EXPECT_FALSE(World.Get<LockerModule>()->IsLocked("west_t2_1"));
    EXPECT_TRUE(World.Get<LockerModule>()->IsLocked("west_t3_1"));

    SharedLogicCommand::ChestModule::GiveByRewardId("boat_west_t2_prem");
    SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(Fleet->GetSubmarine(1)->SerialId);
    ASSERT_TRUE(isAnnounced("east_t1_1"));
    EXPECT_TRUE(World.App.Print("screen UiUnlockedSubmarinePopup").Contains("Lamprey"));
}

TEST_F(FleetScreens, AnAbilityIsExplainedWhenItsSignIsPressed) {
    engine::Templates::FromText("<object name='Signs'><Canvas order='5'/><CanvasScaler/><Raycaster/><use "
                                "template='hangar/fleet/UltItem'/></object>",
                                "Signs");
    Ref<UiUltItem> sign = World.App.Make("Signs")->Find<UiUltItem>(engine::Down);
    SubmarineDef plain{.Id = "no such boat"};
    sign->SetUltInfo(plain);
    World.App.Tap("UltItem");
    World.App.Frames(2);
    EXPECT_FALSE(World.Screens->AnyVisibleDialog());
    EXPECT_FALSE(World.App.Visible("UltItem/Icon"));

    sign->SetUltInfo(*World.Get<Definitions>()->SubmarineDefDict.At("east_t1_1"));
    World.App.Tap("UltItem");
    World.App.Run(0.5f);
    EXPECT_EQ(World.App.Print("MessageBoxScreen"),
              "Special ability: Far sight\nWeapon range rises to 130% for 12\u00A0s.\nOK\n");
}

TEST_F(FleetScreens, ACollectionFollowsThePurse) {
    Ref<UiLockerCollectionPanel> panel =
        World.App.Make("hangar/fleet/LockerCollection")->Find<UiLockerCollectionPanel>();
    auto shown = [&] {
        return Format("{} of {}, {}", panel->Owner().ChildNamed("Current")->Find<engine::Text>()->GetText(),
                      panel->Owner().ChildNamed("Target")->Find<engine::Text>()->GetText(),
                      panel->Owner().ChildNamed("Bar/Fill")->Find<engine::Image>()->Fill());
    };
    panel->SetDef(New<LockerDef>({.LockerType = LockerType::Collection, .LockValue = 1000}));
    EXPECT_EQ(shown(), "2000 of 1000, 1");
    SharedLogicCommand::RuzivevedoModule::BuyAndEquipSubmarine("west_t1_1", 1);
    EXPECT_EQ(shown(), "500 of 1000, 0.5");
    panel->SetDef(New<LockerDef>({.LockerType = LockerType::Submarine, .LockValue = 5}));
    EXPECT_FALSE(panel->Owner().IsActive());
}

TEST_F(FleetScreens, ALockedBoatSaysWhatOpensIt) {
    OpenTree();
    World.App.Play("tap west_t2_1\ntap UiBuySubmarineMenuController/Lock\nwait screen MessageBoxScreen");
    std::string needed = World.App.Print("Locked/Boat/Name").Trim().Std();
    EXPECT_NE(World.App.Print("MessageBoxScreen").View().find(needed), std::string::npos);
    World.App.Play("tap Buttons/A\nadvance 0.5");

    // No shipped boat is behind a collection.
    World.Screens->TopScreen()
        ->Find<UiLockerTypeCollection>(engine::Down, engine::AlsoInactive)
        ->SetDef(New<LockerDef>({.LockerType = LockerType::Collection, .LockDefId = "west_t2_1"}));
    auto shown = [&] { return World.App.Print("Collection/Storage/Amount"); };
    EXPECT_EQ(shown(), "2000 / 6000\n");
    SharedLogicCommand::ChestModule::GiveByRewardId("shop_soft_100000");
    EXPECT_EQ(shown(), "102000 / 6000\n");
}

} // namespace
