// Base of whatever shows in the world. Cameras ask the enabled renderers of their layers whose bounds they see to add
// their meshes to a list.
#pragma once

#include "engine/core/Transform.h"
#include "engine/render/DrawList.h"

namespace engine {

class Renderer : public Switchable {
public:
    Ref<engine::Material> SharedMaterial;
    ShaderValues Properties; // values of this renderer alone
    bool castsShadow = true, receivesShadow = true;
    bool IsStatic = false;
    int LightmapIndex = -1;
    Vec4 LightmapArea{1, 1, 0, 0}; // scale and offset
    int OrderShift = 0;            // of see-through ones: higher lie on top
    bool leftOut = false;          // of the present camera's picture, by a DetailGroup

    // The renderer's own copy, made on first use.
    const Ref<engine::Material>& Material();
    void SetMaterial(Ref<engine::Material> material) { SharedMaterial = std::move(material); }
    bool IsVisible() const { return _seen; } // to any camera, in the last frame that was drawn

    virtual Bounds WorldBounds() const = 0;
    virtual void AddTo(DrawList& list) = 0;

    static const std::vector<Renderer*>& All();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    // The renderer's values, with its lightmap among them.
    const ShaderValues* Block();

private:
    friend class Camera;
    friend class Compositor;
    Ref<engine::Material> _own;
    int _listIndex = -1;
    bool _seen = false, _seenNow = false;
    bool _inCanvas = false; // drawn at its place among the interface
    friend class UiDrawing;
};

} // namespace engine
