/*
 * Hears of shots through the event that all weapons share and picks out those of its own turret.
 * Each shot refills the time left, and a single routine, Shine, runs it down, so quick shots
 * prolong one beam instead of stacking several.
 */
#include "game/battle/weapons/beams/RayBurst.h"

#include "engine/core/Time.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"
#include "game/battle/weapons/beams/AttackLine.h"
#include "game/battle/weapons/beams/WeaponBeam.h"
#include "game/battle/weapons/beams/WeaponRayController.h"

COMPONENT(RayBurst, FIELD(_muzzle), FIELD(_attackLine), FIELD(_seconds))

void RayBurst::OnStarted() {
    _turret = Find<ShipTurret>();
    Weapon::ProjectileShot.Subscribe(this,
                                     [this](const Ref<PlayerController>&, const Ref<ShipSubsystemBase>& turret, int) {
                                         if (turret.TryGet() == _turret.TryGet()) OnShot();
                                     });
}

// Stopping the routine skips its last lines, so the sound it started is ended here.
void RayBurst::OnDisabled() {
    if (_shining.Done()) return;
    _shining.Stop();
    Find<WeaponRayController>()->BeamEnd();
}

void RayBurst::OnFrame() {
    const Ref<ShipBase>& target = _turret->Target();
    std::span<engine::Transform* const> points = _turret->WeaponRef->GetFirePoints();
    if (!target || points.empty()) return;
    _muzzle->SetPosition(points.front()->Position());
    _muzzle->LookAt(target->Place().Position());
}

void RayBurst::OnShot() {
    // With 2 seconds, shots at 0 and 1.5 keep the beam until 3.5. A new one needs a target, which
    // Shine reads without a check.
    _left = _seconds;
    if (_shining.Done() && _turret->Target()) _shining = StartRoutine(Shine());
}

engine::Routine RayBurst::Shine() {
    Ref<AttackLine> line = _attackLine->Owner().Copy({.position = _muzzle->Position()})->Find<AttackLine>();
    line->SetDrawTarget(_muzzle, &_turret->Target()->Place());
    auto beam = Find<WeaponBeam>();
    auto sounds = Find<WeaponRayController>();
    beam->Fire(1);
    sounds->BeamStart();
    // Reads the field each frame, so that OnShot can extend the wait.
    for (; _left > 0; _left -= engine::Time::Delta) co_await engine::NextFrame();
    beam->Fire(0);
    sounds->BeamEnd();
}
