/*
 * Steers for an objective only when there is a reason to move, and otherwise for an enemy or a
 * wander. Objectives are kept between calls until they go off, and a grab point goes before a
 * capture point.
 */
#include "game/battle/bots/roles/BotMovementBehaviourPassive.h"

#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/bots/roles/BotObjectives.h"
#include "game/battle/match/GameModeBase.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/player/PlayerController.h"

DATA(BotMovementBehaviourPassive, BASE(BotMovementBehaviour))

Vec3 BotMovementBehaviourPassive::GetMovementTarget(BotBehaviour& driver) {
    Vec3 here = driver.Place().Position();
    if (!BotObjectives::IsOn(_targetCapture)) _targetCapture = BotObjectives::NearestZone(here);
    if (!BotObjectives::IsOn(_targetGrab)) _targetGrab = BotObjectives::NearestGrabPoint(here);

    Vec3 goal;
    if (_targetGrab)
        goal = GetTargetPos(*_targetGrab, driver.Player());
    else if (_targetCapture)
        goal = GetTargetPos(*_targetCapture, driver.Player());
    // A zero goal means that the present place will do, so the bot looks for a target instead.
    return OrWander(goal != Vec3() ? goal : GetAttackTarget(driver), driver);
}

// Objectives are on only in the modes that are about them, so the match's clock is that mode's.
Vec3 BotMovementBehaviourPassive::GetTargetPos(const ObjectiveVolume& objective, PlayerController& bot) {
    Vec3 here = bot.Place().Position();
    bool canCapturePoint = Service<GameModeBase>()->RoundTimeLeftNormalized() < 0.5f;
    bool goesIn = canCapturePoint && !objective.IsPlayerInside(&bot);
    // In the first half, sight of the objective is enough to stay. In the second, the bot must
    // also be inside; one that is inside but cannot see the centre still moves on.
    if (!goesIn && IsPointVisible(here, objective.Place().Position())) return {};
    _behaviourPrioritet = BehaviourPrioritet::Movement;
    return BotObjectives::Approach(objective, here, 0.2f, 0.8f);
}
