// Keeps an icon over every grab point that is being grabbed. It is always in the HUD, and empty in other modes.
#pragma once

#include "game/battle/hud/modes/PointMarkers.h"
#include "game/battle/hud/modes/UIPointIcon.h"

class PointForGrab;

class UIGrabPointsGameModePanel : public engine::Behaviour {
protected:
    void OnLateFrame() override; // after the camera has moved

private:
    Ref<UIGrabPointIcon> _grabPointIconPrefab;
    PointMarkers<PointForGrab, UIGrabPointIcon> _markers;
};
