// One full match of every mode and every way in which it can end.
#include "tests/server/battle/BattleWorld.h"

namespace server::battle {

struct Battle {
    const char* name;
    const char* plugin;
    // Becomes the room property C2. Round 9 also gives StartMatch its second argument of 100.
    int round;
    // The word class declares Modes here, as its definition comes only below and itself needs
    // Battle.
    std::function<void(class Modes&)> fight; // from the start to the end
    const char* how;
    // Team 0 first, then team 1, as in the FinishMatch text.
    int score[2];
    MatchResult first, second = MatchResult::None; // of the players; None: there is only one
};
void PrintTo(const Battle& battle, std::ostream* out) { *out << battle.name; }

class Modes : public BattleWorld, public testing::WithParamInterface<Battle> {
public:
    Captain& First() { return *captains[0]; }
    Captain& Second() { return *captains[1]; }
    // The first player reports the death whoever the killer is, and then names the killer's
    // vessel. The report of the death comes first, for it is what the kill is credited against.
    void Kill(Captain& killer, int victim, int team) {
        First().Die(victim, team);
        First().Say(&ClientMessage::ReportKill, {killer.vessel});
        Settle();
    }
    // Marks are fractions of the way to the end: with 0.5 in a match of 300 seconds a wave is due
    // at 150.
    void TellMarks(List<float> marks) { First().Say(&ClientMessage::CampaignMissionInfo, {SpecialShip, marks}); }
    void Wave(std::vector<int> ids) {
        Spawn(ids);
        for (int id : ids) First().Sail(1, id);
        Settle();
    }
    // Counts the requests since the start, not since the last call.
    int Asked() { return First().Count("BotsWaveRequest"); }
    using BattleWorld::Bots, BattleWorld::KillTeam, BattleWorld::Pass, BattleWorld::Settle;

    static void Clock(Modes& m) { m.Pass(480); }
    // With 480 seconds the second half starts at 240 and the last minute at 420. The kills fall at
    // 0, 250 and 430, which makes 10 + 30 against 20, the 40 to 20 of the table. The last Pass
    // runs over the end.
    static void TeamKills(Modes& m) {
        m.Kill(m.First(), m.Bots(1)[0], 1); // 10 in the first half
        m.Pass(250);
        m.Kill(m.Second(), m.Bots(0)[0], 0); // then 20
        m.Pass(180);
        m.Kill(m.First(), m.Bots(1)[1], 1); // and 30 in the last minute
        m.Pass(60);
    }
    // Team 0 has scored 10 before it is wiped out, yet the table expects 10 to 11: the team that
    // is left ends in front.
    static void TeamOut(Modes& m) {
        m.Kill(m.First(), m.Bots(1)[0], 1);
        m.KillTeam(0);
        m.First().Die(m.First().vessel, 0);
        m.Pass(0.2);
    }
    static void HoldZones(Modes& m) {
        m.First().Say(&ClientMessage::CapturePointPlayerEvent, {1, m.First().vessel, true});
        m.Pass(1);
        EXPECT_EQ(m.Second().last["CapturePointPlayersChange"],
                  fmt::format(R"({{"CapturePointId":1,"PlayerIds":[{}]}})", m.First().vessel));
        EXPECT_EQ(m.Second().Count("CapturePointProgressUpdate"), 2); // somebody came, and it moves
        // Now both teams are in the zone. One more update tells of the standstill, and two seconds
        // bring no other.
        m.Second().Say(&ClientMessage::CapturePointPlayerEvent, {1, m.Second().vessel, true});
        m.Pass(2);
        EXPECT_EQ(m.Second().Count("CapturePointProgressUpdate"), 3); // where it stands still from now on
        m.Second().Say(&ClientMessage::CapturePointPlayerEvent, {1, m.Second().vessel, false});
        m.Pass(0.5);
        EXPECT_EQ(m.Second().last["CapturePointProgressUpdate"],
                  R"({"CapturePointId":1,"OwnerTeamId":0,"CapturingTeamId":0,"CaptureProgress":1})");
        m.First().Say(&ClientMessage::CapturePointPlayerEvent, {2, m.First().vessel, true});
        // 100 points take 50 steps of 5 seconds, thus 250; the other 5 leave time to capture the
        // second zone.
        m.Pass(255); // two zones give 2 points every 5 seconds
    }
    static void GrabAll(Modes& m) {
        // The first list holds the times of the waves. The one of 5 has come after 6 seconds; the
        // one of 30 comes during the Pass(15) below, at 31.5 in all, and brings the fourth object.
        m.First().Say(&ClientMessage::GrabPointsSpawnTime, {{5, 30}, {3, 1}, {3, 2}, {2, 2}, {4, 1}});
        m.Pass(6);
        EXPECT_EQ(m.First().last["GrabPointsSpawnWave"].substr(0, 14), R"({"WaveSpawn":0)");
        // Both players announce the same objects, with 10 seconds to pick up and 15 points each.
        // Announcing twice does not double them: three make the 45 of the table.
        for (int id = 1; id <= 4; ++id) // the fourth is not there yet
            for (Captain* captain : {&m.First(), &m.Second()})
                captain->Say(&ClientMessage::GrabPointObjectAdd, {id, 10, 15});
        for (int id : {1, 2, 3}) m.First().Say(&ClientMessage::GrabPointPlayerEvent, {id, m.First().vessel, true});
        // Just short of the 10 seconds, so nothing may be picked up yet; one second later all
        // three are.
        m.Pass(9.5);
        EXPECT_EQ(m.First().Count("GrabPointObjectPickedUp"), 0);
        m.Pass(1);
        EXPECT_EQ(m.First().Count("GrabPointObjectPickedUp"), 3);
        m.Pass(15);
        // One second and 50 points, which beats 45 and ends the match for the second player.
        m.Second().Say(&ClientMessage::GrabPointObjectAdd, {4, 1, 50});
        m.Second().Say(&ClientMessage::GrabPointPlayerEvent, {4, m.Second().vessel, true});
        m.Pass(2);
    }
    static void Survive(Modes& m) {
        m.Pass(0.2);
        EXPECT_EQ(m.First().last["BotsWaveRequest"], R"({"Wave":0})");
        m.Pass(5); // the client counts down
        m.Wave({500, 501});
        m.Pass(30);
        EXPECT_EQ(m.Asked(), 1);
        m.KillTeam(1);
        m.Pass(1);
        EXPECT_EQ(m.First().last["BotsWaveRequest"], R"({"Wave":1})");
        // Time counts up here: 0.2 + 5 + 30 + 1 gives 36. Two ships at 7 points make 14.
        EXPECT_EQ(m.First().last["UpdateMatchTimer"],
                  R"({"Time":36,"Team0Score":14,"Team1Score":0,"SuddenDeath":false})");
        m.First().Die(m.First().vessel, 0);
        m.Pass(0.2);
    }
    // The mark of 0.5 lies at 150 of 300 seconds, so 149 asks for nothing and 151 does. Another
    // 150 passes the end, and here running out the clock wins.
    static void GuardTheShip(Modes& m) {
        m.TellMarks({0.5f});
        m.Wave({500});
        m.Pass(149);
        EXPECT_EQ(m.Asked(), 0);
        m.Pass(2);
        EXPECT_EQ(m.First().last["BotsWaveRequest"], R"({"Wave":0})");
        m.Pass(150);
    }
    // Serves both the guard and the escort mode. With no marks given, the loss of the ship alone
    // decides.
    static void LoseTheShip(Modes& m) {
        m.TellMarks({});
        m.Wave({500});
        m.First().Sail(1, SpecialShip); // the level made it
        m.First().Die(SpecialShip, 0);
        m.Pass(0.2);
    }
    static void BeatTheBoss(Modes& m) {
        m.TellMarks({0.5f});
        m.Wave({500});
        m.KillTeam(1);
        m.Pass(0.2);
        m.Wave({SpecialShip, 501});
        m.Pass(10);
        // The 100 is the worth of this ship; with 7 for ship 500 it makes 107. Ship 501 is still
        // afloat, so the boss alone ends the battle.
        m.First().Die(SpecialShip, 1, 100);
        m.Pass(0.2);
    }
    static void PlayerDies(Modes& m) {
        m.First().Die(m.First().vessel, 0);
        m.Pass(0.2);
    }
    // Way is made only under escort: 40 less 2 gives 38, the 60 seconds alone add nothing, and the
    // next 20 carry it past the mark at 50 of 100. The last 50 bring it to the end. Did the ship
    // sail alone, the second wave would be asked for during the 60.
    static void EscortToTheEnd(Modes& m) {
        m.TellMarks({0, 0.5f});
        m.Pass(0.2);
        EXPECT_EQ(m.First().last["BotsWaveRequest"], R"({"Wave":0})");
        m.Wave({500});
        m.First().Say(&ClientMessage::EscortObjectPlayerEvent, {m.First().vessel, true});
        m.Pass(40); // 2 of them until the ship trusts its escort
        EXPECT_EQ(m.Asked(), 1);
        m.First().Say(&ClientMessage::EscortObjectPlayerEvent, {m.First().vessel, false});
        m.Pass(60);
        EXPECT_EQ(m.Asked(), 1);
        m.First().Say(&ClientMessage::EscortObjectPlayerEvent, {m.First().vessel, true});
        m.Pass(20);
        EXPECT_EQ(m.First().last["BotsWaveRequest"], R"({"Wave":1})");
        m.Pass(50);
    }
    static void CollectAll(Modes& m) {
        for (int id : {0, 1}) m.First().Say(&ClientMessage::StealthPickupObjectAdd, {id});
        // Object 1 is told twice and 7 was never announced. If either counted, both objects would
        // seem collected and the match would end too early.
        for (int id : {1, 1, 7}) m.First().Say(&ClientMessage::StealthPickupObjectPickedUp, {id});
        m.Pass(1);
        EXPECT_EQ(m.First().Count("FinishMatch"), 0);
        m.First().Say(&ClientMessage::StealthPickupObjectPickedUp, {0});
        m.Pass(0.2);
    }
    static void BeatAllGuards(Modes& m) {
        m.TellMarks({0});
        m.Pass(0.2);
        m.Wave({500, 501});
        m.KillTeam(1);
        m.Pass(0.2);
    }
};

constexpr auto Win = MatchResult::Win, Lose = MatchResult::Lose, Draw = MatchResult::Draw;
// Rows without a second result are missions for one player. The same end can mean different
// things: BY_TIMER wins for Guard, loses for Skirmish and is a draw for two teams without points.
const Battle Battles[] = {
    {"TeamKills", "TavrinTdmPlugin:", 2, Modes::TeamKills, "BY_TIMER", {40, 20}, Win, Lose},
    {"TeamPeace", "TavrinTdmPlugin:", 2, Modes::Clock, "BY_TIMER", {0, 0}, Draw, Draw},
    {"TeamOut", "TavrinTdmPlugin:", 2, Modes::TeamOut, "BY_ELIMINATION", {10, 11}, Lose, Win},
    {"Capture", "TavrinCtpPlugin:", 8, Modes::HoldZones, "BY_SUCCESS", {100, 0}, Win, Lose},
    {"Grab", "TavrinGrabPointsPlugin:", 14, Modes::GrabAll, "BY_SUCCESS", {45, 50}, Lose, Win},
    {"Survival", "TavrinSurvivalPlugin:", 5, Modes::Survive, "BY_DEFEAT", {14, 0}, Lose},
    {"Guard", "TavrinGuardPlugin:", 10, Modes::GuardTheShip, "BY_TIMER", {0, 0}, Win},
    {"GuardShipLost", "TavrinGuardPlugin:", 10, Modes::LoseTheShip, "BY_SHIP_KILL", {0, 0}, Lose},
    {"SkirmishTimer", "TavrinSkirmishPlugin:", 11, Modes::Clock, "BY_TIMER", {0, 0}, Lose},
    {"SkirmishDefeat", "TavrinSkirmishPlugin:", 11, Modes::PlayerDies, "BY_DEFEAT", {0, 0}, Lose},
    {"Boss", "TavrinSkirmishPlugin:", 12, Modes::BeatTheBoss, "BY_SHIP_KILL", {107, 0}, Win},
    {"Escort", "TavrinEscortPlugin:", 9, Modes::EscortToTheEnd, "BY_SUCCESS", {0, 0}, Win},
    {"EscortShipLost", "TavrinEscortPlugin:", 9, Modes::LoseTheShip, "BY_SHIP_KILL", {0, 0}, Lose},
    {"StealthPickups", "TavrinStealthPlugin:", 13, Modes::CollectAll, "BY_SUCCESS", {0, 0}, Win},
    {"StealthGuards", "TavrinStealthPlugin:", 13, Modes::BeatAllGuards, "BY_ELIMINATION", {14, 0}, Win},
};
INSTANTIATE_TEST_SUITE_P(Battle, Modes, testing::ValuesIn(Battles), [](auto& info) { return info.param.name; });

TEST_P(Modes, RunToTheirEnd) {
    const Battle& battle = GetParam();
    // Decides the number of players, the length of the match and whether a second result is looked
    // up.
    bool isMission = battle.second == MatchResult::None;
    Enter(battle.plugin, {{"C2", battle.round}});
    if (!isMission) Enter("");
    StartMatch(isMission ? 300 : 480, battle.round == 9 ? 100 : 0);
    battle.fight(*this);
    // Doubled braces are fmt's way to write single ones, so the result is plain JSON.
    EXPECT_EQ(Finish(), fmt::format(R"({{"Team0Score":{},"Team1Score":{},"BattleEndType":"{}"}})", battle.score[0],
                                    battle.score[1], battle.how));
    // Results are looked up a little after the finish, and at() throws if an account has none.
    Pass(1.1);
    EXPECT_EQ(results.at(First().account).Result, battle.first);
    if (!isMission) {
        EXPECT_EQ(results.at(Second().account).Result, battle.second);
    }
}

} // namespace server::battle
