// Shows a mesh that bones bend. The bones are set at run time, in the order of the mesh's bind poses; without any it is
// drawn like any mesh.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {

class SkinnedRenderer : public Renderer {
public:
    Ref<engine::Mesh> SharedMesh;
    std::vector<Ref<Transform>> Bones;
    int BonesPerVertex = 4; // only kept: weights that are 0 cost nothing
    bool UpdatesUnseen = false;

    ~SkinnedRenderer() override;
    Bounds WorldBounds() const override;
    void AddTo(DrawList& list) override;

private:
    unsigned UploadBones();
    unsigned _buffer = 0, _texture = 0;
};

} // namespace engine
