// Makes a ray of the gun beside it: the muzzle follows the target, and at each burst a line jumps there and the beam
// swells, with its sounds. What hurts is the gun's own shots.
#pragma once

#include "engine/core/Behaviour.h"

class AttackLine;
class ShipTurret;

class RayBurst : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void OnShot();
    engine::Routine Shine();

    // Set in the template.
    Ref<engine::Transform> _muzzle;
    Ref<AttackLine> _attackLine; // copied for each burst
    float _seconds = 2;          // that a beam lasts after the last shot

    Ref<ShipTurret> _turret;
    engine::Running _shining;
    float _left = 0;
};
