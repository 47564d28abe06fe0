// Predicts where a shot meets a moving target, for bots and the targeting display. For a human it can also draw guide
// lines.
#pragma once

#include "base/Ref.h"
#include "base/Vec.h"

class PlayerController;
namespace engine {
class LineRenderer;
}

class AimingHelper {
public:
    void Initialize(const Ref<PlayerController>& owner) { _playerController = owner; }
    void SetTarget(const Ref<PlayerController>& target) { _target = target; }
    void SetProjectileSpeed(float speed) { _projectileSpeed = speed; }
    Vec3 PredictHitPoint() const; // zero without a target

    void SetActive(bool shown);
    void Update();
    static void DrawLine(engine::LineRenderer& drawer, Vec3 from, Vec3 to);

private:
    bool MakeDrawers(); // false for those who get none

    Ref<PlayerController> _playerController, _target;
    float _projectileSpeed = 0;
    Ref<engine::LineRenderer> _playerAimDirection, _enemyMovementDirection, _impactPoint;
};
