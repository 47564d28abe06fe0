// The switch of the turret's own fire on a lock. A toggle that is on holds the fire.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIAuxAutoToggle : public engine::Behaviour {
public:
    void ToggleAuxAutoFire(bool hold);

protected:
    void OnCreated() override;
};
