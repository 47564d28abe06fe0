// Keeps a mark of the interface over a point of the world, as a camera sees it; with a diameter, as wide as that. It
// hides what lies behind the camera.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class UiTransform;
}

class MapPoint : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    // Set in the template.
    Ref<engine::Camera> _camera; // else the player's
    Ref<engine::Transform> _worldTransform;
    Ref<engine::UiTransform> _uiTransform;
    float _diameter = -1;
};
