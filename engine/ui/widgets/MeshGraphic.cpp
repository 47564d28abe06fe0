/*
 * Copies a mesh with its texture into the interface's own mesh whenever the graphic is built.
 */
#include "engine/ui/widgets/MeshGraphic.h"

#include "base/Log.h"

namespace engine {

void MeshGraphic::SetMesh(Ref<engine::Mesh> mesh) {
    // Not compared with the old one, so setting the same mesh again redraws it.
    _mesh = mesh;
    Redraw();
}

void MeshGraphic::SetTexture(Ref<engine::Texture> texture) {
    if (_texture == texture) return;
    _texture = texture;
    Redraw();
}

void MeshGraphic::Build(Mesh2D& mesh) {
    if (!_mesh) return;
    if (!_mesh->HasShortIndices()) return Log::Warning("Mesh {} is too large for the interface", _mesh->Name());
    mesh.texture = _texture;
    // Vertices without a texture coordinate or colour of their own get the default.
    for (size_t i = 0; i < _mesh->vertices.size(); i++)
        mesh.vertices.push_back({_mesh->vertices[i], i < _mesh->uv.size() ? _mesh->uv[i] : Vec2(),
                                 i < _mesh->colours.size() ? _mesh->colours[i] : Colour32()});
    // The check for short indices above makes this narrowing lossless.
    for (uint32_t index : _mesh->triangles) mesh.indices.push_back(static_cast<uint16_t>(index));
}

COMPONENT(MeshGraphic, BASE(Graphic), FIELD(_mesh), FIELD(_texture))

} // namespace engine
