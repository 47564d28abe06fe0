// A picture in the world that always faces the camera.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {

class Billboard : public Renderer {
public:
    Vec2 size{1, 1};
    Colour colour;
    bool upright = false; // turns about the vertical only

    Bounds WorldBounds() const override { return {Place().Position(), Vec3(size.Length() / 2)}; }
    void AddTo(DrawList& list) override;
};

} // namespace engine
