/*
 * Draws the part of a texture chosen by `_uv` as one quad over the object's rectangle, and redraws
 * only when a setter brings something different.
 */
#include "engine/ui/widgets/RawImage.h"

namespace engine {

void RawImage::SetTexture(Ref<engine::Texture> texture) {
    if (_texture == texture) return;
    _texture = texture;
    Redraw();
}

void RawImage::SetUv(Rect uv) {
    if (_uv == uv) return;
    _uv = uv;
    Redraw();
}

void RawImage::Build(Mesh2D& mesh) {
    if (!_texture) return;
    mesh.texture = _texture;
    mesh.Quad(Place().Rect(), _uv, {});
}

COMPONENT(RawImage, BASE(Graphic), FIELD(_texture), FIELD(_uv))

} // namespace engine
