// A line through points, with width and colour running from its start to its end.
#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/Ribbon.h"

namespace engine {

class LineRenderer : public Renderer {
public:
    std::vector<Vec3> points;
    float startWidth = 1, endWidth = 1;
    Colour startColour, endColour;
    bool local = false; // points move with the object
    bool closed = false;
    float tiling = 0; // metres that the texture covers; 0: it is stretched over the whole line

    Bounds WorldBounds() const override;
    void AddTo(DrawList& list) override;

private:
    std::vector<RibbonPoint> _ribbon;
    Ref<engine::Mesh> _mesh;
};

} // namespace engine
