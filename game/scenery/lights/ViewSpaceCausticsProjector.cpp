/*
 * Adds light rays to the camera's picture in two steps: one material pass fills a small texture,
 * and a second pass lays that texture over the target that was in use when the hook began. The
 * material, camera and texture are set up at enabling, and only if the shader keyword is on then;
 * a missing material therefore keeps the component idle.
 */
#include "game/scenery/lights/ViewSpaceCausticsProjector.h"

#include "engine/render/Camera.h"
#include "engine/render/Draw.h"
#include "engine/render/Screen.h"

COMPONENT(ViewSpaceCausticsProjector)

namespace {
constexpr int DrawRaysPass = 1, LayRaysOverPass = 2;

bool ShowsRays() {
    static const engine::ShaderName keyword("ENABLE_VIEWSPACE_CAUSTICS");
    return engine::Shader::IsKeywordOn(keyword);
}
} // namespace

void ViewSpaceCausticsProjector::OnEnabled() {
    if (!ShowsRays()) return;
    _material = New<engine::Material>(engine::Shader::Find("Unlit/ViewSpaceProjectedCaustics"));
    _camera = Find<engine::Camera>();
    ProjectedTexture = engine::Targets::Take({300, 60});
}

void ViewSpaceCausticsProjector::OnDisabled() {
    _material = {};
    ProjectedTexture = {};
}

void ViewSpaceCausticsProjector::OnAfterRender() {
    using engine::Draw;
    if (!_material || !ShowsRays() || engine::Screen::SkipsDrawing) return;
    static const engine::ShaderName rays("_ProjectedRaysTex1");
    // Taken before the copy into the small texture, so that the second pass can go back to it.
    engine::TargetRef output = Draw::Target();
    DescribeCamera();
    Draw::Discard(ProjectedTexture);
    Draw::Copy(engine::Texture::White(), ProjectedTexture, _material, DrawRaysPass);
    _material->Set(rays, ProjectedTexture);
    Draw::SetTarget(output);
    if (Draw::UsePass(*_material, LayRaysOverPass)) Draw::MeshNow(engine::Mesh::Named("quad"), Mat4());
}

void ViewSpaceCausticsProjector::DescribeCamera() {
    static const engine::ShaderName inverse("_CameraViewProjectionInverse"), viewInverse("_CameraViewInverse");
    const Mat4 projection = engine::Draw::DeviceProjection(_camera->Projection()), view = _camera->WorldToCamera();
    // Projection times view leads from the world to clip space, so the inverse leads a point on
    // the screen back into the world.
    _material->Set(inverse, (projection * view).Inverse());
    _material->Set(viewInverse, view.Inverse());
}
