/*
 * Turns a row of points into a strip of triangles, with two vertices a point, set apart across the
 * line of sight.
 */
#include "engine/render/Ribbon.h"

namespace engine {

void BuildRibbon(std::span<const RibbonPoint> points, const View& view, Mesh& mesh) {
    mesh.Clear();
    if (points.size() < 2) return;
    // Until a piece has a length, the camera's own first axis serves as the side.
    Vec3 eye = view.cameraPosition.XYZ(), side = view.viewInverse[0].XYZ();
    for (size_t i = 0; i < points.size(); i++) {
        const RibbonPoint& p = points[i];
        // From the point before to the one after; the ends use themselves for the missing
        // neighbour.
        Vec3 way = points[std::min(i + 1, points.size() - 1)].position - points[i ? i - 1 : 0].position;
        Vec3 across = Cross(way, eye - p.position).Normalized();
        if (across.LengthSquared() > 0) side = across; // a piece of no length keeps the side of the one before
        mesh.vertices.push_back(p.position - side * (p.width / 2));
        mesh.vertices.push_back(p.position + side * (p.width / 2));
        mesh.uv.push_back({p.along, 0});
        mesh.uv.push_back({p.along, 1});
        mesh.colours.insert(mesh.colours.end(), 2, Colour32(p.colour));
        // Point 1 owns vertices 2 and 3; its triangles are 2, 3, 4 and 4, 3, 5.
        auto a = static_cast<uint32_t>(i * 2);
        if (i + 1 < points.size()) mesh.triangles.insert(mesh.triangles.end(), {a, a + 1, a + 2, a + 2, a + 1, a + 3});
    }
    mesh.Changed();
}

} // namespace engine
