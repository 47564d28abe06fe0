// Scrolls the main texture of a shared material while it is enabled, and puts it back afterwards.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"

class MaterialOffsetChanger : public engine::Behaviour {
protected:
    void OnEnabled() override { _defaultOffset = _material->TextureOffset(); }
    void OnFrame() override { _material->SetTextureOffset(_material->TextureOffset() + _speed); }
    void OnDisabled() override { _material->SetTextureOffset(_defaultOffset); }

private:
    Ref<engine::Material> _material;
    Vec2 _speed; // a frame, however long that is
    Vec2 _defaultOffset;
};
