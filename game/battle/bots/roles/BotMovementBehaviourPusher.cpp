#include "game/battle/bots/roles/BotMovementBehaviourPusher.h"

#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/bots/roles/BotObjectives.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/player/PlayerController.h"

DATA(BotMovementBehaviourPusher, BASE(BotMovementBehaviour))

Vec3 BotMovementBehaviourPusher::GetMovementTarget(BotBehaviour& driver) {
    ChooseObjective(driver.Place().Position());
    return OrWander(_objective ? GetTargetPos(*_objective, driver) : GetAttackTarget(driver), driver);
}

// It changes its mind only for one that is clearly nearer: between two it would turn to and fro.
void BotMovementBehaviourPusher::ChooseObjective(Vec3 here) {
    constexpr float ClearlyNearer = 80;
    Ref<ObjectiveVolume> nearest = BotObjectives::NearestGrabPoint(here); // a match has one kind or the other
    if (!nearest) nearest = BotObjectives::NearestZone(here);
    auto distance = [&](const Ref<ObjectiveVolume>& objective) {
        return Distance(objective->Place().Position(), here);
    };
    if (!nearest || !BotObjectives::IsOn(_objective) || distance(nearest) + ClearlyNearer < distance(_objective))
        _objective = nearest;
}

Vec3 BotMovementBehaviourPusher::GetTargetPos(const ObjectiveVolume& objective, BotBehaviour& driver) {
    if (objective.IsPlayerInside(&driver.Player())) {
        Vec3 enemy = GetAttackTarget(driver);
        return enemy != Vec3() ? enemy
                               : GetRandomPositionAround(driver.Place().Position()); // which keeps it about here
    }
    _behaviourPrioritet = BehaviourPrioritet::Movement;
    return BotObjectives::Approach(objective, driver.Place().Position(), 0.2f, 0.8f);
}
