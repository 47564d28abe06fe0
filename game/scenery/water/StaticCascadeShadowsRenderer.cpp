/*
 * Renders a depth map when enabled and publishes it together with the matrix that leads from world
 * space into it. Before the map is drawn, with drawing switched off, and after disabling, a white
 * texture and a collapsed matrix are published instead, so shaders do not go on using an old map.
 */
#include "game/scenery/water/StaticCascadeShadowsRenderer.h"

#include "engine/render/Camera.h"
#include "engine/render/Draw.h"

COMPONENT(StaticCascadeShadowsRenderer, FIELD(_shadowResolution), FIELD(_enabled, "drawsMap"))

namespace {
void PublishShadows(const Ref<engine::Texture>& depth, const Mat4& projection) {
    engine::Shader::SetGlobal("_CachedShadowDepthTexture", depth);
    engine::Shader::SetGlobal("_CachedShadowProjection", projection);
}
// Scaling by zero takes any position to the origin, so each lookup lands on the same spot of the
// white texture.
void PublishNoShadows() { PublishShadows(engine::Texture::White(), Mat4::Scale(Vec3(0))); }
} // namespace

void StaticCascadeShadowsRenderer::OnEnabled() {
    PublishNoShadows();
    if (_enabled) RenderMap();
}

void StaticCascadeShadowsRenderer::OnDisabled() {
    DepthTexture = {};
    PublishNoShadows();
}

void StaticCascadeShadowsRenderer::RenderMap() {
    DepthTexture = engine::Targets::Take(
        {_shadowResolution, _shadowResolution, engine::Depth16, engine::TextureFormat::DepthOnly});
    Ref<engine::Camera> camera = Find<engine::Camera>();
    camera->target = DepthTexture;
    camera->Render();
    PublishShadows(DepthTexture, engine::Draw::DeviceProjection(camera->Projection() * Place().InverseMatrix()));
    // The camera lets go of the map, while DepthTexture keeps holding it.
    camera->target = {};
}
