/*
 * Switches the laser object each frame to match the on-target state of the turret found at start.
 */
#include "game/battle/subsystems/ShipTurretLaserDistanceChecker.h"

#include "game/battle/subsystems/ShipTurret.h"

COMPONENT(ShipTurretLaserDistanceChecker, FIELD(_laser))

void ShipTurretLaserDistanceChecker::OnStarted() { _turret = Find<ShipTurret>(); }

void ShipTurretLaserDistanceChecker::OnFrame() { _laser->SetActive(_turret->IsOnTarget()); }
