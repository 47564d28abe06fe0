// Draws any mesh in the interface, in the units of the rectangle, from both sides.
#pragma once

#include "engine/render/Mesh.h"
#include "engine/ui/canvas/Graphic.h"

namespace engine {

class MeshGraphic : public Graphic {
public:
    const Ref<engine::Mesh>& Mesh() const { return _mesh; }
    void SetMesh(Ref<engine::Mesh> mesh); // also after its triangles changed
    const Ref<engine::Texture>& Texture() const { return _texture; }
    void SetTexture(Ref<engine::Texture> texture);

protected:
    void Build(Mesh2D& mesh) override;

private:
    Ref<engine::Mesh> _mesh;
    Ref<engine::Texture> _texture;
};

} // namespace engine
