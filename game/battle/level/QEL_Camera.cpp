/*
 * Swaps what the camera clears its picture with and remembers the mode.
 */
#include "game/battle/level/QEL_Camera.h"

#include "engine/render/Camera.h"

COMPONENT(QEL_Camera)

void QEL_Camera::SetSensorMode(bool on) {
    _sensorMode = on;
    Find<engine::Camera>()->clear = on ? engine::ClearKind::Colour : engine::ClearKind::Sky;
}
