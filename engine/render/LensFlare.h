// A lamp that shines into the lens. It shows in pictures of cameras that have an enabled `FlareLayer` on their object:
// a glow on the lamp itself and ghosts on the line through the middle of the picture. What stands before it hides it.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/core/Layers.h"
#include "engine/render/Material.h"

namespace engine {

class LensFlare : public Switchable {
public:
    Colour colour{1, 0.95f, 0.8f, 1};
    float brightness = 1;
    float size = 0.25f; // of the glow, as a share of the picture's height
    int ghosts = 4;
    float reach = 600;   // metres at which it is gone
    float fadeSpeed = 5; // when it comes into view or is hidden: share a second
    LayerSet blockers = Layers::Of("Default");

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class FlareLayer;
    float _shown = 0;
};

class FlareLayer : public Behaviour {
protected:
    void OnAfterRender() override;

private:
    void Draw(LensFlare& flare, Camera& camera);
};

} // namespace engine
