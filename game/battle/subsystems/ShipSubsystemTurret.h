// Base of subsystems that carry a weapon: lists them with their vessel for as long as they exist.
#pragma once

#include "game/battle/subsystems/ShipSubsystemBase.h"

class ShipSubsystemTurret : public ShipSubsystemBase {
protected:
    void OnInitialize() override;
    void OnDestroyed() override;
};
