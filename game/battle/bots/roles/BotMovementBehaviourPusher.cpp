#include "game/battle/bots/roles/BotMovementBehaviourPusher.h"

#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/bots/roles/BotObjectives.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/player/PlayerController.h"

DATA(BotMovementBehaviourPusher, BASE(BotMovementBehaviour))

Vec3 BotMovementBehaviourPusher::GetMovementTarget(BotBehaviour& driver) {
    Vec3 here = driver.Place().Position();
    Ref<ObjectiveVolume> objective = BotObjectives::NearestGrabPoint(here); // a match has one kind or the other
    if (!objective) objective = BotObjectives::NearestZone(here);
    return OrWander(objective ? GetTargetPos(*objective, driver) : GetAttackTarget(driver), driver);
}

Vec3 BotMovementBehaviourPusher::GetTargetPos(const ObjectiveVolume& objective, BotBehaviour& driver) {
    if (objective.IsPlayerInside(&driver.Player())) return GetAttackTarget(driver);
    _behaviourPrioritet = BehaviourPrioritet::Movement;
    return BotObjectives::Approach(objective, driver.Place().Position(), 0.2f, 0.8f);
}
