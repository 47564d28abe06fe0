/*
 * Looks up the mesh afresh at each call through the holder it remembers, so that bounds and
 * drawing follow when another mesh is put into the holder.
 */
#include "engine/render/MeshRenderer.h"

namespace engine {

Ref<engine::Mesh> MeshRenderer::Mesh() const {
    // A search that found nothing is repeated at the next call, so the holder may be added later.
    if (!_holder) _holder = Find<MeshHolder>();
    return _holder ? _holder->SharedMesh : Ref<engine::Mesh>();
}

Bounds MeshRenderer::WorldBounds() const {
    Ref<engine::Mesh> mesh = Mesh();
    // Without a mesh the bounds shrink to a point at the object.
    return mesh ? mesh->bounds.Under(Place().Matrix()) : Bounds{Place().Position(), {}};
}

void MeshRenderer::AddTo(DrawList& list) {
    Ref<engine::Mesh> mesh = Mesh();
    if (!mesh) return;
    const Mat4& matrix = Place().Matrix();
    list.Add(list.Fitting(*mesh, matrix), SharedMaterial, matrix, Block(), 0, OrderShift);
}

COMPONENT(Renderer, FIELD(SharedMaterial, "material"), FIELD(castsShadow), FIELD(receivesShadow),
          FIELD(IsStatic, "isStatic"), FIELD(LightmapIndex, "lightmapIndex"), FIELD(LightmapArea, "lightmapArea"),
          FIELD(OrderShift, "orderShift"))
COMPONENT(MeshHolder, FIELD(SharedMesh, "mesh"))
COMPONENT(MeshRenderer, BASE(Renderer))

} // namespace engine
