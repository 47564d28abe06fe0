// Marks a label that names keys, such as those of throttle and steering: devices without keys do not show it. Controls
// with a Shortcut show their key through that.
#pragma once

#include "game/battle/hud/HudParts.h"

class KeyHint : public engine::Behaviour {
protected:
    void OnCreated() override;
};
