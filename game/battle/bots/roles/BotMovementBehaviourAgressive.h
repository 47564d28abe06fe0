// Attacks whomever it sees. Otherwise it raids the enemy's spawn area once a life, and then takes the nearest
// objective.
#pragma once

#include "game/battle/bots/BotMovementBehaviour.h"

class CapturePoint;
class ObjectiveVolume;
class PointForGrab;
namespace engine {
class Transform;
}

class BotMovementBehaviourAgressive : public BotMovementBehaviour {
public:
    Vec3 GetMovementTarget(BotBehaviour& driver) override;

private:
    void ChooseObjective(Vec3 here);
    Vec3 DrawRaidPoint(PlayerController& bot);
    static Vec3 GetTargetPos(const ObjectiveVolume& objective, PlayerController& bot);

    Ref<CapturePoint> _capturePoint;
    Ref<PointForGrab> _grabPoint;
    Ref<engine::Transform> _enemySpawnPoint;
    bool _wasOnEnemySpawnPoint = false; // in this life
    int _lastShipLivesCount = 0;
};
