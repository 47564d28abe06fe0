/*
 * Draws its span of matrices in one call, or else one by one in steps of four: ten matrices give
 * the indices 0, 4 and 8.
 */
#include "game/scenery/look/RendererGroup.h"

#include "engine/platform/Device.h"
#include "engine/render/Draw.h"

void RendererGroup::Render() const {
    if (engine::Device::Instancing) return engine::Draw::Mesh(_mesh, _material, _transforms);
    for (size_t i = 0; i < _transforms.size(); i += _nonInstancedRendererDownscaleFactor)
        engine::Draw::Mesh(_mesh, _material, _transforms[i]);
}
