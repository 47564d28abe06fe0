/*
 * Lists the turret found beside this component with its vessel at initialisation, and on
 * destruction erases the entries that share its owner, together with those that have become null.
 */
#include "game/battle/subsystems/ShipSubsystemTurret.h"

#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/vessels/ShipBase.h"

COMPONENT(ShipSubsystemTurret, BASE(ShipSubsystemBase))

void ShipSubsystemTurret::OnInitialize() {
    if (!Ship) return Log::Error("Ship is null");
    if (Ref<ShipTurret> turret = Find<ShipTurret>()) Ship->ShipTurrets.push_back(turret);
}

void ShipSubsystemTurret::OnDestroyed() {
    if (!Ship) return;
    std::erase_if(Ship->ShipTurrets,
                  [this](const Ref<ShipTurret>& turret) { return !turret || &turret->Owner() == &Owner(); });
}
