// A band through points that always shows its broad side to the camera: lines, trails, beams.
#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/View.h"

#include <span>

namespace engine {

struct RibbonPoint {
    Vec3 position;
    float width = 1;
    Colour colour;
    float along = 0; // texture coordinate
};

void BuildRibbon(std::span<const RibbonPoint> points, const View& view, Mesh& mesh);

} // namespace engine
