// How far behind and above a vessel the battle camera hangs. Each vessel has a near and a far preset.
#pragma once

#include "base/Enum.h"
#include "base/Vec.h"

ENUM_HERE(CamPresetId, A, B)

struct CameraSettings {
    Vec2 CameraDistanceClamp; // least and most
    float CameraDistance = 0;
    float CameraCenterY = 0;
};
