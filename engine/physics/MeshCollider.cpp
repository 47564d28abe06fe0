/*
 * Makes collision shapes from meshes in one of two ways. A collider on a body, or one marked
 * convex, gets a simplified hull with the scale worked into its points. Others get a thin scaling
 * shape around a triangle tree, which is built once per mesh and shared by the colliders that use
 * it.
 */
#include "engine/physics/MeshCollider.h"

#include "engine/physics/Body.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/MeshRenderer.h"

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btShapeHull.h>

namespace engine {

// A copy, since meshes may change or go, with the tree in which the library finds triangles.
struct MeshCollider::Triangles {
    // The library's array points into these two vectors and the shape points to the array, so none
    // may change or move once built. Members die in reverse order, the shape first.
    std::vector<Vec3> vertices;
    std::vector<uint32_t> indices;
    btTriangleIndexVertexArray array;
    std::unique_ptr<btBvhTriangleMeshShape> shape;

    explicit Triangles(const engine::Mesh& mesh) : vertices(mesh.vertices), indices(mesh.triangles) {
        btIndexedMesh part;
        part.m_numTriangles = static_cast<int>(indices.size() / 3);
        part.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(indices.data());
        part.m_triangleIndexStride = 3 * sizeof(uint32_t);
        part.m_numVertices = static_cast<int>(vertices.size());
        part.m_vertexBase = reinterpret_cast<const unsigned char*>(vertices.data());
        part.m_vertexStride = sizeof(Vec3);
        array.addIndexedMesh(part, PHY_INTEGER);
        shape = std::make_unique<btBvhTriangleMeshShape>(&array, true);
        shape->setMargin(0.01f);
    }
    // The cache is keyed by address alone, so the contents are compared to notice a mesh that was
    // edited, or a new one at an old address.
    bool IsOf(const engine::Mesh& mesh) const { return vertices == mesh.vertices && indices == mesh.triangles; }

    // A hundred rocks of one kind have one tree.
    static std::shared_ptr<Triangles> Of(const engine::Mesh& mesh) {
        static std::unordered_map<const engine::Mesh*, std::weak_ptr<Triangles>> known;
        std::weak_ptr<Triangles>& entry = known[&mesh];
        std::shared_ptr<Triangles> triangles = entry.lock();
        if (triangles && triangles->IsOf(mesh)) return triangles;
        // Colliders that hold the former tree keep it until their own shape is remade.
        entry = triangles = std::make_shared<Triangles>(mesh);
        // Clears out entries that no collider holds any more. The new one survives because
        // `triangles` still owns it.
        std::erase_if(known, [](const auto& old) { return old.second.expired(); });
        return triangles;
    }
};

MeshCollider::~MeshCollider() = default;

Ref<engine::Mesh> MeshCollider::Mesh() const {
    if (_mesh) return _mesh;
    Ref<MeshHolder> holder = Find<MeshHolder>();
    return holder ? holder->SharedMesh : Ref<engine::Mesh>();
}
void MeshCollider::SetMesh(Ref<engine::Mesh> mesh) {
    _mesh = std::move(mesh);
    ShapeChanged();
}
void MeshCollider::SetConvex(bool convex) {
    _convex = convex;
    ShapeChanged();
}

static BulletPtr<btCollisionShape> HullOf(const engine::Mesh& mesh, Vec3 scale) {
    btConvexHullShape all;
    // `false` puts off the bounds, which are worked out once after the loop and not for each
    // point.
    for (Vec3 vertex : mesh.vertices) all.addPoint(ToBullet(vertex * scale), false);
    all.recalcLocalAabb();
    // Without a margin here the outline is not swollen before the final hull gets its own.
    all.setMargin(0);
    btShapeHull outline(&all); // at most 42 points
    outline.buildHull(0);
    auto hull = BulletPtr<btCollisionShape>(
        new btConvexHullShape(reinterpret_cast<const btScalar*>(outline.getVertexPointer()), outline.numVertices()));
    hull->setMargin(0.01f);
    return hull;
}

BulletPtr<btCollisionShape> MeshCollider::MakeShape(Vec3 scale) const {
    Ref<engine::Mesh> mesh = Mesh();
    // A scale of nearly zero on one axis would flatten the mesh, and SurfaceNormal divides by the
    // scale.
    if (!mesh || mesh->triangles.empty() || std::min({scale.x, scale.y, scale.z}) < 1e-6f) return nullptr;
    // The answer depends on the body at this moment, which is why Rejoin marks the shape stale.
    if (_convex || Body()) return HullOf(*mesh, scale);
    // Held as a member because the scaled shape only points to the tree and does not own it.
    _triangles = Triangles::Of(*mesh);
    return BulletPtr<btCollisionShape>(new btScaledBvhTriangleMeshShape(_triangles->shape.get(), ToBullet(scale)));
}

COMPONENT(MeshCollider, BASE(Collider), FIELD(_mesh), FIELD(_convex))

} // namespace engine
