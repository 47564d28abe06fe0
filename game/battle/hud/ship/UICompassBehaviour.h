// Four letters around the local vessel that keep the world's directions and face the camera.
#pragma once

#include "game/battle/hud/HudParts.h"

class UICompassBehaviour : public engine::Behaviour {
public:
    void SetSidesPosition(float radius);
    void SetRotation(float angle); // the camera's yaw

protected:
    void OnFrame() override { Place().SetRotation(Quat()); }

private:
    Ref<engine::Transform> _north, _south, _east, _west;
};
