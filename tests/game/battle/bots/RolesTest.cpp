// What bots decide. That they also get there is what `spar` shows.
#include "engine/physics/Body.h"
#include "engine/templates/Assets.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/bots/BotBehaviourHolder.h"
#include "game/battle/bots/BotMovementBehaviourSwitcher.h"
#include "game/battle/bots/BotTargetSelectBehaviourBasic.h"
#include "game/battle/bots/roles/BotMovementBehaviourStealthByPath.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/capture/CapturePointsController.h"
#include "game/battle/modes/grab/GrabPointsController.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/targeting/Targetable.h"
#include "game/battle/vessels/FireableBase.h"
#include "game/battle/vessels/ShipBase.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>
#include <set>

namespace rolesTest {

using Role = S::BotMovementType;
using enum BehaviourPrioritet;

Vec3 GoalAs(Role role, PlayerController& bot) {
    BotBehaviour& driver = *bot.CurrentBotBehaviour();
    driver.ChangeBotMovementType(role);
    return driver.CurrentBotMovementBehaviour()->GetTarget(driver);
}

Role ChooseRole(PlayerController& bot) {
    BotBehaviour& driver = *bot.CurrentBotBehaviour();
    driver.ChangeBotMovementType(driver.CurrentBotMovementBehaviourSwitcher()->GetMovementType(bot));
    return driver.BotMovementType();
}

TEST(BotRoles, EachHeadsForItsOwnGoal) {
    StillBattle battle({.what = "capture"});
    PlayerController& bot = *battle.enemy;
    battle.Run(1); // it sees the player, 200 ahead
    Vec3 player = battle.me->Place().Position(), zone = CapturePointsController::CapturePoints[2]->Place().Position();
    Vec3 ahead = bot.CurrentBotBehaviour()->Lane().Middle().value_or(bot.Place().Position()); // where one sails out to
    Vec3 playersSpawn(0, -120, bot.SpawnSystem()->GetRandomSpawnPoint(battle.me->GetTeam(), 0)->Position().z);
    const struct {
        Role role;
        bool sees;
        Vec3 around;
        float least, most;
        BehaviourPrioritet priority;
    } cases[] = {{Role::Killer, false, player, 0, 0, Attack},
                 {Role::CrazyKiller, true, player, 140, 140, Attack},
                 {Role::Escort, true, player, 0, 0, Attack},
                 {Role::Guard, true, player, 0, 0, Attack},
                 {Role::Guard, false, player - Vec3(0, 100, 0), 140, 140, Movement},
                 {Role::Aggressive, true, player, 0, 0, Attack},
                 {Role::Aggressive, false, playersSpawn, 0, 550, Movement},
                 {Role::Pusher, true, zone, 10, 100, Movement},
                 {Role::Passive, true, zone, 10, 100, Movement}, // the level's wall hides the zone
                 {Role::StealthByPath, true, ahead, 0, 140, OnlyMovement}};
    for (const auto& one : cases) {
        SCOPED_TRACE(fmt::format("{}, sees: {}", EnumText(one.role), one.sees));
        bot.TargetableSearcher()->BotTarget = battle.me->Ship();
        bot.TargetableSearcher()->BotVisibleTarget = one.sees ? battle.me->Ship() : nullptr;
        float distance = Distance(GoalAs(one.role, bot), one.around);
        EXPECT_GE(distance, one.least - 0.1f);
        EXPECT_LE(distance, one.most + 0.1f);
        EXPECT_EQ(bot.CurrentBotBehaviour()->BehaviourPrioritet(), one.priority);
    }

    battle.Hit(battle.me, battle.enemy, 0.1f);
    EXPECT_EQ(GoalAs(Role::StealthByPath, bot), battle.me->Place().Position()) << "a sentry that is shot hunts";
    EXPECT_TRUE(bot.CurrentBotBehaviour()->TargetInWeaponRange);
}

TEST(BotRoles, ARaiderWhoFindsNobodyAtTheEnemysSpawnGoesOnToAZone) {
    StillBattle battle({.what = "capture"});
    PlayerController& bot = *battle.enemy;
    auto isAtAZone = [](Vec3 goal) {
        return CapturePointsController::CapturePoints.Any(
            [&](const auto& zone) { return Distance(zone->Place().Position(), goal) < 100; });
    };
    bot.TargetableSearcher()->BotTarget = nullptr;
    Vec3 goal = GoalAs(Role::Aggressive, bot);
    ASSERT_FALSE(isAtAZone(goal));
    for (int legs = 0; legs < 10 && !isAtAZone(goal); legs++) {
        bot.Rigidbody()->Teleport(goal);
        goal = GoalAs(Role::Aggressive, bot);
    }
    EXPECT_TRUE(isAtAZone(goal));
}

TEST(BotRoles, AHurtBotGoesBehindRockAndComesBack) {
    StillBattle battle;
    PlayerController& bot = *battle.enemy;
    Vec3 player(-140, -140, -430); // in the middle lane, beside a reef
    battle.me->Rigidbody()->Teleport(player);
    bot.Rigidbody()->Teleport({-170, -140, -130}, Quat::Euler({0, 180, 0}));
    bot.Find<PlayerInput>()->SetEnabled(true);
    bot.TargetableSearcher()->SetEnabled(true);
    BotBehaviour& driver = *bot.CurrentBotBehaviour();
    driver.ChangeBotMovementType(Role::Killer);
    auto isInSight = [&] { return BotSight::IsClear(player, bot.Place().Position()); };
    ASSERT_TRUE(battle.game.Until([&] { return driver.HoldsPosition(); }, 5)) << "a whole one stands and fights";
    ASSERT_TRUE(isInSight());

    battle.Hit(battle.me, battle.enemy, 0.3f);
    ASSERT_TRUE(battle.game.Until([&] { return !isInSight(); }, 12));
    battle.Run(5);
    EXPECT_FALSE(isInSight());
    EXPECT_TRUE(battle.game.Until(isInSight, 30));
}

TEST(BotRoles, AFightMovesAroundTheEnemy) {
    StillBattle battle;
    PlayerController& bot = *battle.enemy;
    battle.me->Rigidbody()->Teleport({60, -140, -480}); // in open water
    bot.Rigidbody()->Teleport({40, -140, -240}, Quat::Euler({0, 180, 0}));
    bot.Find<PlayerInput>()->SetEnabled(true);
    bot.TargetableSearcher()->SetEnabled(true);
    BotBehaviour& driver = *bot.CurrentBotBehaviour();
    driver.ChangeBotMovementType(Role::Killer);
    auto fights = [&] { return driver.HoldsPosition(); };
    ASSERT_TRUE(battle.game.Until(fights, 5));
    for (int stations = 0; stations < 3; ++stations) {
        Vec3 before = bot.Place().Position();
        battle.me->Ship()->Fireable()->ResetHealth(); // it must not be sunk meanwhile
        ASSERT_TRUE(battle.game.Until([&] { return !fights(); }, 20));
        ASSERT_TRUE(battle.game.Until(fights, 40));
        EXPECT_GT(Distance(bot.Place().Position(), before), 20);
        EXPECT_TRUE(BotSight::IsClear(battle.me->Place().Position(), bot.Place().Position()));
    }
}

TEST(BotRoles, MatesSailOutOnLanesOfTheirOwn) {
    StillBattle battle;
    battle.me->Rigidbody()->Teleport(battle.me->GetSpawnPoint()->Position());
    std::set<float> lanes;
    for (const auto& mate : battle.mates) {
        mate->Find<PlayerInput>()->SetEnabled(true);
        battle.Run(0.5f);
        lanes.insert(mate->CurrentBotBehaviour()->Lane().Middle().value_or(Vec3()).x);
    }
    EXPECT_GE(lanes.size(), 2u);
}

TEST(BotRoles, ATeamOfBotsKeepsAPusherAndSendsMoreWhenItIsBehind) {
    StillBattle battle({.what = "capture"});
    for (const auto& bot : battle.enemies) bot->CurrentBotBehaviour()->ChangeBotMovementType(Role::Killer);
    auto choose = [&](size_t index) { return ChooseRole(*battle.enemies[index]); };
    EXPECT_EQ(choose(0), Role::Pusher);
    EXPECT_EQ(choose(1), Role::Killer);

    CapturePoint& taken = *CapturePointsController::CapturePoints[0];
    battle.me->Rigidbody()->Teleport(taken.Place().Position());
    ASSERT_TRUE(battle.game.Until([&] { return taken.OwnerTeam() == battle.me->GetTeam(); }, 60));
    battle.enemies[1]->Rigidbody()->Teleport(CapturePointsController::CapturePoints[2]->Place().Position());
    EXPECT_EQ(choose(1), Role::Pusher) << "it is the closest to a zone";

    for (const auto& bot : battle.enemies) bot->CurrentBotBehaviour()->ChangeBotMovementType(Role::Pusher);
    EXPECT_NE(choose(0), Role::Pusher) << "four are too many";
}

TEST(BotRoles, InAGrabMatchThePointsDecideWhoPushes) {
    StillBattle battle({.what = "grab"}, [] { SharedLogicCommand::ExperienceModule::SetLevel(10); });
    ASSERT_TRUE(battle.game.Until([] { return GrabPointsController::PointsForGrab.Count() == 3; }, 30));
    std::vector<Ref<PointForGrab>> points;
    for (const auto& point : GrabPointsController::PointsForGrab) points.push_back(point.key);
    for (const auto& bot : battle.enemies) bot->CurrentBotBehaviour()->ChangeBotMovementType(Role::Killer);
    PlayerController &first = *battle.enemies[0], &second = *battle.enemies[1];
    EXPECT_EQ(ChooseRole(first), Role::Pusher);
    second.Rigidbody()->Teleport(points[1]->Place().Position() + Vec3(0, 90, 0));
    EXPECT_EQ(ChooseRole(second), Role::Killer) << "its team is not behind";

    battle.me->Rigidbody()->Teleport(points[0]->Place().Position());
    ASSERT_TRUE(battle.game.Until([&] { return points[0]->OwnerTeam() == battle.me->GetTeam(); }, 60));
    EXPECT_EQ(ChooseRole(second), Role::Pusher) << "it is the closest to a point";

    for (const auto& bot : battle.enemies) bot->CurrentBotBehaviour()->ChangeBotMovementType(Role::Pusher);
    EXPECT_NE(ChooseRole(first), Role::Pusher) << "three at most, though this level allows four for zones";

    ASSERT_TRUE(battle.me->CurrentBotBehaviour()->IsInObjective());
    ASSERT_TRUE(battle.game.Until([&] { return !points[0]->Owner().IsActive(); }, 30));
    EXPECT_FALSE(battle.me->CurrentBotBehaviour()->IsInObjective()) << "it was grabbed";
}

TEST(BotRoles, GoodBotsGangUpOnTheWoundedAndAimWorseFromAfar) {
    StillBattle battle;
    auto holder = engine::Assets::Data<BotBehaviourHolder>("BotBehaviourHolder");
    Ref<PlayerController> wounded = battle.mates[0];
    const Ref<Targetable> candidates[] = {battle.me->Find<Targetable>(), wounded->Find<Targetable>()};
    auto choice = [&](int level) {
        return holder->GetTargetSelectBehaviour(level)->SelectAttackTarget(candidates, *battle.enemy)->Player();
    };
    battle.Hit(battle.enemy, wounded, 0.6f);
    battle.Hit(wounded, battle.enemy, 0.1f);
    EXPECT_EQ(choice(1), battle.me);
    EXPECT_EQ(choice(25), wounded);

    auto novice = holder->GetTargetSelectBehaviour(1).As<BotTargetSelectBehaviourBasic>();
    for (float distance : {0.f, 500.f, 3000.f}) {
        float widest = 0, limit = novice->AimingAccuracyRadius * std::min(distance / 1000, 1.f);
        for (int shot = 0; shot < 50; ++shot)
            widest = std::max(widest, novice->TransformTargetPointForBot({0, 0, distance}, {}, *battle.enemy).Length());
        EXPECT_NEAR(widest, limit * 0.9f, limit * 0.1f);
    }
}

TEST(BotRoles, EveryVesselGetsItsTurnFourTimesASecond) {
    StillBattle battle; // at 30 frames a second, two physics steps a frame
    BotBehaviour& driver = *battle.enemy->CurrentBotBehaviour();
    for (driver.PathUpdateGroupId = 0; driver.PathUpdateGroupId < BotBehaviour::UpdateGroups;
         ++driver.PathUpdateGroupId) {
        int turns = 0;
        for (int frame = 0; frame < 30; ++frame) {
            battle.game.App().Frames();
            turns += driver.ShouldUpdate();
        }
        EXPECT_EQ(turns, 4) << "group " << driver.PathUpdateGroupId;
    }
    driver.PathUpdateGroupId = 0;
}

TEST(BotRoles, ASentryNoticesByDegreesAndForgetsSlowly) {
    using enum BotAwareStatus;
    constexpr float Nobody = INFINITY;
    const struct {
        const char* what;
        float noise, targetDistance, seconds;
        BotAwareStatus status;
        float indicator;
    } course[] = {{"quiet", 0, Nobody, 5, Unaware, 0},
                  {"a boat in sight, but far", 0, 500, 5, Unaware, 0},
                  {"a boat close by", 0, 200, 11.25f, Unaware, 0.5f},
                  {"noise", 2.5f, Nobody, 13 / 3.f, Aware, 0.5f},
                  {"quiet, while it still listens", 0, 700, 8, Aware, 0.5f},
                  {"now the far boat counts", 0, 500, 2.5f, Alarm, 1},
                  {"quiet again", 0, Nobody, 13.5f, Aware, 0.5f},
                  {"long quiet", 0, Nobody, 30, Unaware, 0}};
    BotAwareness sentry;
    for (const auto& step : course) {
        for (int i = 0; i < 200; ++i) sentry.UpdateNoisePoints(step.noise, step.targetDistance, step.seconds / 200);
        EXPECT_EQ(sentry.Status(), step.status) << step.what;
        EXPECT_NEAR(sentry.Indicator(), step.indicator, 0.02f) << step.what;
    }
}

TEST(BotStation, APauseInTheFightIsNoReasonToStay) {
    StillBattle battle;
    Vec3 zone = CapturePointsController::CapturePoints[1]->Place().Position();
    battle.me->Rigidbody()->Teleport(zone);
    battle.enemy->Rigidbody()->Teleport(zone + Vec3(0, 0, 200));
    BotStation station;
    int seconds = 0;
    for (; seconds < 30 && !station.Cell(); ++seconds) {
        battle.Run(1);
        station.Update(*battle.enemy, battle.me->Ship(), seconds % 5 != 0);
    }
    EXPECT_GE(seconds, 10);
    EXPECT_LE(seconds, 20);
}

TEST(BotStation, MatesWhoLieSideBySideInAZonePartWithoutLeavingIt) {
    StillBattle battle({.what = "capture"});
    const Ref<CapturePoint>& zone = CapturePointsController::CapturePoints[1];
    const Ref<PlayerController>&mate = battle.enemies[0], &vessel = battle.enemies[1];
    Vec3 middle = zone->Place().Position();
    battle.me->Rigidbody()->Teleport(middle + Vec3(0, 0, 200));
    mate->Rigidbody()->Teleport(middle);
    vessel->Rigidbody()->Teleport(middle + Vec3(20, 0, 0));
    battle.Run(1);
    ASSERT_EQ(vessel->CurrentCapturePoint(), zone);
    BotStation station;
    station.Update(*vessel, battle.me->Ship(), true);
    ASSERT_TRUE(station.Cell());
    EXPECT_LT(Distance(station.Cell()->worldPosition, middle), 90);
    EXPECT_GT(Distance(station.Cell()->worldPosition, middle), 60) << "away from the mate";
}

} // namespace rolesTest
