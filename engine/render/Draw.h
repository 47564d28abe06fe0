// Drawing from code. `Draw::Mesh` queues for this frame and every camera; the rest works at once on the present target,
// as in `OnAfterRender`. Without graphics all of it does nothing.
//
//     Draw::Copy(source, t, material, pass);               // source is "_MainTex"; all passes without `pass`
//     material->SetPass(0); Draw::MeshNow(mesh, matrix);
//     Draw::Mesh(mesh, material, matrices);                // one draw for all copies
#pragma once

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Target.h"

#include <span>

namespace engine {

struct View;

class Draw {
public:
    static void Mesh(const Ref<engine::Mesh>& mesh, const Ref<Material>& material, const Mat4& matrix, int layer = 0,
                     const Ref<ShaderValues>& block = {});
    static void Mesh(const Ref<engine::Mesh>& mesh, const Ref<Material>& material, std::span<const Mat4> matrices,
                     int layer = 0);

    // The picture being drawn into: in a camera's callbacks its output. None stands for the player's picture.
    static const TargetRef& Target();
    static void SetTarget(const TargetRef& target);
    static void Clear(Colour colour, bool colours = true, bool depth = true);
    static void Discard(const TargetRef& target); // its contents are no longer needed
    // Without a target it goes into the player's picture. `to` is the present target afterwards.
    static void Copy(const Ref<Texture>& source, const TargetRef& to, const Ref<Material>& material = {},
                     int pass = -1);

    static bool UsePass(Material& material, int pass);
    static void MeshNow(const engine::Mesh& mesh, const Mat4& matrix);
    static void MeshNow(const Ref<engine::Mesh>& mesh, const Mat4& matrix) { MeshNow(*mesh, matrix); }

    static void InvertCulling(bool on);
    static void SetProjection(const Mat4& projection);
    static void SetView(const Mat4& worldToCamera);
    static Mat4 DeviceProjection(const Mat4& projection) { return projection; }

    // For the debug window: what each camera and the interface drew in the last frame.
    struct Figures {
        String name;
        int draws, triangles;
    };
    static const std::vector<Figures>& LastFrame();

private:
    friend class Camera;
    friend class UiPlanes;
    static void UseView(const View& view);  // for all that is drawn from now on
    static void KeepView(const View& view); // the same, but costs nothing unless something is drawn
    static const View& PresentView();
};

} // namespace engine
