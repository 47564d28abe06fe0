// Draws one mesh at many places: in one go where the device can, else only every fourth copy.
#pragma once

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

#include <span>

class RendererGroup {
public:
    RendererGroup(Ref<engine::Mesh> mesh, Ref<engine::Material> material)
        : _mesh(std::move(mesh)), _material(std::move(material)) {}

    void SetTransforms(std::span<const Mat4> transforms) { _transforms = transforms; } // the caller keeps them
    void Render() const;                                                               // for this frame

private:
    static constexpr size_t _nonInstancedRendererDownscaleFactor = 4;

    Ref<engine::Mesh> _mesh;
    Ref<engine::Material> _material;
    std::span<const Mat4> _transforms;
};
