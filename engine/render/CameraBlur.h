// Blurs what the camera on the same object draws, such as the hangar behind a menu.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {

class CameraBlur : public Behaviour {
public:
    float size = 2;     // reach of one pass in pixels of the smaller picture
    int iterations = 2; // each halves the picture once more

protected:
    void OnAfterRender() override;
};

} // namespace engine
