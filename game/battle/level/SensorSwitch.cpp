/*
 * Passes a change of mode to the scene and the camera, whichever exist; asking for the present
 * mode again does nothing.
 */
#include "game/battle/level/SensorSwitch.h"

#include "game/battle/level/QEL_Camera.h"
#include "game/battle/level/ZYV_Scene.h"

COMPONENT(SensorSwitch, HANDLER(Toggle))

void SensorSwitch::SetSensorMode(bool on) {
    if (std::exchange(_on, on) == on) return;
    if (ZYV_Scene::instance) ZYV_Scene::instance->OnSensorModeChanged(on);
    if (QEL_Camera::instance) QEL_Camera::instance->SetSensorMode(on);
}
