// Keeps an icon over every capture zone that is on.
#pragma once

#include "game/battle/hud/modes/PointMarkers.h"
#include "game/battle/hud/modes/UIPointIcon.h"

class CapturePoint;

class UICapturePointsDisplay : public engine::Behaviour {
protected:
    void OnLateFrame() override; // after the camera has moved

private:
    Ref<UICapturePointIcon> _capturePointIconPrefab;
    PointMarkers<CapturePoint, UICapturePointIcon> _markers;
};
