// Plays a sheet of pictures, row by row from the top, as the main texture of a renderer.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Renderer;
}

class AnimatedTrailRender : public engine::Behaviour {
public:
    Ref<engine::Renderer> Renderer; // none: the one on its object
    int uvAnimationTileX = 15, uvAnimationTileY = 4;
    float speed = 0.3f; // whole sheets a second
    bool Repeat = true;

    void ResetTrail() { _currentFrame = 0; }

protected:
    void OnCreated() override;
    void OnEnabled() override { ResetTrail(); }
    void OnFrame() override;

private:
    float _currentFrame = 0;
};
