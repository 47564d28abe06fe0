// What every match goes through, and what it survives.
#include "server/battle/BattlePlugins.h"
#include "tests/server/battle/BattleWorld.h"

namespace server::battle {

using testing::ElementsAre;
using Lines = std::vector<std::string>;

TEST_F(BattleWorld, TheFirstBattleOfANewPlayer) {
    Captain& player = Enter("TavrinSkirmishPlugin:", {{"C2", 11}, {"matchmakingTime", 10}});
    player.Room().SetFlags(false, false);
    Pass(1.2); // nobody else can come
    EXPECT_THAT(player.heard, ElementsAre("0 SetMatchmakingRemainTime", "0 SetMatchmakingRemainTime",
                                          "0 SetMatchmakingRemainTime", "1 LoadLevel"));
    EXPECT_EQ(player.last["LoadLevel"], R"({"LevelName":"LevelCTP05"})");
    player.Load(180, 120);
    Settle();
    EXPECT_EQ(player.heard.back(), "2 LoadLevelStatus");
    EXPECT_EQ(player.last["LoadLevelStatus"], R"({"LoadedPlayers":1,"TotalPlayers":1})");
    Pass(600); // reads the briefing
    EXPECT_EQ(player.heard.back(), "2 LoadLevelStatus");
    player.Say(&ClientMessage::StartMatch, {});
    Pass(0.2);
    EXPECT_EQ(player.heard.back(), "3 BeginMatch");
    EXPECT_EQ(player.last["BeginMatch"], R"({"PointsPerKill":[10,20,30],"RoundDuration":180})");
    EXPECT_EQ(player.Room().Me().Properties().At("team"), 0);
    EXPECT_EQ(player.Room().Me().Properties().At("spid"), 0);

    player.Say(&ClientMessage::CampaignMissionInfo, {50, {0.5f}});
    player.Sail();
    Spawn({500, 501});
    EXPECT_EQ(player.Room().FindView(501)->Data(), (List<rooms::Value>{1, 1, "bot"}));
    for (int bot : {500, 501}) player.Sail(1, bot);
    Pass(5.2);
    EXPECT_EQ(player.Numbered(), (Lines{"1 LoadLevel", "2 LoadLevelStatus", "3 BeginMatch", "4 PlayerInfo",
                                        "5 PlayerInfo", "6 PlayerInfo", "7 StartMatch"}));
    KillTeam(1);
    Pass(0.3); // the next wave need not wait for its time
    EXPECT_EQ(player.heard.back(), "8 BotsWaveRequest");
    Spawn({502});
    Pass(3);
    EXPECT_EQ(player.last["WavesProgressUpdate"].substr(0, 14), R"({"Progress":0.)");
    player.Die(502, 1, 30);
    Pass(0.2);
    EXPECT_EQ(Finish(), R"({"Team0Score":44,"Team1Score":0,"BattleEndType":"BY_ELIMINATION"})");
    player.Room().Me().SetProperties({{"FRAG_SCORE", 3}}); // the winning kill, booked a frame later
    Pass(1.1);
    const S::MatchEnd& end = results.at(player.account);
    EXPECT_EQ(end.Extra.At("10001FRAG_SCORE"), "3");
    EXPECT_EQ(end.MatchId, "R");
    EXPECT_EQ(end.Result, MatchResult::Win);
    size_t heard = player.heard.size();
    player.Die(player.vessel, 0);
    Pass(30);
    EXPECT_EQ(player.heard.size(), heard); // then silence
}

// Three players: the master leaves in the middle, one is lost and comes back, one never loads.
TEST_F(BattleWorld, GoesOnWithoutThoseWhoAreMissing) {
    Captain& master = Enter("TavrinTdmPlugin:");
    Captain& other = Enter("");
    Captain& stuck = Enter("");
    Pass(4.2);
    master.Load(480);
    Settle();                      // each has a line of its own
    other.Load(300, 0, {1, 1, 1}); // the first one counts
    Settle();
    EXPECT_EQ(other.last["LoadLevelStatus"], R"({"LoadedPlayers":2,"TotalPlayers":3})");
    Pass(59);
    EXPECT_EQ(master.Count("ReportNeedBotMmTier"), 0);
    Pass(2);
    EXPECT_EQ(master.Count("ReportNeedBotMmTier"), 1);
    Pass(10);
    EXPECT_EQ(other.Count("ReportNeedBotMmTier"), 1); // the master gave no answer
    SendBots();
    Pass(0.2);
    EXPECT_EQ(other.last["BeginMatch"], R"({"PointsPerKill":[10,20,30],"RoundDuration":480})");
    EXPECT_EQ(Bots(0).size() + Bots(1).size(), 5u);
    EXPECT_EQ(Bots(1).size(), 3u); // players one and three are team 0
    rooms::Room& room = other.Room();
    for (int id : Bots()) {
        EXPECT_TRUE(room.Properties().At("BOTS_IDS").As<List<int32_t>>().Contains(id));
        EXPECT_EQ((room.Properties().At("BOT_SCORES").As<Map<int, BotPlayerScores>>().At(id).team),
                  room.FindView(id)->Data()[0].As<int>());
    }
    master.Sail(3);
    other.Sail(3);
    Pass(5.2);
    stuck.heard.clear();

    master.Leave();
    ASSERT_TRUE(Until([&] { return room.FindPlayer(1) == nullptr; }));
    other.Die(Bots(0)[0], 0);                            // now the master
    stuck.Say(&ClientMessage::ReportKill, {Bots(1)[0]}); // only the master tells kills
    other.Say(&ClientMessage::ReportKill, {other.vessel});
    other.Say(&ClientMessage::ReportKill, {other.vessel}); // one for each death
    Pass(1.2);
    EXPECT_THAT(stuck.last["UpdateMatchTimer"], testing::HasSubstr(R"("Team0Score":0,"Team1Score":10)"));

    other.Disconnect();
    ASSERT_TRUE(Until([&] { return !stuck.Room().FindPlayer(2)->IsActive(); }));
    int seen = other.ear.SequenceNo();
    stuck.Sail(1); // loaded at last
    Pass(2);
    stuck.Die(Bots(1)[0], 1);
    Pass(2);
    ASSERT_TRUE(other.ReconnectAndRejoin());
    ASSERT_TRUE(Until([&] { return other.CurrentRoom() != nullptr; }));
    other.heard.clear();
    other.Say(&ClientMessage::Reconnected, {seen});
    Settle();
    EXPECT_EQ(other.heard[0], "0 UpdateMatchTimer");
    EXPECT_EQ(other.ear.SequenceNo(), stuck.ear.SequenceNo());
    ASSERT_GT(other.ear.SequenceNo(), seen);
    EXPECT_EQ(other.heard[1], fmt::format("{} PlayerInfo", seen + 1));

    Pass(482);
    EXPECT_EQ(Finish(), R"({"Team0Score":0,"Team1Score":10,"BattleEndType":"BY_TIMER"})");
    EXPECT_EQ(results.size(), 3u);
    EXPECT_EQ(results.at(master.account).Result, MatchResult::Lose);
    EXPECT_EQ(results.at(other.account).Result, MatchResult::Win);
}

TEST_F(BattleWorld, ResultsTellEveryVesselsFigures) {
    Captain& one = Enter("TavrinTdmPlugin:");
    Captain& two = Enter("");
    StartMatch(480);
    int bot = Bots(1)[0];
    one.Room().Me().SetProperties({{"FRAG_SCORE", 2}, {"TOTAL_DAMAGE_DEALT", 150.9f}});
    two.Room().Me().SetProperties({{"TOTAL_DAMAGE_DEALT", 40.0f}});
    BotPlayerScores scores{.kills = 4, .totalDamageDealt = 300};
    one.Room().SetProperties({{"BOT_SCORES", Map<int, BotPlayerScores>{{bot, scores}}}});
    one.Room().SetProperties({{"BOT_SCORES", Map<int, BotPlayerScores>()}}); // the bot is out
    Settle();
    one.Leave();
    ASSERT_TRUE(Until([&] { return two.Room().FindPlayer(1) == nullptr; }));
    Pass(482);
    const Map<String, String>& extra = results.at(one.account).Extra;
    EXPECT_EQ(extra.At(Format("{}FRAG_SCORE", one.vessel)), "2");
    EXPECT_EQ(extra.At(Format("{}TOTAL_DAMAGE_DEALT", one.vessel)), "150");
    EXPECT_EQ(extra.At(Format("{}FRAG_SCORE", bot)), "4");
    auto profiles = two.Room().Properties().At("PLAYER_PROFILES").As<Map<int, String>>();
    EXPECT_EQ(extra.At("mvp"), profiles.At(bot));
}

TEST_F(BattleWorld, APartyStartsWhenItIsCompleteAndFightsTogether) {
    Enter("TavrinCtpPlugin:", {{"roomId", "R"}, {"partySize", 3}, {"matchmakingTime", 27}, {"botsDisabled", true}});
    Enter("");
    Pass(6);
    Captain& guest = Enter("");
    StartMatch(480);
    EXPECT_TRUE(Bots().empty());
    for (const rooms::Player& player : guest.Room().Players()) {
        EXPECT_EQ(player.Properties().At("team"), 0);
        EXPECT_EQ(player.Properties().At("spid"), player.Actor() - 1);
    }
}

TEST_F(BattleWorld, APartyDoesNotWaitForWhoHasCancelled) {
    Captain& founder = Enter("TavrinCtpPlugin:", {{"roomId", "R"}, {"partySize", 3}, {"matchmakingTime", 27}});
    Enter("").Leave();
    ASSERT_TRUE(Until([&] { return founder.Room().Players().Count() == 1; }));
    Enter("");
    Pass(4.2);
    EXPECT_EQ(founder.Count("LoadLevel"), 1);
}

TEST_F(BattleWorld, APartyStaysHomeWhenItsLeaderCancels) {
    Captain& leader = Enter("TavrinCtpPlugin:", {{"roomId", "R"}, {"partySize", 3}, {"matchmakingTime", 27}});
    Captain& guest = Enter("");
    leader.Disconnect();
    ASSERT_TRUE(Until([&] { return !guest.CurrentRoom(); }));
    for (int tick = 0; tick < 300; ++tick) plugin->OnTick(0.1);
    EXPECT_EQ(guest.Count("LoadLevel"), 0);
}

// A zone that its only holder left by leaving the battle is nobody's to defend.
TEST_F(BattleWorld, WhoeverLeavesHoldsNoZone) {
    Captain& stays = Enter("TavrinCtpPlugin:");
    Captain& leaves = Enter("");
    StartMatch(480);
    for (Captain* captain : {&stays, &leaves})
        captain->Say(&ClientMessage::CapturePointPlayerEvent, {1, captain->vessel, true});
    Pass(3);
    EXPECT_EQ(stays.Count("CapturePointProgressUpdate"), 1); // as they came: with both inside it stands
    leaves.Leave();
    ASSERT_TRUE(Until([&] { return stays.Room().Players().Count() == 1; }));
    Pass(3);
    EXPECT_EQ(stays.last["CapturePointProgressUpdate"],
              R"({"CapturePointId":1,"OwnerTeamId":0,"CapturingTeamId":0,"CaptureProgress":1})");
}

// Whoever is lost before the level loads has no match to come back to; a match that all have left is settled.
TEST_F(BattleWorld, DesertedMatchesAreSettled) {
    Captain& stays = Enter("TavrinGuardPlugin:");
    Captain& lost = Enter("");
    lost.Disconnect();
    ASSERT_TRUE(Until([&] { return stays.Room().Players().Count() == 1; }));
    StartMatch(300);
    stays.Disconnect();
    ASSERT_TRUE(Until([&] { return !room->Players()[0].IsActive(); }));
    Pass(19);
    EXPECT_TRUE(results.empty());
    Pass(3);
    EXPECT_EQ(results.at(stays.account).Result, MatchResult::Lose);
    ASSERT_TRUE(stays.ReconnectAndRejoin());
    ASSERT_TRUE(Until([&] { return stays.CurrentRoom() != nullptr; }));
    stays.Say(&ClientMessage::Reconnected, {stays.ear.SequenceNo()});
    Settle();
    EXPECT_EQ(stays.last["FinishMatch"], R"({"Team0Score":0,"Team1Score":0,"BattleEndType":"BY_DEFEAT"})");
}

TEST_F(BattleWorld, ALonePlayerWaitsForNobody) {
    Captain& lone = Enter("TavrinTdmPlugin:", {{"matchmakingTime", 27}});
    StartMatch(480); // within four seconds
    lone.Die(lone.vessel, 0);
    Settle();
    lone.Disconnect();
    ASSERT_TRUE(Until([&] { return !room->Players()[0].IsActive(); }));
    Pass(1.3);
    EXPECT_EQ(results.size(), 1u);
}

// Whoever comes out of one battle with friends presses for the next at his own pace.
TEST_F(BattleWorld, FriendsAreWaitedForUntilAllAreThere) {
    ashore.playersOnline = [] { return 3; };
    Captain& first = Enter("TavrinTdmPlugin:", {{"matchmakingTime", 27}});
    Pass(6);
    Enter("");
    Pass(5);
    EXPECT_EQ(first.Count("LoadLevel"), 0);
    Enter("");
    Pass(1.1);
    EXPECT_EQ(first.Count("LoadLevel"), 1);
}

// The countdown is short, since nobody else is searching. Those who have another room do not count, and clients close
// theirs in its last three seconds.
TEST_F(BattleWorld, WhoeverSearchesALittleLaterStillFindsTheRoom) {
    Captain& first = Enter("TavrinTdmPlugin:", {{"matchmakingTime", 27}});
    rooms::Client other;
    auto until = [&](auto done) { return Until([&] { return other.Dispatch(), done(); }); };
    other.Connect("127.0.0.1", host.Port(), "1.0", "other");
    ASSERT_TRUE(until([&] { return other.GetState() == rooms::State::Connected; }));
    other.Create({.name = "elsewhere"});
    ASSERT_TRUE(until([&] { return other.CurrentRoom() != nullptr; }));
    Pass(1.5);
    EXPECT_EQ(first.last["SetMatchmakingRemainTime"], R"({"Time":3})");
    for (double pause : {1.0, 0.8, 0.4}) {
        first.Room().SetFlags(false, false);
        Pass(pause);
        Enter("");
        EXPECT_EQ(first.Count("LoadLevel"), 0);
    }
    Pass(0.4);
    EXPECT_EQ(first.Count("LoadLevel"), 1);
    EXPECT_EQ(room->Players().Count(), 4);
}

// The others must not sit in front of the loaded level for as long as a match would keep his place.
TEST_F(BattleWorld, WhoeverIsLostWhileLoadingIsNotWaitedFor) {
    Captain& stays = Enter("TavrinTdmPlugin:");
    Captain& lost = Enter("");
    Pass(4.2);
    stays.Load(480);
    lost.Disconnect();
    ASSERT_TRUE(Until([&] { return !room->Players()[1].IsActive(); }));
    Pass(9);
    EXPECT_EQ(stays.Count("ReportNeedBotMmTier"), 0);
    Pass(1.5);
    SendBots();
    EXPECT_EQ(Bots().size(), 7u);
}

TEST_F(BattleWorld, WhoeverComesBackLearnsHowFarAZoneIsTaken) {
    Captain& stays = Enter("TavrinCtpPlugin:");
    Captain& other = Enter("");
    Pass(4.2);
    stays.Say(&ClientMessage::CapturePointParameters, {10, 10, 0, 5});
    for (Captain* captain : {&stays, &other}) captain->Load(480);
    Pass(0.2);
    SendBots();
    for (Captain* captain : {&stays, &other}) captain->Sail();
    Pass(5.2);
    other.Disconnect();
    ASSERT_TRUE(Until([&] { return !room->Players()[1].IsActive(); }));
    stays.Say(&ClientMessage::CapturePointPlayerEvent, {1, stays.vessel, true});
    Pass(5);
    stays.Say(&ClientMessage::CapturePointPlayerEvent, {1, stays.vessel, false});
    Pass(1);
    ASSERT_TRUE(other.ReconnectAndRejoin());
    ASSERT_TRUE(Until([&] { return other.CurrentRoom() != nullptr; }));
    other.Say(&ClientMessage::Reconnected, {other.ear.SequenceNo()});
    Settle();
    EXPECT_THAT(other.last["CapturePointProgressUpdate"], testing::HasSubstr(R"("CaptureProgress":0.4)"));
}

// By the real clock, as the server program runs it.
TEST(BattlePlugins, CountDownInRealTime) {
    rooms::Host host{{.port = 0}};
    AddBattlePlugins(host, [](const Guid&, const S::MatchEnd&, bool) {});
    Captain captain;
    auto until = [&](auto done) {
        for (int ms = 0; ms < 4'000 && !done(); ++ms) {
            host.Serve();
            captain.Dispatch();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return done();
    };
    captain.Connect("127.0.0.1", host.Port(), "1.0", "me");
    ASSERT_TRUE(until([&] { return captain.GetState() == rooms::State::Connected; }));
    captain.Create({.properties = {{"matchmakingTime", 1}}, .plugin = "TavrinStealthPlugin:2.0"});
    EXPECT_TRUE(until([&] { return captain.Count("SetMatchmakingRemainTime") >= 2; }));
    EXPECT_FALSE(captain.CurrentRoom()->IsOpen());
}

} // namespace server::battle
