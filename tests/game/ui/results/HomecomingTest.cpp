// From a battle's last shot to its reward in the player's hands, through the real servers.
#include "base/Clock.h"
#include "engine/core/Scenes.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/modes/missions/EscortObject.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/Gui.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/social/leagues/LeaguesClient.h"
#include "game/ui/modes/MapScreen.h"
#include "game/ui/results/MenuLoadedTracker.h"
#include "game/ui/results/UiTeamStats.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/CampaignGameModeModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/ExpectError.h"
#include "tests/FullDisk.h"
#include "tests/game/battle/modes/Referee.h"

#include <gmock/gmock.h>

namespace homecoming {

struct Won : Referee {
    explicit Won(const char* what) : Referee(what) {
        PlayUntil([&] { return IsOver(); }, &Referee::SinkEnemies);
        Game.Play("wait screen UiBattleResultMenu 60\nadvance 3");
    }
    int Number(const String& target) { return std::stoi(Game.App().Print(target).Std()); }
    int Silver() { return Game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame); }
    int Experience() { return Game.Get<ExperienceModule>()->Exp(); }
};

// The day's own rewards come first.
static void ReturnTheNextDay(SteppedGame& game) {
    Clock::Skip(TimeSpan(30, 0, 0));
    game.Restart();
    game.Play("advance 3\nrepeat\nkey Escape\nadvance 2\nuntil screen UiBattleResultMenu\nadvance 3");
}

TEST(Homecoming, TheRewardOnScreenIsTheOneThatIsPaidEvenAfterARestart) {
    Won battle("team");
    SteppedGame& game = battle.Game;
    int silver = battle.Number("Plain/Lines/Money/Value"), experience = battle.Number("Plain/Lines/Experience/Value"),
        trophies = battle.Number("Plain/Lines/Trophies/Value");
    EXPECT_EQ(game.App().Print("UiBattleResultMenu/Title"), "Victory\n");
    EXPECT_EQ(battle.Number("Premium/Lines/Money/Value"), 2 * silver);

    game.Play("tap Plain/Details");
    EXPECT_EQ(battle.Number("Total/Count#1"), experience);
    game.Play("tap Breakdown/Panel/Close\ntap Reward/Statistics\nwait text:\"Enemy team\"\ntap Statistics/More\nwait "
              "FullRow#8");

    SharedLogicCommand::ChestModule::GiveByRewardId("premium_1d"); // runs out before the player looks again
    game.Play("advance 3");
    ReturnTheNextDay(game);
    EXPECT_FALSE(game.App().Visible("Plain/Take")) << "the premium is in it already";
    EXPECT_EQ(battle.Number("Premium/Lines/Money/Value"), 2 * silver);
    int before = battle.Silver(), experienceBefore = battle.Experience();
    game.Play("tap Premium/Take\nwait gone screen UiBattleResultMenu\nadvance 1");
    EXPECT_GE(battle.Silver(), before + 2 * silver); // a new level pays too
    EXPECT_EQ(battle.Experience(), experienceBefore + 2 * experience);
    auto leagues = game.Get<LeaguesClient>();
    leagues->Login(leagues->PlayerId, "Nemo", "", true);
    game.App().Run(1);
    EXPECT_EQ(leagues->leaguePlayerInfo->Score, 2 * trophies);

    game.Restart();
    game.App().Run(35);
    EXPECT_FALSE(game.App().Visible("screen UiBattleResultMenu"));
    EXPECT_EQ(battle.Experience(), experienceBefore + 2 * experience);
}

TEST(Homecoming, WhoClosesTheGameOnReadingVictoryIsPaidTheNextDay) {
    Referee battle("c1_m0_easy");
    battle.PlayUntil([&] { return battle.IsOver(); }, [&] { battle.SinkEnemies(); });
    battle.Game.App().Run(1.5f); // the room has sent its figures
    ASSERT_TRUE(battle.Game.App().Visible("VictoryScreen"));
    SharedLogicCommand::ChestModule::GiveByRewardId("premium_1d"); // ends before the reward is computed
    ReturnTheNextDay(battle.Game);
    EXPECT_EQ(battle.Game.App().Print("UiBattleResultMenu/Title"), "Victory\n");
    EXPECT_TRUE(battle.Game.App().Visible("Plain/Take"));
}

TEST(Homecoming, WhoseGameEndsWithTheLastShotHasWonAllTheSame) {
    Referee battle("team");
    battle.PlayUntil([&] { return battle.IsOver(); }, &Referee::SinkEnemies);
    battle.Game.App().Run(0.1f); // neither this game nor the room has written down its figures
    ASSERT_FALSE(battle.Game.App().Visible("VictoryScreen"));
    battle.Game.Restart();
    battle.Game.Play("wait screen UiBattleResultMenu\nadvance 3");
    EXPECT_EQ(battle.Game.App().Print("UiBattleResultMenu/Title"), "Victory\n");
    battle.Game.Restart();
    EXPECT_EQ(battle.Game.Get<BattleResultsModule>()->BattlesCount(), 1);
}

TEST(Homecoming, WhoLeavesWhileTheResultComesUpHasFoughtOnce) {
    for (float seconds : {0.1f, 1.5f}) { // the player's state has it only in the second case
        Referee battle("team");
        battle.PlayUntil([&] { return battle.IsOver(); }, &Referee::SinkEnemies);
        battle.Game.App().Run(seconds);
        MultiplayerUtilities::BackToHangar();
        battle.Game.Play("wait screen UiBattleResultMenu\nadvance 3\ntap Plain/Take\nadvance 2");
        battle.Game.Restart();
        battle.Game.App().Run(5);
        auto results = battle.Game.Get<BattleResultsModule>();
        EXPECT_EQ(results->BattlesCount(), 1) << seconds;
        EXPECT_TRUE(results->Results().IsNullOrEmpty()) << seconds;
    }
}

TEST(Homecoming, WhoLeavesSurvivalAndThenTheGameKeepsWhatHeHasEarned) {
    Referee battle("survival");
    battle.PlayUntil([] { return MultiplayerBehaviour::Instance()->LeavingIsALoss(); }, &Referee::SinkEnemies);
    MultiplayerUtilities::BackToHangar();
    battle.Game.App().Run(1);
    battle.Game.Restart();
    battle.Game.Play("wait screen UiBattleResultMenu");
}

TEST(Homecoming, AResultWaitsUntilThereIsRoomOnTheDisk) {
    ExpectError("disk is full");
    Referee battle("team");
    {
        FullDisk full("server.sqlite");
        battle.PlayUntil([&] { return battle.IsOver(); }, &Referee::SinkEnemies);
        ASSERT_TRUE(battle.ReturnsToHangar());
        battle.Game.App().Run(3);
        EXPECT_FALSE(battle.Game.App().Visible("screen UiBattleResultMenu"));
    }
    battle.Game.Play("repeat\nif text:\"OK\" tap text:\"OK\"\nadvance 1\nuntil screen UiBattleResultMenu");
}

TEST(Homecoming, PremiumBoughtOnTheSpotDoublesAMissionsReward) {
    Won battle("c1_m0_easy");
    EXPECT_EQ(battle.Game.App().Print("UiBattleResultMenu/Title"), "Victory\n");
    EXPECT_FALSE(battle.Game.App().Visible("Reward/Statistics"));
    EXPECT_THAT(battle.Game.App().Print("Level/Figures").Std(), testing::EndsWith(": a new level!\n"));
    int offered = battle.Number("Premium/Lines/Experience/Value"), before = battle.Experience();
    SharedLogicCommand::ChestModule::GiveByRewardId("premium_15d");
    battle.Game.Play("advance 3\nwait gone Cards/Plain");
    EXPECT_NEAR(battle.Number("Premium/Lines/Experience/Value"), offered, 1);
    battle.Game.Play("tap Premium/Take");
    EXPECT_NEAR(battle.Experience() - before, offered, 1);
}

// A veteran in a boat of tier 2, on a day of the green pearls without pop-ups.
static void OpenModesInSeason(SteppedGame& game) {
    namespace Issue = SharedLogicCommand;
    const DateTime day(2031, 1, 12, 12, 0);
    game.App().Run(1);
    Clock::Skip(day - game.Get<SharedTime>()->Now());
    Issue::RuzivevedoDailyRewardsModule::SetClaimTime(static_cast<int32_t>(day.Ticks() / TimeSpan::TicksPerDay));
    Issue::PeriodicEventsModule::SetEventIdNotified("mp_grabpoints_easy_1");
    auto fleet = game.Get<RuzivevedoModule>();
    auto isTierTwo = [&](const auto& boat) { return fleet->GetSubmarineDef(boat->ItemId)->Tier == 2; };
    Issue::RuzivevedoModule::SetActiveSubmarine(fleet->GetAllRuzivevedo(false).Find(isTierTwo)->SerialId);
    game.Get<Gui>()->Show<MapScreen>();
    game.App().Run(0.5f);
}

static void ExpectPointsInTheBox(SteppedGame& game, const char* tile) {
    game.Play("wait screen UiBattleResultMenu 60\nadvance 3");
    EXPECT_EQ(game.App().Print("UiBattleResultMenu/Title"), "Victory\n");
    int points = std::stoi(game.App().Print("Plain/Lines/Event/Value").Std());
    game.Play("tap Plain/Take\nwait gone screen UiBattleResultMenu");
    game.Get<Gui>()->Show<MapScreen>();
    game.Play(Format("advance 0.5\ntap Rail/{}", tile));
    EXPECT_EQ(std::stoi(game.App().Print("Progress/Count").Std()), points);
}

TEST(Homecoming, APearlBattleFillsTheSeasonsBoxAndCountsForTheDay) {
    Referee battle({.as = PresetPlayer::veteran}, [](SteppedGame& game) {
        OpenModesInSeason(game);
        game.Play("tap Rail/Pearls1\nwait Party/Invite\ntap Content/Fight");
    });
    battle.Game.Play("autopilot on"); // who stays idle is sent home
    battle.PlayUntil([&] { return battle.IsOver(); },
                     [] {
                         Referee::ClearTheField();
                         if (!PointForGrab::Instances.IsEmpty())
                             Referee::Put(Referee::Player(), PointForGrab::Instances[0]->Place().Position());
                     });
    ExpectPointsInTheBox(battle.Game, "Pearls1");
    EXPECT_THAT(battle.Game.App().Print("Rail/Pearls1").Std(), testing::HasSubstr("left today: 2"));
}

TEST(Homecoming, AConvoyFillsItsOwnBoxAndWinsNoMission) {
    Referee battle({.as = PresetPlayer::veteran}, [](SteppedGame& game) {
        OpenModesInSeason(game);
        game.Play("tap Rail/Convoy\ntap Content/Fight\nwait Card/Panel/Start 90\ntap Card/Panel/Start");
    });
    battle.Game.Play("autopilot on");
    battle.PlayUntil([&] { return battle.IsOver(); },
                     [] {
                         Referee::SinkEnemies();
                         Referee::Put(Referee::Player(), EscortObject::Instance->Place().Position() + Vec3(0, 45, 0));
                     });
    ExpectPointsInTheBox(battle.Game, "Convoy");
    EXPECT_FALSE(battle.Game.Get<CampaignGameModeModule>()->IsDoneStep("c1_m3"));
}

TEST(Homecoming, ResultsThatTheServerOnlyClosedAreOfferedOneAfterAnother) {
    SteppedGame game;
    auto close = [&](const char* match, int32_t silver) {
        SharedLogicCommand::BattleResultsModule::RegisterResult(
            New<S::BattleResult>({.MatchId = match,
                                  .Win = true,
                                  .Money = silver,
                                  .EndTimestamp = game.Get<SharedTime>()->Now().Ticks(),
                                  .RoomClosed = true,
                                  .submarineId = "east_t1_1"}));
    };
    close("first", 70);
    engine::Scenes::Find<MenuLoadedTracker>()->UpdateResults();
    game.Play("wait text:\"Victory! Minnow has earned a reward.\"\ntap Buttons/A\nwait screen UiBattleResultMenu");
    close("second", 900);
    auto money = game.Get<MoneyModule>();
    int32_t before = money->GetAmount(MoneyType::MoneyTypeIngame);
    game.Play("advance 1\ntap Plain/Take");
    EXPECT_EQ(money->GetAmount(MoneyType::MoneyTypeIngame), before + 70);
    game.Play("wait text:\"Victory! Minnow has earned a reward.\"\ntap Buttons/A\nwait screen UiBattleResultMenu\n"
              "advance 1\ntap Plain/Take");
    EXPECT_EQ(money->GetAmount(MoneyType::MoneyTypeIngame), before + 970);
}

TEST(Homecoming, ResultsThatComeDuringASearchAreOfferedAfterIt) {
    SteppedGame game({.as = PresetPlayer::veteran});
    auto finish = [&](const char* match) {
        SharedLogicCommand::BattleResultsModule::RegisterResult(
            New<S::BattleResult>({.MatchId = match,
                                  .Win = true,
                                  .Finished = true,
                                  .EndTimestamp = game.Get<SharedTime>()->Now().AddHours(-3).Ticks(),
                                  .RoomClosed = true,
                                  .submarineId = "east_t1_1"}));
    };
    game.App().Run(1);
    game.Get<Gui>()->Show<MapScreen>();
    game.Play("advance 0.5\ntap Rail/Team\ntap Content/Fight\nwait screen Matchmaking2");
    finish("first");
    finish("second");
    game.App().Run(2);
    EXPECT_FALSE(game.App().Visible("screen UiBattleResultMenu"));
    game.Play("key Escape\nwait screen UiBattleResultMenu 5\nadvance 1\ntap Plain/Take\nadvance 2\n"
              "wait screen UiBattleResultMenu 5\nadvance 1\ntap Plain/Take\nadvance 2");
    EXPECT_FALSE(game.App().Visible("screen UiBattleResultMenu"));
    EXPECT_TRUE(game.Get<BattleResultsModule>()->Results().IsEmpty());
}

TEST(Homecoming, ABattleThatEarnedNothingEndsWithARepairedBoat) {
    Referee battle("c1_m0_easy");
    MultiplayerUtilities::BackToHangar();
    ASSERT_TRUE(battle.ReturnsToHangar());
    battle.Game.Play("wait text:\"The boat is back\"");
    EXPECT_EQ(Utilities::HangarVisits, 2);
}

TEST(Homecoming, TheBestStandFirstAndEqualOnesKeepTheirOrder) {
    auto line = [](int32_t id, int32_t kills, int32_t assists) {
        return New<S::PlayerScores>({.kills = kills, .assists = assists, .id = id});
    };
    std::string order;
    for (const auto& one : StatsList::Ordered({line(1, 2, 0), line(2, 2, 0), line(3, 1, 2), line(4, 0, 5)}))
        order += std::to_string(one->id);
    EXPECT_EQ(order, "4312");
}

TEST(Homecoming, TheBackKeyLeadsToTheRewardAndNoFurther) {
    Won battle("team");
    SteppedGame& game = battle.Game;
    for (const char* opens : {"Plain/Details", "Reward/Statistics"})
        game.Play(Format("tap {}\nadvance 0.5\nkey Escape\nadvance 0.5\nwait Plain/Take 0", opens));
    game.Play("key Escape\nkey Escape\nadvance 1\nwait Plain/Take 0");
    EXPECT_FALSE(game.Get<Gui>()->AnyVisibleDialog());
}

} // namespace homecoming
