// Shows a pulsing icon while the connection to the room is poor, and for two seconds more.
#pragma once

#include "game/battle/hud/HudParts.h"

class DisconnectIndicator : public engine::Behaviour {
public:
    void Follow(bool problems); // once a frame

protected:
    void OnFrame() override;

private:
    Ref<engine::Image> disconnectIcon;
    float time = 0;       // since the icon appeared
    float clearTime = -1; // `time` when the problem was first seen to be gone
};
