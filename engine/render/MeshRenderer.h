// Shows the mesh of the `MeshHolder` on the same object. A mesh with coarser levels is drawn in the one that fits its
// size on the screen.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {

class MeshHolder : public Component {
public:
    Ref<engine::Mesh> SharedMesh;
};

class MeshRenderer : public Renderer {
public:
    Bounds WorldBounds() const override;
    void AddTo(DrawList& list) override;
    Ref<engine::Mesh> Mesh() const; // or none

private:
    mutable Ref<MeshHolder> _holder;
};

} // namespace engine
