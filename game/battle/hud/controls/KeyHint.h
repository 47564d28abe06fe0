// Writes the key of a binding on the label beside it, for controls whose keys the helm reads by itself: the throttle
// and the steering. Controls with a Shortcut show their key through that.
#pragma once

#include "game/battle/hud/HudParts.h"

class KeyHint : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    String _action = "";    // a binding of assets/config/input.json
    bool _negative = false; // of an axis: its other direction
};
