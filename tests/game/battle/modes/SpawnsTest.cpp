/*
 * Checks where vessels begin a battle: how a seed divides the marks between two teams, how the
 * marks are laid on a ring, and which point a vessel is given. The first two tests use a tiny
 * level built from text in a headless engine. The others play a battle through Referee and move
 * the player about, to occupy or free points or to watch them from above, before they ask the
 * spawn system or look at where bots appeared.
 */
#include "engine/templates/Templates.h"
#include "game/battle/bots/BotSight.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/battle/spawns/SeededRandom.h"
#include "tests/game/battle/modes/Referee.h"

#include <gtest/gtest.h>
#include <set>

namespace spawns {

// Stored, so that nothing waits for a room.
Ref<JX_SpawnSystem> SmallLevel() {
    return engine::Templates::FromText(R"(
        <object name="Level">
          <JX_SpawnSystem><list field="GameTypes"><item gameType="TQ_TEAMDEATHMATCH" spawnRoot="#Marks"/></list></JX_SpawnSystem>
          <object name="Marks">
            <object name="TeamA1" pos="0,-7,0"/>
            <object name="TeamB1"/><object name="TeamA_not_TeamB"/><object name="Rock"/>
          </object>
        </object>)")
        ->Find<JX_SpawnSystem>();
}

// Joins the names in list order, so a comparison with the result checks the order of the points
// too.
String NamesOf(const List<Ref<JX_SpawnPoint>>& points) {
    String names = "";
    for (const Ref<JX_SpawnPoint>& spawn : points) names = names + spawn->point->Owner().Name() + " ";
    return names.Trim();
}

TEST(Spawns, TheSeedDealsTheSidesAlikeOnAllClients) {
    engine::Headless app;
    auto sideOfTeam = [](int team, int32_t seed) {
        // A fresh level for each deal, so that Setup does not work on marks already dealt.
        Ref<JX_SpawnSystem> level = SmallLevel();
        level->GameTypes[0]->Setup(seed);
        return NamesOf(level->GameTypes[0]->GetSpawnPoints(team, 0));
    };
    std::set<std::pair<String, String>> deals;
    for (int32_t seed : {1, 2, 3, 4, 5, 6, 7, 8, 2'000'000'000, INT32_MAX}) {
        // The set keeps distinct deals. Ten seeds must leave exactly two, so both ways round have
        // to occur and no third may.
        deals.emplace(sideOfTeam(0, seed), sideOfTeam(1, seed));
        EXPECT_EQ(sideOfTeam(0, -seed), sideOfTeam(0, seed));
    }
    // TeamA_not_TeamB goes with TeamA although its name holds both, and Rock belongs to neither
    // side.
    const String a = "TeamA1 TeamA_not_TeamB", b = "TeamB1";
    EXPECT_EQ(deals, (std::set<std::pair<String, String>>{{a, b}, {b, a}}));
    // The negative of INT32_MIN does not fit in 32 bits, so this seed has to be treated like
    // INT32_MAX.
    EXPECT_EQ(SeededRandom(INT32_MIN).Next(), SeededRandom(INT32_MAX).Next());
}

TEST(Spawns, PointsAreDealtOutOnARing) {
    engine::Headless app;
    Ref<JX_SpawnSystem> level = SmallLevel();
    level->DistributeSpawnPoints();
    engine::Transform& marks = *level->GameTypes[0]->_spawnRoot;
    // The ring has a radius of 200 and keeps the mark's own height of -7. The second of the four
    // marks lies a quarter turn on, at x = 200, and faces the centre along -x.
    EXPECT_LT(Distance(marks.Child(0).Position(), Vec3(0, -7, 200)), 0.01f);
    EXPECT_LT(Distance(marks.Child(1).Position(), Vec3(200, 0, 0)), 0.01f);
    EXPECT_LT(Distance(marks.Child(1).Forward(), Vec3(-1, 0, 0)), 0.01f);
}

TEST(Spawns, InATeamBattleAVesselTakesAFreePointOfItsSideOrTheChosenOne) {
    Ref<Referee> battle = New<Referee>("team");
    battle->Play(1);
    JX_SpawnSystem& system = *JX_SpawnSystem::Instance;
    int team = Referee::Player().GetTeam();
    List<Ref<JX_SpawnPoint>> side = system.CurrentSpawnMatchType()->GetSpawnPoints(team, 0);
    ASSERT_EQ(side.Count(), 4);

    Referee::ClearTheField(); // the three mates lie on the first three points
    // The player takes the fourth point, so the side has no free one left and the list falls back
    // to its four points instead of being empty.
    Referee::Put(Referee::Player(), side[3]->point->Position());
    EXPECT_EQ(system.CurrentSpawnMatchType()->GetVacantSpawnPoints(team, 0).Count(), 4); // never the other side's
    // Moving the player away frees the fourth point. It is now the single free one, which makes
    // the random choice predictable; the id 17, beyond the side's four, leads to it too.
    Referee::Put(Referee::Player(), {0, -130, 0});
    EXPECT_EQ(system.GetSelectedOrRandomSpawnPoint(team, 0), side[3]->point);
    EXPECT_EQ(system.GetSpawnPointById(team, 17, 5), side[3]->point);
    EXPECT_EQ(system.GetSpawnPointById(team, 999, 0)->Owner().Name(), "Start");

    // From -1, meaning nothing chosen, the next point is 0. It is given out although a mate lies
    // on it, so a choice outranks vacancy. Stepping back from 0 wraps round to 3.
    system.SelectSpawnPoint(-1);
    system.NextSpawnPoint();
    EXPECT_EQ(system.GetSelectedOrRandomSpawnPoint(team, 3), side[0]->point);
    system.PrevSpawnPoint();
    EXPECT_EQ(system.CurrentSpawnPoint(), 3);
    system.Reset();
    EXPECT_EQ(system.CurrentSpawnPoint(), -1);
}

TEST(Spawns, AMissionsFirstWaveLeavesTheStartToThePlayer) {
    Ref<Referee> battle = New<Referee>("c1_m0_easy");
    EXPECT_LT(Distance(Referee::Player().Place().Position(), Vec3(30, -135, 380)), 5);
    ASSERT_EQ(Referee::Living(1).Count(), 2);
    for (const Ref<PlayerController>& enemy : Referee::Living(1))
        EXPECT_GT(Distance(enemy->Place().Position(), Referee::Player().Place().Position()), 650);
}

TEST(Spawns, AWaveKeepsAwayFromAPlayerWhoSeesEveryPoint) {
    Ref<Referee> battle = New<Referee>("survival", "levelCTP05");
    Vec3 aboveStart(30, -25, 380);
    for (int boats : {1, 2}) { // the first two waves
        // The player is put back at every turn, so the view from above the start holds while the
        // wave is chosen. The second pass waits for two boats, after the first wave was sunk at
        // the end of the first pass.
        battle->PlayUntil([&] { return Referee::Living(1).Count() == boats; },
                          [&] { Referee::Put(Referee::Player(), aboveStart); });
        battle->Game.App().Frames(5); // they are placed
        for (const Ref<PlayerController>& enemy : Referee::Living(1)) {
            Vec3 place = enemy->Place().Position();
            EXPECT_LT(place.Length(), 1000) << "it is at a station";
            // Either is enough: more than 600 away, or hidden from the player's view.
            EXPECT_TRUE(Distance(place, aboveStart) > 600 || !BotSight::IsClear(aboveStart, place));
        }
        Referee::SinkEnemies();
    }
}

} // namespace spawns
