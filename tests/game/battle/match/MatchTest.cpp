// Whole matches through the real servers: how they begin, and every way in which they end.
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/launch/MultiplayerLobbyRef.h"
#include "game/battle/match/AFKDetect.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/match/TdmGameMode.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/Utilities.h"
#include "game/core/switches/DebugParameters.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/social/party/IBattleParty.h"
#include "game/start/SteppedGame.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "game/ui/play/Matchmaking2.h"
#include "game/ui/play/QuickBattle.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/EnergyModule.h"
#include "tests/ExpectError.h"
#include "tests/game/battle/StillBattle.h"

#include <gmock/gmock.h>

namespace matchtest {

using testing::HasSubstr, testing::MatchesRegex;

// A friends' service that a test can steer. It has no party, and it answers a search for strangers
// with the single id 7 before FindStrangers returns, while asked keeps the players it was called
// with.
struct Friends : IBattleFriends {
    bool isReady = false, isInBattle = false;
    List<Guid> asked;

    Ref<IBattleParty> ActiveRoom() const override { return nullptr; }
    std::optional<GameTypeMode> PartyMode() const override { return {}; }
    void SetInBattle(bool inBattle) override { isInBattle = inBattle; }
    bool Enabled() const override { return true; }
    bool Initialized() const override { return isReady; }
    void FindStrangers(const List<Guid>& players, std::function<void(const List<uint32_t>&)> found) override {
        asked = players;
        found({7});
    }
};

// The game is started first and the subscription made afterwards, so events sent during the start
// are not recorded. When an event comes twice, reported holds the later one.
struct Match : testing::Test {
    SteppedGame game;
    std::map<std::string, Map<String, String>> reported; // the last analytics event of each name

    Match() {
        Keldrath::GameStatistics::OnEvent.Subscribe(
            [this](const String& name, const Map<String, String>& values) { reported[name.Std()] = values; });
    }
    static PlayerController& Me() { return *PlayerController::GlobalPlayer; }
    // Looks for the player before asking it anything, since there may be none yet. Being static,
    // it can be handed to Until as a condition and used by tests without this fixture.
    static bool IsAfloat() { return PlayerController::GlobalPlayer && Me().IsSpawned() && !Me().IsDead(); }
    // As if the player's torpedoes hit every enemy that shows up.
    void SinkEnemiesUntil(const char* screen) {
        for (int second = 0; !game.App().Visible(Format("screen {}", screen)); second++) {
            // Gives up after 300 rounds of one second. ASSERT leaves this helper but not the test
            // that called it.
            ASSERT_LT(second, 300);
            // Hits may change the list, hence the copy. Each takes the vessel's whole health, and
            // enemies that come back are hit again in a later round.
            for (const Ref<PlayerController>& vessel : PlayerController::PlayerList.Copy())
                if (!vessel->IsDead() && vessel->GetTeam() != Me().GetTeam())
                    vessel->OnHit(float(vessel->GetHealth()), 0, 0, {}, vessel->ViewId(), Me().ViewId(), true, false,
                                  false);
            game.App().Run(1);
        }
    }
    // What a way home has to restore: both hangar screens, time at its normal pace, a disconnected
    // client and no game mode left over from the battle.
    void ExpectHangar() {
        game.Play("wait screen UiMainScreenController 30\nwait screen UiBoatMenuController");
        EXPECT_TRUE(Utilities::IsMainMenu);
        EXPECT_EQ(engine::Time::Scale, 1);
        EXPECT_EQ(game.Get<RoomClient>()->GetState(), rooms::State::Disconnected);
        EXPECT_FALSE(game.Get<GameModeBase>());
    }
    const List<Ref<BattleResult>>& Results() { return game.Get<BattleResultsModule>()->Results(); }
};

TEST(MatchResult, TheHigherScoreWins) {
    using enum Keldrath::MatchResult;
    // The first argument is the player's team and picks whose score counts: 5 to 3 wins for team 0
    // and loses for team 1. Without a team, 3 to 5 is still a win.
    EXPECT_EQ(TdmGameMode::ResultFor(0, 5, 3), WIN);
    EXPECT_EQ(TdmGameMode::ResultFor(1, 5, 3), LOSE);
    EXPECT_EQ(TdmGameMode::ResultFor(std::nullopt, 3, 5), WIN);
    EXPECT_EQ(TdmGameMode::ResultFor(0, 4, 4), DRAW);
}

TEST_F(Match, TheBattleButtonLeadsThroughTheFirstMissionAndHome) {
    // Held as a Ref, which turns empty when the screen is destroyed; the check after the launch
    // looks for just that.
    Ref<Keldrath::UiMainScreenController> hub = game.Get<Gui>()->Get<Keldrath::UiMainScreenController>();
    game.App().Tap("text:\"BATTLE\"");
    game.App().Tap("Briefing/Card/Panel/Start");
    ASSERT_TRUE(game.Until(IsAfloat, 60));
    EXPECT_FALSE(hub); // the next visit makes its opening checks anew
    SinkEnemiesUntil("VictoryScreen");
    game.Play("key Escape\nadvance 0.1");
    EXPECT_FALSE(game.App().Visible("screen MessageBoxScreen")) << "nobody asks whether to leave what is won";
    ExpectHangar();

    ASSERT_EQ(Results().Count(), 1);
    const BattleResult& result = *Results()[0];
    EXPECT_TRUE(result.Win && result.MVP);
    EXPECT_GT(result.Kills, 0);
    EXPECT_GT(result.Damage, 0);
    EXPECT_EQ(result.MatchId, ConnectAndJoinRandom::RoomId);
    EXPECT_EQ(result.CampaignDefId, "c1_m0_easy");
    EXPECT_EQ(result.submarineId, "east_t1_1");
    EXPECT_EQ(reported.at("ON_SHIP_SPAWN").At("MAP_ID"), "LevelCTP01_SP_SKIRMISH");
    EXPECT_EQ(reported.at("ON_BATTLE_END").At("BATTLE_END_TYPE"), "BY_ELIMINATION");
    EXPECT_EQ(reported.at("BATTLE_ROOKIE_END").At("KILLS_TOTAL"), Format("{}", result.Kills));
    EXPECT_EQ(Keldrath::GameStatistics::Counter("WINS_TOTAL"), "1");
}

TEST_F(Match, ATeamBattleIsStoredWithItsFinalScoreAndItsPlayers) {
    auto friends = New<Friends>();
    friends->isReady = true;
    ContainerHolder::Get().RegisterInstance<IBattleFriends>(friends);
    game.Play("battle team level=LevelCTP05\nadvance 2");
    EXPECT_TRUE(friends->isInBattle);
    // Seven of the eight players are bots: 7 / 8 is 87.5 percent, rounded to 88.
    EXPECT_EQ(Keldrath::GameStatistics::GetBotsPercentInMatch(), 88);
    EXPECT_EQ(game.Get<GameModeBase>()->GetPointsPerKill(), 3);
    SinkEnemiesUntil("VictoryScreen");
    // Read here because the game mode is gone once the hangar is reached.
    int score = game.Get<GameModeBase>()->GetTeamScore(0);
    ExpectHangar();

    ASSERT_EQ(Results().Count(), 1);
    EXPECT_EQ(Results()[0]->MyTeamScore, score);
    EXPECT_EQ(Results()[0]->PlayerStats.Count(), 8);
    EXPECT_FALSE(friends->asked.IsEmpty());
    EXPECT_FALSE(game.App().Visible("screen BriefNotice"));
}

TEST(FirstBattle, OfTheOtherGroupIsATeamBattleThatMayEndInADraw) {
    SteppedGame game({.groupB = true});
    SharedLogicCommand::FirstUserExperienceModule::ShowHints();
    // Without bots there is nobody to sink, so the battle runs out its time with the scores level.
    // The draw is shown on the defeat screen and stored as not won.
    DebugParameters::SpawnBots = false;
    game.App().Tap("text:\"BATTLE\"");
    ASSERT_TRUE(game.Until(Match::IsAfloat, 60));
    EXPECT_EQ(Utilities::GetRoundType(), RoundType::TQ_TEAMDEATHMATCH);
    // Q stays down through the long wait, since a held key counts as activity for the idle watch.
    game.Play("down Q\nwait screen DefeatScreen 500\nwait text:\"Draw\"\nwait screen UiMainScreenController");
    EXPECT_FALSE(game.Get<BattleResultsModule>()->Results()[0]->Win);
    EXPECT_TRUE(PlayerPrefsExtended::GetBool(Matchmaking2::FirstBattleKey)) << "later ones choose among all levels";
}

// Whoever reads these events relies on their keys and forms.
TEST_F(Match, ReportsItsFactsToAnalytics) {
    using Statistics = Keldrath::GameStatistics;
    // Joins the event's values in the order the map gives them, so the patterns below also fix
    // which keys stand next to each other. An event that was never reported makes at() throw.
    auto line = [&](const char* event) {
        std::string all;
        for (const auto& [key, value] : reported.at(event)) all += fmt::format("{}={} ", key, value);
        return all;
    };
    // Outside a battle there is no map and no hull to ask, and the event says so in words instead
    // of failing. The speed is the fifth argument, passed through.
    Statistics::BattleRookieStatus("1", "2", "3", "4", "5", "6");
    EXPECT_THAT(line("BATTLE_ROOKIE_STATUS"),
                HasSubstr("MAP_ID=not found HP_PERCENT=not found SPEED=5 BRAWL_STATUS=Cruising"));
    EXPECT_EQ(Statistics::GetBotsPercentInMatch(), 0);

    game.Play("battle capture\nadvance 2");
    Statistics::OnBattleStarted(2);
    EXPECT_THAT(line("ON_BATTLE_START"),
                MatchesRegex("MAP_ID=LevelCTP01 .*BOTS_PERCENT=88 .*IS_PREMIUM=No GAME_MODE=CAPTURE_THE_POINT .*=2 "));
    Statistics::OnFireButton("east_t1_1", "Main", true, false, false);
    // A full hull is 1 in this event but 100 in ON_MODULE_USED_IN_BATTLE: the same key has two
    // scales.
    Statistics::BattleRookieStatus("1", "2", "3", "4", "5", "6");
    EXPECT_THAT(line("BATTLE_ROOKIE_STATUS"), HasSubstr("HP_PERCENT=1 SPEED=5 BRAWL_STATUS=InBattle"));
    Statistics::OnModuleUsedInBattle("repair_1", 3); // under the shield of a fresh spawn
    EXPECT_THAT(line("ON_MODULE_USED_IN_BATTLE"), HasSubstr("MATCH_TIME=7 SHIP_HAS_STATUS=True HP_PERCENT=100 "));
    Statistics::OnBrawlEnd(0.5f, 0);
    EXPECT_THAT(line("ON_BRAWL_END"), HasSubstr("ACCURACY_MAIN=0.50 ACCURACY_AUX=0.00"));
    Statistics::OnReciveRewardForBattle("10", "2", "30", true, false, "id");
    EXPECT_THAT(line("ON_RECEIVE_REWARD_FOR_BATTLE"), HasSubstr("MATCH_ID=id BATTLE_RESULT=Defeat IS_PREMIUM=Yes"));
    Statistics::OnSessionComplete("", "Pause", true);
    EXPECT_THAT(line("ON_BATTLE_LEAVE"), HasSubstr("ACCURACY_MAIN=0 ACCURACY_AUX=0 SOURCE_ID=Pause"));
}

TEST_F(Match, TheAutopilotIsCountedWhileItSteers) {
    auto seconds = [] { return std::atoi(Keldrath::GameStatistics::Counter("AUTOPILOT_TIME").CStr()); };
    game.Play("battle team\nadvance 3\ntap Autopilot\nadvance 10");
    EXPECT_THAT(reported.at("ON_AUTOPILOT_BUTTON").At("IS_ON_SPAWN_POINT"), "True");
    EXPECT_EQ(reported.at("ON_AUTOPILOT_BUTTON").At("AUTOPILOT_ON"), "True");
    EXPECT_NEAR(seconds(), 10, 1);
    // Five seconds of steering by hand must not be added: the count stays near 10 rather than
    // going to 15.
    game.Play("down A\nadvance 5\nup A"); // whoever steers has the helm
    EXPECT_NEAR(seconds(), 10, 1);
}

TEST_F(Match, LeavingInMidBattleEndsInTheHangar) {
    game.Play("battle team\nadvance 2\nkey Escape\ntap MessageBoxScreen/Panel/Buttons/A");
    ExpectHangar();
    EXPECT_TRUE(game.App().Visible("text:\"You have left the battle.\""));
    EXPECT_EQ(reported.at("ON_BATTLE_LEAVE").At("SOURCE_ID"), "ToHangarInExitScreen");
    EXPECT_TRUE(Results().IsNullOrEmpty());
    // The local player and its properties are still there after the room is left, so the slot has
    // to be cleared or it would be carried along.
    EXPECT_FALSE(MultiplayerUtilities::LocalPlayer()->Properties().Has("SLOT"));
}

TEST_F(Match, WhoeverIsIdleIsWarnedAndThenSentHome) {
    game.Play("battle team idleKick=1");
    // Keeps the boat afloat through the long waits, because the watch leaves a player without a
    // boat alone, as the IdleWatch test shows.
    Me().SetInvulnerable(true);
    // Pressing the key takes the warning away, and 50 seconds with it held bring no new one,
    // although idling had brought the first within that time. After the release the count runs
    // again, up to the removal within 62 seconds.
    game.Play(R"(wait text:"Are you there?" 50
                 down Q
                 wait gone text:"Are you there?"
                 advance 50
                 up Q)");
    EXPECT_FALSE(game.App().Visible("text:\"Are you there?\"")); // a key that is held counts too
    game.Play("wait text:\"Removed from the battle\" 62");
    ExpectHangar();
    game.Play("advance 1\ntap text:\"OK\""); // nothing else covers it
    EXPECT_EQ(reported.at("ON_BATTLE_LEAVE").At("SOURCE_ID"), "ToHangarInKick");
}

TEST(IdleWatch, LetsWhoeverHasNoBoatLeftWatch) {
    StillBattle battle({.what = "team", .idleKick = true});
    // Each round sinks the boat, gives it 12 seconds to come back and moves the mouse, so idleness
    // does not add up while lives are left. The 70 seconds afterwards are longer than the 62
    // within which the test above sees an idle player removed.
    while (battle.me->LivesCount() > 0) {
        battle.Hit(battle.enemy, battle.me, 1);
        battle.Run(12);
        battle.game.Play("mouse by 5,0");
    }
    battle.Run(70);
    EXPECT_FALSE(AFKDetect::Kicked);
    EXPECT_FALSE(battle.game.App().Visible("text:\"Are you there?\""));
}

TEST_F(Match, ALostConnectionIsTakenUpAgain) {
    game.Play("battle c1_m0_easy\nadvance 2");
    // Taken before the break, to show that the player gets the same boat back and not a fresh one.
    int health = Me().GetHealth();
    game.Get<RoomClient>()->Disconnect();
    game.Play("wait text:\"Returning to the battle…\"\nwait gone screen MessageBoxScreen\nadvance 2");
    ASSERT_TRUE(IsAfloat());
    EXPECT_TRUE(Me().IsMine() && !Me().DisconnectedPlayer());
    EXPECT_EQ(Me().GetHealth(), health);
    SinkEnemiesUntil("VictoryScreen");
    ExpectHangar();
}

TEST_F(Match, AServerThatIsGoneEndsInTheHangar) {
    ExpectError("Reconnect timeout");
    game.Play("battle team\nadvance 2");
    ExpectError("Connection error.");     // the friends' client
    game.Get<RoomClient>()->Disconnect(); // hears no goodbye
    // The client is already cut off and trying to return when the servers stop, so the attempt
    // ends in the timeout and the message that goes with it.
    game.StopServers();
    game.Play("wait text:\"Returning to the battle…\"");
    ExpectHangar();
    EXPECT_TRUE(game.App().Visible("text:\"The battle could not be reached again.\""));
    EXPECT_FALSE(game.App().Visible("text:\"Returning to the battle…\""));
}

TEST_F(Match, ALevelLoadedDirectlyMakesARoomOfItsOwn) {
    // No launch leads into this level, so the hangar's screens are closed by hand first. The level
    // then makes its own room, and there is no game mode in it.
    game.Get<Gui>()->CloseScreens();
    engine::Scenes::Load("LevelCTP02");
    ASSERT_TRUE(game.Until([] { return !!PlayerController::GlobalPlayer; }, 10));
    EXPECT_TRUE(MultiplayerUtilities::CurrentRoom()->Name().StartsWith("DevServer"));
    EXPECT_FALSE(game.Get<GameModeBase>());
    MultiplayerBehaviour::Instance()->Kick();
    ExpectHangar();
}

TEST_F(Match, BattlesWithoutAServerFollowEachOther) {
    // The second round starts from what the first left behind, so whatever is not wound up on the
    // way home would show here.
    for (int round = 0; round < 2; round++) {
        game.Play("battle tutorial");
        EXPECT_TRUE(Utilities::IsTutorialScene && MultiplayerUtilities::IsOffline());
        EXPECT_EQ(ConnectAndJoinRandom::RoomId, MultiplayerUtilities::CurrentRoom()->Name());
        MultiplayerUtilities::BackToHangar();
        ExpectHangar();
    }
    MultiplayerLobbyRef::Lobby()->Tutorial(RoundType::TQ_SURVIVAL, "LevelCTP01");
    ASSERT_TRUE(game.Until(IsAfloat, 30));
    EXPECT_LT(Distance(Me().Place().Position(), engine::Scenes::FindNamed("Start")->Place().Position()), 10);
    MultiplayerUtilities::BackToHangar();
    ExpectHangar();

    // The amount in store depends on the time it is asked for, so the shared clock's present is
    // passed in.
    auto energy = [&] {
        return game.Get<EnergyModule>()->GetCurrentAmount(EnergyType::EnergyTypeStandard,
                                                          game.Get<SharedTime>()->Now());
    };
    int before = energy();
    game.Play("battle survival");
    // After the battles without a server, one on the server must still work, and it costs one unit
    // of energy.
    EXPECT_FALSE(MultiplayerUtilities::IsOffline());
    EXPECT_EQ(energy(), before - 1);
}

} // namespace matchtest
