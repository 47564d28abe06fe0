// Every mode and every mission, through the real client and servers: from the search to the result in the inbox and
// back to the hangar.
#include "engine/core/Scenes.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/modes/missions/EscortObject.h"
#include "game/battle/modes/survival/SurviveGameMode.h"
#include "game/battle/pickups/StealthPickupObject.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "tests/game/battle/modes/Referee.h"

#include <gtest/gtest.h>

namespace matches {

// Plays one battle per table row: a turn function steers it until it is over, then the end type,
// the result in the inbox and the results found in the hangar are compared with the row. A turn is
// called again and again, so it keeps no state and looks up afresh what is alive or free at that
// moment. Turns that sink the player or the special ship to lose set Heals to false first. SinkAll
// only gives SinkEnemies the signature that the table's function pointer needs.
void SinkAll(Referee&) { Referee::SinkEnemies(); }

void Wait(Referee&) {}

// Until the boss arrives there is no special ship, and clearing the waves brings it on. From then
// on it alone is attacked, so the battle ends by its loss and not by elimination.
void SinkTheBossFirst(Referee&) {
    if (Ref<PlayerController> boss = Referee::SpecialShip())
        Referee::Sink(*boss);
    else
        Referee::SinkEnemies();
}

void LoseTheShip(Referee& battle) {
    battle.Heals = false;
    if (Ref<PlayerController> ship = Referee::SpecialShip()) Referee::Sink(*ship);
}

void GoDown(Referee& battle) {
    battle.Heals = false;
    Referee::Sink(Referee::Player());
}

void GoDownInTheThirdWave(Referee& battle) {
    if (engine::Scenes::Find<SurviveGameMode>()->CurrentWave() < 3)
        Referee::SinkEnemies();
    else
        GoDown(battle);
}

void TakeZones(Referee&) {
    Referee::ClearTheField();
    // Picks the first zone that is neutral or hostile; once all are held, the player stays put.
    auto zone = CapturePoint::Instances.Find([](auto& one) { return one->OwnerTeam() != Referee::Player().GetTeam(); });
    if (zone) Referee::Put(Referee::Player(), zone->Place().Position());
}

void GrabPoints(Referee&) {
    Referee::ClearTheField();
    if (!PointForGrab::Instances.IsEmpty())
        Referee::Put(Referee::Player(), PointForGrab::Instances.First()->Place().Position());
}

void StayWithTheShip(Referee&) {
    Referee::SinkEnemies();
    Referee::Put(Referee::Player(), EscortObject::Instance->Place().Position() + Vec3(0, 45, 0));
}

void CollectPickups(Referee&) {
    for (const Ref<StealthPickupObject>& pickup : engine::Scenes::All<StealthPickupObject>())
        if (pickup->Owner().ChildNamed("Look")->IsActive())
            return Referee::Put(Referee::Player(), pickup->Place().Position());
}

struct Match {
    const char* what;
    void (*turn)(Referee&);
    const char* end;
    S::MatchResult result;
    bool isRegistered = true; // a lost mission leaves no trace
};

// GoogleTest finds this by argument lookup and prints the row's name on a failure instead of its
// raw bytes.
void PrintTo(const Match& match, std::ostream* out) { *out << match.what; }

using enum S::MatchResult;
// Running out of time loses a skirmish but wins a guard mission, as the two Wait rows show. A lost
// survival is still registered, unlike a lost mission.
const Match Matches[] = {
    {"team", SinkAll, "BY_ELIMINATION", Win},
    {"capture", TakeZones, "BY_SUCCESS", Win},
    {"grab", GrabPoints, "BY_SUCCESS", Win},
    {"survival", GoDownInTheThirdWave, "BY_DEFEAT", Lose},
    {"c1_m0_easy", SinkAll, "BY_ELIMINATION", Win},           // skirmish
    {"c1_m0_medium", Wait, "BY_TIMER", Lose, false},          // skirmish
    {"c1_m1_easy", SinkAll, "BY_ELIMINATION", Win},           // guard
    {"c1_m1_medium", Wait, "BY_TIMER", Win},                  // guard
    {"c1_m2_easy", GoDown, "BY_DEFEAT", Lose, false},         // skirmish
    {"c1_m3_easy", StayWithTheShip, "BY_SUCCESS", Win},       // escort
    {"c1_m4_easy", SinkTheBossFirst, "BY_SHIP_KILL", Win},    // boss
    {"c2_m0_easy", CollectPickups, "BY_SUCCESS", Win},        // stealth
    {"c2_m0_medium", SinkAll, "BY_ELIMINATION", Win},         // stealth
    {"c2_m1_easy", LoseTheShip, "BY_SHIP_KILL", Lose, false}, // guard
    {"c2_m2_easy", LoseTheShip, "BY_SHIP_KILL", Lose, false}, // escort
    {"c2_m3_medium", SinkAll, "BY_ELIMINATION", Win},         // skirmish
    {"c2_m4_hard", SinkTheBossFirst, "BY_SHIP_KILL", Win},    // boss
};

struct WholeMatch : testing::TestWithParam<Match> {};

TEST_P(WholeMatch, EndsAsItsRulesSay) {
    const Match& match = GetParam();
    Ref<Referee> battle = New<Referee>(match.what);
    battle->PlayUntil([&] { return battle->IsOver(); }, [&] { match.turn(*battle); });
    EXPECT_EQ(battle->Finish->BattleEndType, match.end);
    EXPECT_EQ(battle->ResultInInbox(), match.result);
    if (!match.isRegistered) { // the banner tells what was lost
        // The remaining unregistered rows play LoseTheShip; a new one with another turn needs its
        // own text here.
        const char* reason = match.turn == Wait     ? "Time ran out"
                             : match.turn == GoDown ? "Your boat was sunk"
                                                    : "The ship was sunk";
        battle->Game.Play(Format("wait text:\"{}\"", reason));
    }
    ASSERT_TRUE(battle->ReturnsToHangar());

    const auto& results = battle->Game.Get<BattleResultsModule>()->Results();
    // The bool compares as 1 or 0, and the ASSERT keeps First() from an empty list.
    ASSERT_EQ(results ? results.Count() : 0, match.isRegistered);
    if (match.isRegistered) {
        EXPECT_EQ(results.First()->Win, match.result == Win);
    }
}

// GoogleTest allows only letters, digits and underscores in these names, and each name just once,
// so a mission cannot have two rows.
INSTANTIATE_TEST_SUITE_P(Modes, WholeMatch, testing::ValuesIn(Matches),
                         [](const auto& test) { return std::string(test.param.what); });

} // namespace matches
