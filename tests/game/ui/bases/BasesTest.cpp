// The bases, played in the whole game: no boat is lost or doubled, and every way out leaves the hangar as it was.
#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "game/net/friends/model/PartyFriends.h"
#include "game/start/Peer.h"
#include "game/start/SteppedGame.h"
#include "game/ui/bases/host/BasesUiCtx.h"
#include "game/ui/bases/host/BasesUtils.h"
#include "game/ui/bases/host/OlderBasesViews.h"
#include "game/ui/bases/missions/MissionShipSlotCtx.h"
#include "game/ui/bases/missions/UiBasesMissionsScreen.h"
#include "game/ui/hangar/fleet/UiUnlockedSubmarinePopup.h"
#include "game/ui/hangar/hub/UiBoatMenuController.h"
#include "game/ui/hangar/stage/HangarCameraComponent.h"
#include "game/ui/hangar/stage/HangarStateViewSwitcher.h"
#include "game/ui/rewards/CardRow.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/layouts/BasesExtensions.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/TutorialModule.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>
#include <set>

namespace basesTest {

using namespace Keldrath;
namespace Issue = SharedLogicCommand;
using Boats = std::multiset<std::string>;

// A veteran has the bases 1 and 2, and four boats; Conger is the active one.
struct Admiral : SteppedGame {
    explicit Admiral(int32_t seed = 1, PresetPlayer as = PresetPlayer::veteran)
        : SteppedGame({.seed = seed, .as = as}) {}
    Ref<BasesModule> Bases() { return Get<BasesModule>(); }
    Ref<RuzivevedoModule> Fleet() { return Get<RuzivevedoModule>(); }
    // Ask again after each change instead of keeping an earlier result. The tests call this anew
    // for every check.
    BaseInfo Base() { return Bases()->GetBaseInfoById("BaseName1"); }
    int Money(MoneyType type = MoneyType::MoneyTypeIngame) { return Get<MoneyModule>()->GetAmount(type); }
    std::string Read(const char* target) { return App().Print(target).Trim().Std(); }

    // "where/what" for every boat.
    Boats Census() {
        // A multiset, since two boats of one type may lie at the same place: they give two equal
        // entries such as "HQ/east_t1_1". The serials tell them apart, and one serial met twice
        // means a doubled boat.
        Boats boats;
        std::set<int32_t> serials;
        // A null list counts as an empty one and an empty slot is passed over, so neither adds an
        // entry.
        auto count = [&](const String& place, const List<Ref<SubmarineItem>>& there) {
            for (const Ref<SubmarineItem>& boat : there ? there : List<Ref<SubmarineItem>>()) {
                if (!boat) continue;
                boats.insert(fmt::format("{}/{}", place, boat->ItemId));
                EXPECT_TRUE(serials.insert(boat->SerialId).second) << boat->ItemId.Std() << " is there twice";
            }
        };
        count("HQ", Fleet()->RawState()->Slots);
        count("storage", Fleet()->RawState()->Storage);
        // The headquarters are left out here because their boats were already counted from the
        // fleet's slots and storage.
        for (const BaseInfo& base : Bases()->GetAvailableBasesList())
            if (base.Id != "HQ") count(BasesUtils::ShortId(base.Id), base.AvailableBoatsList);
        return boats;
    }
    // The message box must come up in any case, otherwise the tap has no target. Where a box is
    // only possible, use PassArrivals.
    void Answer() { Play("tap Buttons/A\nwait gone screen MessageBoxScreen"); }
    // Sends whichever boat is active, so a second call sends a different one. The boat belongs to
    // the target in the census at once, though it is still travelling. Tests that need it in its
    // berth skip time afterwards.
    void SendActiveBoat(const String& target = "BaseName1") {
        Play("tap Menu/Boats\ntap UiSelectBoatMenuController/Transfer");
        PassArrivals();
        Play("tap Bases/" + target);
        Answer();
        Play("wait screen UiBoatMenuController");
    }
    void OpenChart() {
        Play("tap Right/Bases");
        PassArrivals();
    }
    // Time runs first so that a notice of arrival can come up. Such a box would lie over the chart
    // and take the next tap, and if none appears nothing is answered.
    void PassArrivals() {
        App().Run(1.5f);
        if (App().Visible("screen MessageBoxScreen")) Answer();
    }
    // The button must be one that leads to the reward screen. The cards are counted as children of
    // its row, before that screen is closed.
    int Take(const String& button) { // how many rewards are shown then
        Play("tap " + button + "\nwait Moment/Button");
        return engine::Scenes::Find<CardRow>()->Place().ChildCount();
    }
    void Skip(int hours) { // pop-ups of a new day stay out of it
        Play(Format("skip {}", hours));
        // The claim time is a count of whole days, so the division drops the hours: 36 hours'
        // worth of ticks would give 1.
        Issue::RuzivevedoDailyRewardsModule::SetClaimTime(
            static_cast<int32_t>(DateTime::UtcNow().Ticks() / TimeSpan::TicksPerDay));
    }
    // What must hold once the bases are left by any road: no boat is still put aside, the given
    // boat is active again, and the view, the camera and the current base are back to the
    // hangar's. The caller must note the serial before a boat of a base is chosen, because the
    // chosen one becomes the active boat.
    void ExpectTheHangar(int32_t activeBoat) {
        App().Run(0.2f);
        auto ctx = Get<Gui>()->Get<BasesUiCtx>();
        // A context that does not exist counts as closed, for instance after a restart.
        EXPECT_FALSE(ctx && ctx->IsOpen());
        EXPECT_FALSE(Fleet()->IsSavedSubmarineExist());
        EXPECT_EQ(Fleet()->GetActiveSubmarine()->SerialId, activeBoat);
        EXPECT_EQ(HangarStateViewSwitcher::CurrentState, HangarState::MainHangar);
        EXPECT_EQ(engine::Camera::Main(), HangarCameraComponent::Instance()->Camera);
        EXPECT_EQ(Bases()->CurrentBaseId, "");
    }
};

// One long story in which each part builds on the one before, so the order of the steps cannot be
// changed. The expected fleet is kept by hand in boats, and stage compares it with the real one
// after a restart.
TEST(BasesLayer, ABoatsWholeRoadOutlastsARestartAtEveryStage) {
    Admiral game;
    Boats boats = game.Census();
    // Takes entries in the form of the census, "where/what"; a null leaves that side alone.
    // Erasing by value removes all equal entries, so the boat named as gone should stand only once
    // at its place.
    auto stage = [&](const char* gone = nullptr, const char* come = nullptr) {
        if (gone) boats.erase(gone);
        if (come) boats.insert(come);
        game.Restart();
        // In a lambda a failed ASSERT leaves just the lambda, and the test itself goes on with the
        // next stage.
        ASSERT_EQ(game.Census(), boats);
    };

    // The veteran already has bases, so they are reset to reach the offer of a free first one. The
    // silver is read after that and must be the same once the base stands.
    Issue::BasesModule::ResetState();
    int silver = game.Money();
    game.Play("tap Right/Bases\ntap tag:TutorBuild\ntap Sites/BaseName1\nwait text:\"The first base is free: two "
              "berths, and missions that bring silver and materials.\"\n"
              "tap Panel/Ok\nwait tag:MissionButton");
    EXPECT_EQ(game.Money(), silver);
    stage();

    game.SendActiveBoat();
    stage("HQ/east_t4_1", "1/east_t4_1");
    // The boat is counted at the base but still on its way: its berth stays inactive until half an
    // hour has been skipped.
    game.Play("tap Right/Bases\nwait Awaited/Skip\ntap Bases/BaseName1");
    auto place = engine::Scenes::FindNamed("Berths")->ChildNamed("Point1");
    EXPECT_FALSE(place->IsActive());
    game.Play("skip 0.5\nadvance 0.2");
    EXPECT_TRUE(place->IsActive() && place->Place().ChildCount() == 1);
    stage();

    // The stronger mission is replaced after a video; the other one is sailed with power to spare.
    game.OpenChart();
    // A copy, because the replacement below changes the base's missions while the old ids, powers
    // and durations are still needed.
    List<MissionInfo> offered = game.Base().ActiveMissionInfos.Copy();
    // The index of the weaker mission, 0 or 1, while the rows on the screen count from 1. With
    // powers 90 and 60 easy is 1: the stronger one is row 2 - 1 = 1 and index 1 - 1 = 0, the
    // weaker one is row 1 + 1 = 2.
    int easy = offered[1].Power < offered[0].Power;
    game.Play(Format("tap Bases/BaseName1\ntap Corner/Battle\ntap MissionRow/Reroll#{}", 2 - easy));
    game.Play("tap Buttons/A\nadvance 3");
    EXPECT_NE(game.Base().ActiveMissionInfos[1 - easy].Id, offered[1 - easy].Id);
    // Started with no boat in the team, the mission must be refused. The box is answered, and the
    // same card then starts it once Slot1 is filled.
    game.Play(Format("tap MissionRow/Start#{}\ntap Cards/Start\nwait text:\"Not enough power\"", easy + 1));
    game.Answer();
    game.Play("tap Team/Slot1\ntap tag:BoatButton\ntap Cards/Start\nwait text:\"Boats at sea\"");
    game.Answer();
    game.Play("wait text:\"At sea\"");
    stage();

    EXPECT_FALSE(game.App().Visible("Right/Bases/New"));
    // One hour more than the mission lasts, so that it is surely over when the mark is awaited.
    game.Skip(offered[easy].Duration + 1);
    game.Play("wait Right/Bases/New");
    game.OpenChart();
    silver = game.Money();
    game.Play("tap Ready/Icon\nwait Prizes/Bonus");
    Ref<ChestsRewardDef> bonus = game.Bases()->LatestBonus(); // granted before the box is answered
    // The sum below adds the bonus to the silver, which is right only for a bonus paid in that
    // currency. Another kind must stop the test here.
    ASSERT_EQ(bonus->ItemType, "soft_currency");
    EXPECT_EQ(game.Money() - silver, std::stoi(game.Read("Prizes/Silver")) + bonus->Amount);
    EXPECT_EQ(game.Take("Panel/B"), 3);
    stage();

    game.OpenChart();
    game.Play("tap Bases/BaseName1\ntap Card/Upgrade\ntap Panel/Ok\nadvance 0.2");
    EXPECT_EQ(game.Read("Card/Level/Value"), "2");
    stage();

    game.SendActiveBoat();
    // Read after the boat was sent, so the difference below is the price of the skipped journey
    // alone.
    int gold = game.Money(MoneyType::MoneyTypeReal);
    game.Play(
        "tap Right/Bases\ntap Awaited/Skip\ntap Buttons/A\nwait text:\"Boats have arrived\"\nwait gone Awaited/Skip");
    EXPECT_EQ(gold - game.Money(MoneyType::MoneyTypeReal), 29);
    stage("HQ/east_t1_1", "1/east_t1_1");

    const String list = "tap Right/Bases\ntap Bases/BaseName1\ntap Card/Boats\n";
    game.Play(list + "tap BoatRow/Boat#2"); // the game ends with that boat in the hangar's place
    // The restart comes while a boat of the base is chosen, and the census must still find every
    // boat at its old place.
    stage();
    game.Play(list + "tap BoatRow/Boat#2\ntap List/Sell");
    game.Answer();
    stage("1/east_t1_1");

    // The free berth leads to the shop, and what is bought there goes to the base and not to the
    // headquarters. It has to travel like a boat that was sent.
    game.Play(list + "tap BoatRow/Free#1\ntap west_t1_1\ntap UiBuySubmarineMenuController/Buy\nwait BoatRow/Travel");
    stage(nullptr, "1/west_t1_1");

    game.Play(list + "tap BoatRow/Boat#1\ntap List/Transfer\ntap Bases/HQ");
    game.Answer();
    game.Play("wait BoatRow/Free#1");
    stage("1/east_t4_1", "HQ/east_t4_1");
}

// Whether a mission is won is left to chance, so new ones are sailed until both outcomes have been
// seen. After twelve tries the loop gives up, and the last check then fails.
TEST(BasesLayer, ARowPaysAMissionOnceAndTheBonusOnlyWhenItWasWon) {
    Admiral game;
    game.OpenChart();
    game.App().Tap("Bases/BaseName1");
    std::set<bool> seen;
    for (int tries = 0; seen.size() < 2 && tries < 12; tries++) {
        Issue::BasesModule::RefreshMissionPool("BaseName1");
        Issue::BasesModule::AddMissionToAvailableFromPool("BaseName1", 2);
        // Started by command with nothing but the mission's id, which spares the way through the
        // team screen.
        Issue::BasesModule::StartMission(
            MissionInProgressInfoExtension::UpdateMissionInfo({}, {.missionId = game.Base().ActiveMissionInfos[0].Id}),
            game.Base());
        game.Play("tap Corner/Battle\nwait MissionRow/Timer");
        game.Skip(9);
        // Read before the claim, so that the materials really added can be compared with the
        // number that the prize panel shows.
        int materials = game.Bases()->GetMaterialsAmount();
        game.Play("tap MissionRow/Claim\nadvance 0.5");
        bool won = game.App().Visible("Prizes/Bonus");
        seen.insert(won);
        EXPECT_EQ(game.Bases()->GetMaterialsAmount() - materials, std::stoi(game.Read("Prizes/Materials")));
        // A won mission has a bonus, is taken with the other button and shows three rewards.
        // Without the bonus there are two.
        EXPECT_EQ(game.Take(won ? "Panel/B" : "Panel/A"), won ? 3 : 2);
        // The row must have no claim button left after the reward, which is the "once" in the
        // test's name.
        game.Play("tap Moment/Button\nadvance 0.5\nwait gone MissionRow/Claim 0\nkey Escape");
    }
    EXPECT_EQ(seen.size(), 2u);
}

TEST(BasesLayer, ThreeReplacementsADay) {
    Admiral game;
    game.OpenChart();
    game.Play("tap Bases/BaseName1\ntap Corner/Battle");
    // The box tells how many are left before the one being asked for, so three rounds read "3 of
    // 3", "2 of 3" and "1 of 3".
    for (int left : {3, 2, 1}) {
        game.Play("tap MissionRow/Start#1\ntap Cards/Reroll\nwait Buttons/A");
        EXPECT_TRUE(game.App().Print("screen MessageBoxScreen").Contains(fmt::format("{} of 3", left)));
        game.Play("tap Buttons/A\nwait MissionRow/Start#1");
    }
    // The three before were asked for on the mission's cards, this one in the list. Both ways draw
    // on the same daily number, so the fourth is refused.
    game.Play("tap MissionRow/Reroll#1\nwait text:\"No more replacements today.\"");
    game.Answer();
    game.Skip(22);
    game.Play("tap MissionRow/Reroll#1\nwait Buttons/A");
    EXPECT_TRUE(game.App().Print("screen MessageBoxScreen").Contains("3 of 3"));
}

TEST(BasesLayer, NoBoatLeavesWithoutAPlaceToGoOrOneToStayBehind) {
    Admiral game;
    // Two boats fill the two berths that a base has at its first level, and the third one sent
    // below finds no place.
    for (int sent = 0; sent < 2; sent++) game.SendActiveBoat();
    Boats boats = game.Census();
    game.Play("tap Menu/Boats\ntap UiSelectBoatMenuController/Transfer\ntap Bases/BaseName1\ntap Buttons/A\n"
              "wait text:\"No free berth\"\nadvance 1");
    game.Answer();
    EXPECT_EQ(game.Census(), boats);

    // All boats but the active one are sold, by asking for the first other boat until there is
    // none. The picker stays open meanwhile, so the next script can tap a base directly.
    Issue::RuzivevedoModule::SaleSubmarine(
        game.Fleet()->GetFirstNotEmptySub(game.Fleet()->GetActiveSubmarine()->SerialId)->SerialId);
    while (auto other = game.Fleet()->GetFirstNotEmptySub(game.Fleet()->GetActiveSubmarine()->SerialId))
        Issue::RuzivevedoModule::SaleSubmarine(other->SerialId);
    boats = game.Census();
    game.Play("tap Bases/BaseName2\ntap Buttons/A\nwait text:\"One boat must stay in the dock.\"");
    EXPECT_EQ(game.Census(), boats);
}

TEST(BasesLayer, AnArrivalDoesNotTakeTheChosenBoatFromUnderAnotherScreen) {
    Admiral game;
    game.SendActiveBoat();
    game.Skip(1);
    game.SendActiveBoat();
    game.OpenChart();
    // The second boat arrives while the first is chosen and the settings lie on top. The arrival
    // must wait: the active boat is still the chosen one, and it is given back only when the
    // settings are closed.
    game.Play("tap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Boat#1\ntap UiMainScreenController/Settings\nskip "
              "1\nadvance 2");
    EXPECT_EQ(game.Fleet()->GetActiveSubmarine()->ItemId, "east_t4_1");
    game.Play("key Escape\nwait gone BoatRow/Travel 1");
    EXPECT_FALSE(game.Fleet()->IsSavedSubmarineExist());
}

TEST(BasesLayer, TheWorkshopWorksOnTheChosenBoatAndWhatItOpensIsBoughtForTheBase) {
    Admiral game;
    game.SendActiveBoat();
    game.Skip(1);
    game.OpenChart();
    // Noted before a boat of the base is chosen, since from then on the active boat is the chosen
    // one.
    int32_t own = game.Fleet()->GetActiveSubmarine()->SerialId;
    Boats boats = game.Census();
    game.Play("tap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Boat\ntap List/Upgrade\nwait screen "
              "UiWorkshopMenuController");
    // The index of the active boat now means the base's boat. The check of HullLevel at the end
    // shows that the upgrade stayed with it after the hangar got its own boat back.
    Issue::SubmarineUpgradesModule::TryUpgrade(SubmarineBlueprintType::Hull, game.Fleet()->ActiveSubmarineIndex(), 0);
    game.App().Run(5);
    // Shown by hand, so the test need not upgrade until a new boat is unlocked. Its shop button
    // must still lead to a purchase for the base.
    game.Get<Gui>()->Show<UiUnlockedSubmarinePopup>(GuiScreenType::Dialog)->SetData("west_t1_1", {}, false);
    game.Play("tap Panel/Shop\ntap west_t1_1\ntap UiBuySubmarineMenuController/Buy\nwait BoatRow/Travel");
    game.Bases()->HardBasesFlowBreakAct();
    game.ExpectTheHangar(own);
    EXPECT_EQ(game.Base().AvailableBoatsList[0]->HullLevel, 1);
    boats.insert("1/west_t1_1");
    EXPECT_EQ(game.Census(), boats);
}

TEST(BasesLayer, WhatCannotBePaidIsRefusedAndThePlayerStaysWhereHeWas) {
    Admiral game(1, PresetPlayer::trained);
    game.Play("tap Right/Bases\ntap tag:TutorBuild\ntap Sites/BaseName1\ntap Panel/Ok\nwait tag:MissionButton");
    // Each offer has the way to its panel, the tap that asks, and the element that must still be
    // there after the refusal.
    const struct {
        const char *opens, *asks, *stays;
    } offers[] = {{"tap tag:TutorBuild", "tap Sites/BaseName2", "Sites/BaseName2"},
                  {"tap Bases/BaseName1", "tap Card/Upgrade", "Card/Upgrade"}};
    // The round without silver comes first, because the gift cannot be taken back. It ends in the
    // shop, and the round with silver fails for want of materials.
    for (bool hasSilver : {false, true}) {
        if (hasSilver) Issue::ChestModule::GiveByRewardId("shop_soft_100000");
        int silver = game.Money();
        for (auto [opens, asks, stays] : offers) {
            SCOPED_TRACE(asks);
            // The question is asked twice: it is dismissed with Escape the first time and accepted
            // the second, so a dismissed one must not block the next.
            game.Play(Format("{}\n{}\nkey Escape\nadvance 0.5\n{}\ntap Panel/Ok", opens, asks, asks));
            game.Play(hasSilver ? "wait text:\"Not enough materials\"\nadvance 0.5"
                                : "tap Buttons/B\nwait screen UiPremiumShopMenu\nadvance 1");
            game.Play(Format("key Escape\nadvance 1\nwait {} 0\nkey Escape", stays));
        }
        // The two available bases are the headquarters and the one built above. Neither refusal
        // may cost silver, raise the level or add a base.
        EXPECT_EQ(std::tuple(game.Money(), game.Base().Level, game.Bases()->GetAvailableBasesList().Count()),
                  std::tuple(silver, 1, 2));
    }
    game.Play("tap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Free#1\ntap west_t1_1\n"
              "tap UiBuySubmarineMenuController/Buy\nwait BoatRow/Travel\nkey Escape\nadvance 0.2\nkey Escape");
    game.Play("tap Awaited/Skip\ntap Buttons/A\nadvance 1"); // he has no gold either
    EXPECT_TRUE(game.App().Print("screen MessageBoxScreen").Contains("Not enough"));
    // The time left must still be above zero: the refused payment has not brought the boat in.
    EXPECT_GT(game.Base().AvailableBoatsList[0]->TransferTime, 0);
}

TEST(BasesLayer, GoldHurriesOnlyTheBoatThatItWasAskedFor) {
    Admiral game;
    game.SendActiveBoat();
    game.Play("skip 0.25");
    game.SendActiveBoat();
    int gold = game.Money(MoneyType::MoneyTypeReal);
    // The question is about the first boat, but it stays open while time passes. By then the first
    // has been under way for 0.25 + 0.4 = 0.65 hours and the second for 0.4, so a late yes must
    // neither cost gold nor hurry the second.
    game.Play("tap Right/Bases\ntap Awaited/Skip\nskip 0.4"); // the first one has come, the second is near
    game.Answer();
    EXPECT_EQ(game.Money(MoneyType::MoneyTypeReal), gold);
    EXPECT_TRUE(game.App().Visible("Awaited/Skip"));
}

TEST(BasesLayer, TheLargestBaseBerthsSixBoatsAndSendsThemAllOnOneMission) {
    Admiral game;
    // Raised by command from level 2 to 5, with the price names built from the level, as in
    // "Base2UpgradeSoftLvl2". The missing upgrade button then shows that this is the highest
    // level.
    for (int level = 2; level <= 5; level++)
        Issue::BasesModule::UpgradeBase("BaseName1", Format("Base2UpgradeSoftLvl{}", level),
                                        Format("Base2UpgradeMaterialLvl{}", level));
    game.Play("tap Right/Bases\ntap Bases/BaseName1\nwait gone Card/Upgrade 0\ntap Card/Boats");
    for (int boat = 0; boat < 6; boat++)
        game.Play("tap BoatRow/Free#1\ntap east_t1_1\ntap UiBuySubmarineMenuController/Buy\nadvance 2");
    // Counts the active berths in the scene and not the boats in the data. The scene gets half a
    // second to follow a change first.
    auto berthed = [&] {
        game.App().Run(0.5f);
        int count = 0;
        for (int place = 1; place <= 6; place++)
            count += engine::Scenes::FindNamed("Berths")->ChildNamed(Format("Point{}", place))->IsActive();
        return count;
    };
    game.Play("wait gone BoatRow/Free 0\nwait gone BoatRow/Locked 0\nkey Escape\nskip 1");
    EXPECT_EQ(berthed(), 6);

    List<MissionInfo> offered = game.Base().ActiveMissionInfos;
    // Picks the row of the weaker mission: powers 90 and 60 make the comparison 1 and the row 2.
    game.Play(Format("tap Corner/Battle\ntap MissionRow/Start#{}", 1 + (offered[1].Power < offered[0].Power)));
    for (int slot = 1; slot <= 6; slot++) game.Play(Format("tap Team/Slot{}\ntap tag:BoatButton", slot));
    game.Play("tap Cards/Start\nwait text:\"Boats at sea\"");
    game.Answer();
    game.Play("wait text:\"At sea\"\nkey Escape");
    EXPECT_EQ(berthed(), 0);
    game.Skip(9);
    // The boats are back in their berths when the mission's time is over, though its reward has
    // not been claimed.
    EXPECT_EQ(berthed(), 6);
}

TEST(BasesLayer, TheTutorialWaitsForTheChartAndCanBeRepeatedWhileASiteIsChosen) {
    Admiral game;
    // The bases tutorial is the fifth chapter, and the restart makes the game begin with it
    // pending.
    Issue::TutorialModule::SetChapter(5);
    game.Restart();
    game.SendActiveBoat(); // the chart serves as a picker here
    game.Skip(1);
    game.Play("wait gone Coach 0\ntap Right/Bases\nadvance 2\nwait gone Coach 0"); // the arrival is told first
    game.Answer();
    const String lesson = "tap Headquarters/ButtonsPanel/Next\ntap Build/ButtonsPanel/Next\nwait gone Coach\n";
    game.Play(lesson);
    EXPECT_EQ(game.Get<TutorialModule>()->CurrentChapter(), 6);
    // The lesson is called up again from the help button while the sites are shown. Afterwards a
    // site must still take a tap, so the choice has survived the lesson.
    game.Play("tap Bottom/Dock\ntap Right/Bases\ntap tag:TutorBuild\ntap Title/Help\n" + lesson +
              "tap Sites/BaseName3");
}

TEST(BasesLayer, ThePagesOfMissionsEndInAnEmptyOne) {
    Admiral game;
    game.OpenChart();
    game.Play("tap Bases/BaseName1\ntap Corner/Battle\nwait MissionRow/Start#1");
    auto pages = game.Get<Gui>()->Get<BasesUiCtx>()->BasesMissionsScreen;
    pages->SelectNext();
    EXPECT_EQ(game.Read("Missions/Panel/Name"), "Whale Rock");
    game.Bases()->RefreshMissionList(); // back to the base that was entered
    game.Play("wait text:\"Quiet Harbour\" 1");
    // One step back from the first base leads to a page without missions, which must say so and
    // keep no row of the page before.
    pages->SelectPrev();
    game.Play("wait Panel/Empty 0\nwait gone MissionRow 1");
    UiBaseMissionItem::ShowScreenRewardClaimed({game.Bases()->GetDefaultReward()});
    game.Play("wait screen UiChestRewardQueueScreen");
}

TEST(BasesLayer, WhatIsFittedThroughTheSlotsOfTheChosenBoatStaysOnThatBoat) {
    Admiral game;
    game.SendActiveBoat();
    game.Skip(1);
    game.OpenChart();
    int32_t own = game.Fleet()->GetActiveSubmarine()->SerialId;
    // The slot tapped is number 2, the same index that is read in both boats below.
    game.Play("tap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Boat\ntap Modules/Torpedo2\n"
              "tap UiConsumableMenuController/Fit\nkey Escape\nwait BoatRow/Boat");
    game.Bases()->HardBasesFlowBreakAct();
    game.ExpectTheHangar(own);
    EXPECT_TRUE(game.Base().AvailableBoatsList[0]->ModulesContexts[2]);
    // The hangar's boat was active before and is again now, so a module fitted to the wrong boat
    // would show up here.
    EXPECT_FALSE(game.Fleet()->GetActiveSubmarine()->ModulesContexts[2]);
}

TEST(BasesLayer, ASlotAdmitsWhatItsRequirementSays) {
    Admiral game;
    // The slot is made alone from its template, so no mission or base has to be set up around it.
    auto slot = game.App().Make("bases/BriefingSlot")->Find<MissionShipSlotCtx>();
    struct {
        const char *weight, *side, *tier, *boat;
        bool fits;
    } cases[] = {{nullptr, nullptr, nullptr, "west_t1_2", true},  {"Light", nullptr, nullptr, "east_t1_1", true},
                 {"Light", nullptr, nullptr, "west_t1_2", false}, {nullptr, "Red", nullptr, "east_t1_1", true},
                 {nullptr, "Red", nullptr, "west_t1_1", false},   {nullptr, "Blue", nullptr, "west_t1_1", true},
                 {nullptr, nullptr, "III", "east_t3_1", true},    {nullptr, nullptr, "III", "east_t2_1", false}};
    for (auto [weight, side, tier, boat, fits] : cases) {
        // All three are set in every round, null included, so no requirement of the case before
        // stays in force. A null one admits any boat.
        slot->WeightLocker = weight;
        slot->FractionLocker = side;
        slot->TierLocker = tier;
        // Only the id is filled in, so the slot has to judge by that: "east" goes with Red, "west"
        // with Blue and "t3" with "III".
        SubmarineItem item;
        item.ItemId = boat;
        EXPECT_EQ(slot->Admits(item), fits) << boat;
    }
}

TEST(BasesLayer, ItsTitlesNameTheBaseFromTheFirstOpeningOn) {
    Admiral game;
    game.OpenChart();
    game.Play("tap Bases/BaseName1\nwait Title/Label\ntap Card/Boats\nadvance 0.5");
    EXPECT_EQ(game.Read("Title/Label"), "Quiet Harbour");
    // The title must survive a change of language while it is shown. Only its presence is checked,
    // so the test does not depend on a translation.
    game.Get<ILocalization>()->SetCurrentLocale("de_DE");
    game.App().Run(0.1f);
    EXPECT_TRUE(game.App().Visible("Title/Label"));
}

TEST(BasesLayer, SteppingThroughTheBasesGoesRound) {
    Admiral game;
    game.OpenChart();
    auto ctx = game.Get<Gui>()->Get<BasesUiCtx>();
    // The order is HQ, BaseName1, BaseName2. With none chosen the step starts from HQ and gives
    // BaseName1; two steps back give HQ and then, round the end, BaseName2; one step on returns to
    // HQ.
    ctx->NextCurrentBase(); // none is chosen, which counts as the first
    EXPECT_EQ(ctx->CurrentBaseInfo().Id, "BaseName1");
    for (const char* id : {"HQ", "BaseName2"}) {
        ctx->PrevCurrentBase();
        EXPECT_EQ(ctx->CurrentBaseInfo().Id, id);
    }
    ctx->NextCurrentBase();
    EXPECT_EQ(ctx->CurrentBaseInfo().Id, "HQ");
}

TEST(BasesLayer, TheChartIsDraggedToItsEdgeAndNoFurther) {
    Admiral game;
    game.OpenChart();
    auto east = [] { return engine::Camera::Main()->Place().Position().x; };
    const float home = east();
    // A drag to the left moves the camera east. This short one only proves that the chart moves at
    // all, otherwise a camera that stood at the edge would pass the next check.
    game.Play("drag at 1300,800 by -200,0\nadvance 1");
    EXPECT_GT(east(), home + 1);
    // Twelve long drags ask for far more than the chart has, and the camera must stop exactly at
    // the edge and not near it.
    for (int i = 0; i < 12; i++) game.Play("drag at 1300,800 by -900,0\nadvance 0.5");
    EXPECT_FLOAT_EQ(east(), 24);
}

TEST(BasesTemplates, MayCarryThePanelsOfTheEarlierLayout) {
    engine::Headless app;
    Ref<engine::Object> made = engine::Templates::FromText(R"(<object name="Older">
        <Button/><Text/>
        <BasesMainScreenUiCtx MapBtn="#"/><ShipBaseUiCtx TESTBtn1="#"/><UpgradePanelCtx SoftPrice="#"/>
        <MissionScreenUiCtx MissionListElementPrefab="#"/><MissionListElementUiCtx AcceptBtn="#"/>
      </object>)")
                                   ->Copy();
    // Every "#" points back to the object that carries it, so the screen's prefab is the list
    // element beside it and that one's button is the object's only button.
    EXPECT_EQ(made->Find<MissionScreenUiCtx>()->MissionListElementPrefab->AcceptBtn, made->Find<engine::Button>());
}

TEST(BasesRecords, AnUpdateKeepsWhatIsLeftOutAndTakesAZero) {
    // The power given as 0 must replace 90, while the duration that was not given stays 4. An
    // update therefore has to tell a zero from a field left out.
    MissionInfo mission =
        MissionInfoExtension::UpdateMissionInfo({.Id = "3", .Duration = 4, .Power = 90}, {.power = 0, .slots = 2});
    EXPECT_EQ(std::tuple(mission.Id, mission.Duration, mission.Power, mission.MaxBoatsSlots), std::tuple("3", 4, 0, 2));
    BaseInfo base{.Id = "HQ", .Level = 2, .MissionMarkIds = {"3"}};
    BaseInfo changed = BaseInfoExtension::UpdateBaseInfo(base, {.level = 3});
    EXPECT_TRUE(changed.Level == 3 && changed.MissionMarkIds.IsSame(base.MissionMarkIds));
}

// ---- ways out

const char* const Places[] = {
    "tap Menu/Boats\ntap UiSelectBoatMenuController/Transfer",
    "tap Menu/Boats\ntap UiSelectBoatMenuController/Transfer\ntap Bases/BaseName2",
    "tap Right/Bases\ntap tag:TutorBuild\ntap Sites/BaseName3",
    "tap Right/Bases\ntap Bases/BaseName1/Mission1\ntap Team/Slot1",
    "tap Right/Bases\ntap Bases/BaseName1\ntap Card/Upgrade",
    "tap Right/Bases\ntap Bases/BaseName1\ntap Corner/Battle\ntap MissionRow/Start#1",
    "tap Right/Bases\ntap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Boat\ntap List/Sell",
    "tap Right/Bases\ntap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Boat\ntap List/Transfer",
    "tap Right/Bases\ntap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Boat\ntap UiMainScreenController/Settings",
    "tap Right/Bases\ntap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Free",
};

// Steps back one screen at a time until the hub shows with no dialog over it. The pause before
// each look lets the last change of screens finish. The back button is used only if no dialog is
// open, since a dialog is closed with Escape.
void BackToTheHub(Admiral& game, bool byButton = false) {
    for (int press = 0; press < 9; press++) {
        game.App().Run(0.6f);
        bool isAsked = game.Get<Gui>()->AnyVisibleDialog();
        if (!isAsked && game.App().Visible("screen UiBoatMenuController")) return;
        game.Play(byButton && !isAsked ? "tap UiMainScreenController/Back" : "key Escape");
    }
    // FAIL returns from the function, so the function has to be void. The caller goes on after it.
    FAIL() << "there is no way back";
}

// The name becomes part of the test's name, so it must be unique and hold only letters and digits.
// The ways capture nothing, which lets a lambda serve as a plain function pointer.
struct WayOut {
    const char* name;
    void (*take)(Admiral&);
};
const WayOut WaysOut[] = {
    {"Escape", [](Admiral& game) { BackToTheHub(game); }},
    {"BackButton", [](Admiral& game) { BackToTheHub(game, true); }},
    {"Break", [](Admiral& game) { game.Bases()->HardBasesFlowBreakAct(); }},
    {"APopUpShowsTheHub", [](Admiral& game) { game.Get<Gui>()->Show<UiBoatMenuController>(); }},
    {"TheSceneGoes",
     [](Admiral& game) {
         // The screens are closed before the scene is loaded anew, and the script then waits until
         // the hub is back.
         game.Get<Gui>()->CloseScreens();
         engine::Scenes::LoadNow("hangar");
         game.Play("wait screen UiBoatMenuController");
     }},
    {"TheGameEnds", [](Admiral& game) { game.Restart(); }},
};

class BasesWaysOut : public testing::TestWithParam<WayOut> {};

// Runs once for each way out, and each run tries all the places in the same game. Every round has
// to end in the hub, because the scripts of the places start there.
TEST_P(BasesWaysOut, LeaveTheHangarAsItWas) {
    Admiral game;
    game.SendActiveBoat();
    // The boat must have arrived, since several places need one in the berths of the first base.
    game.Skip(1);
    game.OpenChart();
    game.App().Tap("Bottom/Dock");
    Boats boats = game.Census();
    int32_t active = game.Fleet()->GetActiveSubmarine()->SerialId;
    for (const char* place : Places) {
        SCOPED_TRACE(place);
        game.Play(place);
        game.App().Run(0.5f);
        GetParam().take(game);
        game.ExpectTheHangar(active);
        if (game.App().Visible("Buttons/A")) game.Answer(); // a question that was left open does nothing any more
        BackToTheHub(game);
        // ASSERT and not EXPECT: with a boat lost or doubled, the remaining places would be tried
        // on a spoiled fleet.
        ASSERT_EQ(game.Census(), boats);
        EXPECT_TRUE(game.App().Visible("Corner/Battle"));
    }
}
INSTANTIATE_TEST_SUITE_P(, BasesWaysOut, testing::ValuesIn(WaysOut), [](const auto& way) { return way.param.name; });

TEST(BasesLayer, ABattleThatStartsMeanwhileIsFoughtWithTheHangarsBoat) {
    Admiral game;
    game.SendActiveBoat();
    game.Skip(1);
    game.OpenChart();
    int32_t own = game.Fleet()->GetActiveSubmarine()->SerialId;
    // The battle begins while the base's boat is the active one. The hangar's own boat has to be
    // put back before it is fought.
    game.Play("tap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Boat\nbattle team");
    EXPECT_EQ(game.Fleet()->GetActiveSubmarine()->SerialId, own);
    EXPECT_FALSE(game.Fleet()->IsSavedSubmarineExist());
}

TEST(BasesLayer, AFriendsPartyIsJoinedWithTheHangarsBoat) {
    Admiral game;
    game.SendActiveBoat();
    game.Skip(1);
    int32_t own = game.Fleet()->GetActiveSubmarine()->SerialId;
    Boats boats = game.Census();
    Peer host(game);
    host.Befriend();
    host.client->Lobby()->CreateRoom({}, R"({"Mode":1,"PhotonRoomId":"ours"})", nullptr);
    game.OpenChart();
    game.Play("tap Bases/BaseName1\ntap Card/Boats\ntap BoatRow/Boat");
    // The invitation comes while a boat of the base is chosen, and accepting it must end the visit
    // to the bases first.
    host.Room()->CanInvite().First()->Invite(nullptr);
    game.Answer();
    game.Play("wait Party/Members");
    game.ExpectTheHangar(own);
    // The errors are announced before the call that raises them.
    ExpectError("Not Loaded Level!"); // this host has neither levels nor a room
    ExpectError("Cant join room");
    host.Room()->StartBattle(nullptr);
    game.Play("wait screen Matchmaking2");
    // Checked a second time because the start of the battle is another change of screens, after
    // which the hangar's boat must still be the active one.
    game.ExpectTheHangar(own);
    EXPECT_EQ(game.Census(), boats);
}

// The stranger is led back in whenever he leaves, and the top bar offers him only the way back.
TEST(BasesLayer, AStrangerBreaksNothing) {
    const char* seeds = std::getenv("KELDRATH_WANDER_SEEDS");
    // One round with seed 1 unless the environment variable asks for more. A value that is not a
    // number reads as 0, and then no round is played.
    for (int seed = 1; seed <= (seeds ? std::atoi(seeds) : 1); seed++) {
        Admiral game(seed);
        for (const char* base : {"BaseName1", "BaseName2"}) game.SendActiveBoat(base);
        game.Skip(1);
        Ref<engine::Object> bar = &game.Get<Gui>()->TopOverlay()->Owner();
        for (const char* way : {"Money", "Mail", "Chat", "Settings"}) bar->ChildNamed(way)->SetActive(false);
        // Acts only when the hub is the top screen; under any other screen the cast gives null and
        // nothing is pressed.
        auto leadBack = [] {
            auto hub = Service<Gui>()->TopScreen().As<UiBoatMenuController>();
            if (hub) hub->Owner().ChildNamed("Right")->ChildNamed("Bases")->Find<engine::Button>()->Press();
        };
        engine::Running guide = game.Get<Gui>()->CallLater(0, leadBack, 0.001f);
        game.Play("advance 0.2\nwander 150");
        // The guide must stop before the checks, or it would open the bases again as soon as the
        // hub shows.
        guide.Stop();
        game.Bases()->HardBasesFlowBreakAct();
        // The stranger may have changed the active boat himself, so the one active now is taken as
        // right and the other checks carry the weight.
        game.ExpectTheHangar(game.Fleet()->GetActiveSubmarine()->SerialId);
        // Compared across the restart and not with the start, because the stranger may buy, sell
        // or send boats on his way. What the game shows and what it has saved must agree.
        Boats boats = game.Census();
        game.Restart();
        EXPECT_EQ(game.Census(), boats);
    }
}

} // namespace basesTest
