// The triangles of a mesh, hit from both sides. On a body, or when `convex` is set, the hull around them counts
// instead: moving things collide as solids.
#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"

namespace engine {

class MeshCollider : public Collider {
public:
    ~MeshCollider() override;
    Ref<engine::Mesh> Mesh() const;       // until it is set, that of the MeshHolder on this object
    void SetMesh(Ref<engine::Mesh> mesh); // again after its triangles changed
    bool Convex() const { return _convex; }
    void SetConvex(bool convex);

protected:
    BulletPtr<btCollisionShape> MakeShape(Vec3 scale) const override;

    Ref<engine::Mesh> _mesh;
    bool _convex = false;

private:
    struct Triangles; // shared by all colliders of one mesh
    mutable std::shared_ptr<Triangles> _triangles;
};

} // namespace engine
