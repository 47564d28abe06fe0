/*
 * Builds the patch once, on creation, from the mesh of the parent object. `Cut` goes through the
 * hull triangle by triangle, keeps those that pass two tests, and writes them into a new mesh, so
 * the hull's own stays untouched. Without a parent that has a mesh, nothing is cut.
 */
#include "game/battle/vessels/HullPatch.h"

#include "engine/core/Transform.h"

COMPONENT(HullPatch, FIELD(_area))

void HullPatch::OnCreated() {
    Ref<engine::Object> hull = Owner().Parent();
    Ref<engine::MeshHolder> holder = hull ? hull->Find<engine::MeshHolder>() : nullptr;
    if (holder && holder->SharedMesh) Find<engine::MeshHolder>()->SharedMesh = Cut(*holder->SharedMesh);
}

// Takes the triangles that face sideways and touch the area. The picture is thrown onto them from the side.
Ref<engine::Mesh> HullPatch::Cut(const engine::Mesh& hull) const {
    constexpr float Lift = 0.04f, SidewaysAtLeast = 0.3f;
    Ref<engine::Mesh> patch = New<engine::Mesh>();
    // Counts from the middle in sizes of the picture, whose edges lie at -0.5 and 0.5. With an
    // area of (2, 1, 4), a point at z = 4 and y = 1 gives (0.5, 0).
    auto onPicture = [&](Vec3 at) { return Vec2(at.z - _area.x, at.y - _area.y) / _area.z; };
    for (size_t first = 0; first + 2 < hull.triangles.size(); first += 3) {
        const uint32_t* corner = &hull.triangles[first];
        Vec3 across = Cross(hull.vertices[corner[1]] - hull.vertices[corner[0]],
                            hull.vertices[corner[2]] - hull.vertices[corner[0]]);
        // The cross product is not of unit length, so the limit is scaled by it. This keeps faces
        // up to about 72 degrees from straight sideways.
        if (std::abs(across.x) < SidewaysAtLeast * across.Length()) continue;
        Vec2 low(1e9f, 1e9f), high(-1e9f, -1e9f);
        for (int i = 0; i < 3; i++) {
            Vec2 at = onPicture(hull.vertices[corner[i]]);
            low = {std::min(low.x, at.x), std::min(low.y, at.y)};
            high = {std::max(high.x, at.x), std::max(high.y, at.y)};
        }
        // Compares the box around the triangle. One that crosses the edge is kept whole, so its
        // picture coordinates can leave 0 to 1.
        if (low.x > 0.5f || low.y > 0.5f || high.x < -0.5f || high.y < -0.5f) continue;
        for (int i = 0; i < 3; i++) {
            Vec3 vertex = hull.vertices[corner[i]], normal = hull.normals[corner[i]];
            Vec2 at = onPicture(vertex);
            // The index is the count before the vertex is added, so this line goes first.
            patch->triangles.push_back(static_cast<uint32_t>(patch->vertices.size()));
            patch->vertices.push_back(vertex + normal * Lift);
            patch->normals.push_back(normal);
            patch->uv.push_back({0.5f + (across.x > 0 ? at.x : -at.x), 0.5f + at.y}); // readable from both sides
        }
    }
    patch->Changed();
    return patch;
}
