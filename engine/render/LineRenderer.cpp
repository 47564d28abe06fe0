/*
 * Turns points into a ribbon mesh, rebuilt for the list's view at each `AddTo`. A first pass
 * places the points in the world and measures the line; a second one, which needs the full length,
 * sets width, colour and texture place.
 */
#include "engine/render/LineRenderer.h"

namespace engine {

Bounds LineRenderer::WorldBounds() const {
    if (points.empty()) return {Place().Position(), {}};
    Vec3 low = points[0], high = low;
    for (Vec3 point : points) {
        low = Min(low, point);
        high = Max(high, point);
    }
    Bounds bounds = Bounds::Between(low, high);
    if (local) bounds = bounds.Under(Place().Matrix());
    // Added after the turn into the world, since the object's scale does not change the width.
    bounds.half += Vec3(std::max(startWidth, endWidth) / 2);
    return bounds;
}

void LineRenderer::AddTo(DrawList& list) {
    if (points.size() < 2) return;
    _ribbon.clear();
    float length = 0;
    // A closed line visits its first point again: 3 points give 4 ribbon points.
    for (size_t i = 0; i < points.size() + closed; i++) {
        Vec3 at = points[i % points.size()];
        if (local) at = Place().ToWorld(at);
        if (i) length += Distance(at, _ribbon.back().position);
        _ribbon.push_back({at, 0, {}, length});
    }
    for (RibbonPoint& point : _ribbon) {
        float t = length > 0 ? point.along / length : 0;
        point.width = startWidth + (endWidth - startWidth) * t;
        point.colour = startColour * (1 - t) + endColour * t;
        // With a tiling of 4, a line of 10 m ends at 2.5.
        point.along = tiling > 0 ? point.along / tiling : t;
    }
    if (!_mesh) _mesh = New<engine::Mesh>();
    BuildRibbon(_ribbon, *list.view, *_mesh);
    list.Add(*_mesh, SharedMaterial, Mat4(), Block(), 0, OrderShift);
}

COMPONENT(LineRenderer, BASE(Renderer), FIELD(points), FIELD(startWidth), FIELD(endWidth), FIELD(startColour),
          FIELD(endColour), FIELD(local), FIELD(closed), FIELD(tiling))

} // namespace engine
