// Shows a texture, a camera's target or a part of either. Without any it draws nothing.
#pragma once

#include "engine/ui/canvas/Graphic.h"

namespace engine {

class RawImage : public Graphic {
public:
    const Ref<engine::Texture>& Texture() const { return _texture; }
    void SetTexture(Ref<engine::Texture> texture); // also a target
    Rect Uv() const { return _uv; }
    void SetUv(Rect uv);

protected:
    void Build(Mesh2D& mesh) override;

    Ref<engine::Texture> _texture;
    Rect _uv{0, 0, 1, 1};
};

} // namespace engine
