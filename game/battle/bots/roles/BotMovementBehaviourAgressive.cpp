/*
 * Picks the next point to steer for, in fixed order: a visible enemy, the raid point until it is
 * reached, a grab point, a capture point, and at last a wander around the present place. The raid
 * flag carries the progress from call to call, and a changed lives count clears it.
 */
#include "game/battle/bots/roles/BotMovementBehaviourAgressive.h"

#include "engine/maths/Random.h"
#include "engine/physics/Collider.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/bots/roles/BotObjectives.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/spawns/JX_SpawnSystem.h"

DATA(BotMovementBehaviourAgressive, BASE(BotMovementBehaviour))

namespace {
constexpr float RaidReach = 200; // so near to the raid point it has arrived
constexpr int RaidPointTries = 22;
constexpr float RaiderWanderRadius = 100;
} // namespace

Vec3 BotMovementBehaviourAgressive::GetMovementTarget(BotBehaviour& driver) {
    PlayerController& bot = driver.Player();
    if (std::exchange(_lastShipLivesCount, bot.LivesCount()) != bot.LivesCount()) _wasOnEnemySpawnPoint = false;
    if (Vec3 enemy = GetAttackTarget(driver); enemy != Vec3()) return enemy;

    _behaviourPrioritet = BehaviourPrioritet::Movement;
    Vec3 here = driver.Place().Position();
    if (_wasOnEnemySpawnPoint) {
        ChooseObjective(here);
    } else {
        // Drawn anew on each call, around a spawn point that stays the same. On the call that
        // arrives, no objective has been chosen yet in this life, so the lines below use one kept
        // from before or wander.
        Vec3 raidPoint = DrawRaidPoint(bot);
        _wasOnEnemySpawnPoint = Distance(raidPoint, here) < RaidReach;
        if (!_wasOnEnemySpawnPoint) return raidPoint;
    }
    if (BotObjectives::IsOn(_grabPoint)) return GetTargetPos(*_grabPoint, bot);
    if (BotObjectives::IsOn(_capturePoint)) return GetTargetPos(*_capturePoint, bot);
    return GetSteadyPositionAround(here, RaiderWanderRadius);
}

void BotMovementBehaviourAgressive::ChooseObjective(Vec3 here) {
    // An objective is kept while it is on, even if another has become nearer; this stops the bot
    // from switching between them.
    if (!BotObjectives::IsOn(_grabPoint)) _grabPoint = BotObjectives::NearestGrabPoint(here);
    if (!BotObjectives::IsOn(_capturePoint)) _capturePoint = BotObjectives::NearestZone(here);
}

// Beside the spawn point, and if possible with a view of it.
Vec3 BotMovementBehaviourAgressive::DrawRaidPoint(PlayerController& bot) {
    if (!_enemySpawnPoint) _enemySpawnPoint = bot.SpawnSystem()->GetRandomSpawnPoint(bot.GetTeam() == 1 ? 0 : 1, 0);
    Vec3 spawn = _enemySpawnPoint->Position(), point;
    // If no try has a view of the spawn point, the last one drawn is used all the same.
    for (int tries = 0; tries < RaidPointTries; ++tries) {
        point = GetRandomPositionAround(spawn);
        if (IsPointVisible(point, spawn)) break;
    }
    return point;
}

Vec3 BotMovementBehaviourAgressive::GetTargetPos(const ObjectiveVolume& objective, PlayerController& bot) {
    Ref<engine::Collider> collider = objective.Find<engine::Collider>();
    // Outside it heads for the objective; once inside, it moves about at random within half the
    // collider's width of the centre.
    if (!collider || !objective.IsPlayerInside(&bot))
        return BotObjectives::Approach(objective, bot.Place().Position(), 0.3f, 0.9f);
    return objective.Place().Position() + engine::Random::Shared().InSphere() * collider->Bounds().half.x;
}
