// Shows an aiming laser while the turret beside it points at its target.
#pragma once

#include "engine/core/Behaviour.h"

class ShipTurret;

class ShipTurretLaserDistanceChecker : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<engine::Object> _laser; // set in the template
    Ref<ShipTurret> _turret;
};
