// Scrolls the main texture of the renderer on its object.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Renderer;
}

class MoveTexture : public engine::Behaviour {
public:
    float scrollSpeed = 0.5f; // heights of the texture a second

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<engine::Renderer> _rend;
};
