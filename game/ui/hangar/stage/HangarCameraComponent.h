// Marks the camera of the main dock, which the bases switch off while a base's own dock is shown.
#pragma once

#include "engine/render/Camera.h"
#include "game/core/SceneSingleton.h"

class HangarCameraComponent : public SceneSingleton<HangarCameraComponent> {
public:
    Ref<engine::Camera> Camera; // set in the scene

protected:
    bool IsDontDestroyOnLoad() const override { return false; }
};
