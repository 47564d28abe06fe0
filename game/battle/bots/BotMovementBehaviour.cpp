/*
 * Works out where a role wants to go and which vessel it means to fight. GetTarget asks the
 * derived role for a goal and then judges whether the driver's target can be fired at. The other
 * methods are helpers for the roles: they pick targets, or fall back on the lane or a slowly
 * changing side when there is no goal.
 */
#include "game/battle/bots/BotMovementBehaviour.h"

#include "engine/core/Time.h"
#include "engine/maths/Random.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/switches/UiBotController.h"

using namespace engine;

// _side and _sideUntil stay out of the list: they change while the bot sails and are no settings.
DATA(BotMovementBehaviour, FIELD(_behaviourPrioritet), FIELD(_coverBelow), FIELD(_sideSeconds))

Vec3 BotMovementBehaviour::GetTarget(BotBehaviour& driver) {
    // Goes first, because the role sets the driver's target while answering, and the range test
    // below reads it.
    Vec3 goal = GetMovementTarget(driver);
    PlayerController& bot = driver.Player();
    const Ref<ShipBase>& target = driver.Target;
    driver.TargetInWeaponRange = target && target->playerController->GetTeam() != bot.GetTeam() &&
                                 bot.Ship()->TargetInMinimumFireRange(target) &&
                                 bot.CheckPlayerVisibility(target->playerController);
    return goal;
}

Vec3 BotMovementBehaviour::GetAttackTarget(BotBehaviour& driver) {
    // In OnlyMovement a bot keeps the target it already had, while the local player's vessel takes
    // the seen one in each case. With a target the priority becomes Attack; without one it stays
    // as it was.
    if (driver.Player().IsGlobalPlayer() || _behaviourPrioritet != BehaviourPrioritet::OnlyMovement)
        driver.Target = SeenTarget(driver.Player());
    if (!driver.Target) return {};
    _behaviourPrioritet = BehaviourPrioritet::Attack;
    return driver.Target->Place().Position();
}

Vec3 BotMovementBehaviour::GetRandomPositionAround(Vec3 point, float radius) {
    return point + Random::Shared().OnSphere() * radius;
}

Vec3 BotMovementBehaviour::GetSteadyPositionAround(Vec3 point, float radius) {
    // With 10 seconds, a side drawn at time 100 lasts until 110, though the point it is applied to
    // may move meanwhile.
    if (Time::Game >= _sideUntil) {
        _side = Random::Shared().OnSphere();
        _sideUntil = Time::Game + _sideSeconds;
    }
    return point + _side * radius;
}

Vec3 BotMovementBehaviour::OrWander(Vec3 goal, const BotBehaviour& driver) {
    if (goal != Vec3()) return goal;
    const std::optional<Vec3>& lane = driver.Lane().Middle(); // before there is anything to do it sails out
    return lane ? *lane : GetSteadyPositionAround(driver.Place().Position());
}

Ref<ShipBase> BotMovementBehaviour::SeenTarget(PlayerController& player) {
    if (!player.IsGlobalPlayer() || UiBotController::EnableAiControlForPlayer)
        return player.TargetableSearcher()->BotVisibleTarget;
    // The local player steering by hand: the target is the one on the display, and none while
    // there is no display.
    Ref<UIPlayerTargetingHud> hud = player.GetTargetingHud();
    return hud && hud->CurrentTarget() ? hud->CurrentTarget()->Ship() : Ref<ShipBase>();
}

Ref<ShipBase> BotMovementBehaviour::KnownTarget(PlayerController& player) {
    return player.TargetableSearcher()->BotTarget;
}

Ref<ShipBase> BotMovementBehaviour::FirstLivingEnemy(PlayerController& player) {
    // The first in the list's order, not the nearest.
    for (const Ref<PlayerController>& other : PlayerController::PlayerList)
        if (!other->IsDead() && other->GetTeam() != player.GetTeam()) return other->Ship();
    return {};
}
