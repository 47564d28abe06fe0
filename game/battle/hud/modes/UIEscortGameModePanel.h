// The escort mission's panel: how far the ship has come, where the waves wait, how its hull holds, and whether it has
// stopped for want of company.
#pragma once

#include "game/battle/hud/modes/SpecialShipPanel.h"

namespace engine {
class PathFollower;
}

class UIEscortGameModePanel : public SpecialShipPanel {
protected:
    void OnFrame() override;

private:
    void ShowRoute();
    void UpdateWarning();

    Ref<engine::PathFollower> _splineFollower;
    Ref<engine::Slider> _fatherSHipHealth;
    List<Ref<engine::Slider>> _escortPointsSliders; // each one's handle marks a wave
    Ref<FireableBase> _fireable;
    float _lastPosition = 0;
    float _stopTime = 0; // seconds that the ship has not moved
};
