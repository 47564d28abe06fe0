/*
 * Estimates where a projectile would meet the moving target, and draws the target's course and a
 * bar across the estimated point. Update() moves the lines and hides them when the target is
 * missing, unnoticed or dead. The line objects are created on demand and belong to the player's
 * own object.
 */
#include "game/battle/targeting/AimingHelper.h"

#include "engine/render/LineRenderer.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/player/PlayerController.h"

Vec3 AimingHelper::PredictHitPoint() const {
    if (!_target) return {};
    Vec3 from = _playerController->Place().Position(), target = _target->Place().Position();
    // Without a speed there is no flight time to divide by, so the target's present position
    // serves.
    if (_projectileSpeed <= 0) return target;
    Vec3 velocity = _target->Movement()->GetApproximateVelocity(), hit = target;
    // Each round takes the flight time to the previous estimate. With the target 100 away,
    // receding at 10, and a projectile speed of 50, the estimates are 120 and then 124; the exact
    // answer is 125.
    for (int round = 0; round < 2; round++) hit = target + velocity * (Distance(from, hit) / _projectileSpeed);
    return hit;
}

// ---- guide lines

// On first use, since a participant does not know at its creation whether it is a bot.
bool AimingHelper::MakeDrawers() {
    if (_playerController->IsBot() || _playerController->DisconnectedPlayer()) return false;
    // This line is created last, so its presence means that all three exist.
    if (_impactPoint) return true;
    auto make = [&](const char* name) {
        auto line = engine::Object::Create(name, &_playerController->Owner())->Add<engine::LineRenderer>();
        line->SharedMaterial = engine::Material::Named("guide_line");
        line->SetEnabled(false);
        return line;
    };
    _playerAimDirection = make("_playerAimDirection");
    _enemyMovementDirection = make("_enemyMovementDirection");
    _impactPoint = make("_impactPoint");
    return true;
}

void AimingHelper::SetActive(bool shown) {
    // Showing may create the lines, while hiding does nothing if they were never made.
    if (shown ? !MakeDrawers() : !_impactPoint) return;
    for (const auto& line : {_playerAimDirection, _enemyMovementDirection, _impactPoint}) line->SetEnabled(shown);
}

void AimingHelper::Update() {
    constexpr float CourseLength = 100, BarLength = 10;
    if (!MakeDrawers()) return;
    bool shown = _target && _target->IsNoticed() && !_target->IsDead();
    _enemyMovementDirection->SetEnabled(shown);
    _impactPoint->SetEnabled(shown);
    if (!shown) return;
    Vec3 target = _target->Place().Position(), course = _target->Movement()->GetApproximateVelocity().Normalized();
    DrawLine(*_enemyMovementDirection, target, target + course * CourseLength);
    // The bar lies at right angles to both the course and the line from player to target, and
    // reaches 5 units to each side of the predicted point.
    Vec3 hit = PredictHitPoint(), across = Cross(course, target - _playerController->Place().Position()).Normalized();
    DrawLine(*_impactPoint, hit - across * (BarLength / 2), hit + across * (BarLength / 2));
}

void AimingHelper::DrawLine(engine::LineRenderer& drawer, Vec3 from, Vec3 to) { drawer.points = {from, to}; }
