/*
 * Draws a glow and ghosts for each lamp in view, on top of what the camera has rendered. Enabled
 * lamps stand in a shared list. After the render the layer walks it, tests whether a lamp is in
 * the picture and unblocked, moves its fade, and draws quads at once in a flat projection. The
 * fade is kept on the lamp, so it carries over from frame to frame.
 */
#include "engine/render/LensFlare.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Draw.h"
#include "engine/render/EnabledOf.h"
#include "engine/render/ParticleContact.h"
#include "engine/render/Screen.h"

namespace engine {

void LensFlare::OnEnabled() { EnabledOf<LensFlare>().push_back(this); }
void LensFlare::OnDisabled() {
    std::erase(EnabledOf<LensFlare>(), this);
    // A lamp that is enabled again fades in from dark.
    _shown = 0;
}

void FlareLayer::OnAfterRender() {
    Ref<Camera> camera = Find<Camera>();
    if (!camera || !Screen::HasGraphics() || EnabledOf<LensFlare>().empty()) return;
    engine::Draw::SetView(Mat4());
    engine::Draw::SetProjection(Mat4::Orthographic(-camera->Aspect(), camera->Aspect(), -1, 1, -1, 1));
    for (LensFlare* flare : EnabledOf<LensFlare>()) Draw(*flare, *camera);
}

void FlareLayer::Draw(LensFlare& flare, Camera& camera) {
    Vec3 world = flare.Place().Position(), at = camera.WorldToViewport(world);
    bool isSeen = at.z > 0 && at.x > -0.1f && at.x < 1.1f && at.y > -0.1f && at.y < 1.1f && at.z < flare.reach;
    if (isSeen) {
        Vec3 eye = camera.Place().Position();
        // The test stops 2% short of the lamp, so that what lies right at it does not hide it: at
        // 100 m, the last 2 m are left out.
        isSeen = !FindParticleContact(eye, world + (eye - world) * 0.02f, flare.blockers);
    }
    float step = flare.fadeSpeed * Time::RealDelta;
    // At a fade speed of 5 a full fade takes 0.2 seconds.
    flare._shown = std::clamp(flare._shown + (isSeen ? step : -step), 0.f, 1.f);
    float light = flare._shown * flare.brightness * std::clamp(1 - at.z / flare.reach, 0.f, 1.f);
    if (light <= 0.01f) return;

    static const ShaderName tint("_Color"), picture("_MainTex");
    static const Ref<Mesh> quad = Mesh::Named("quad");
    static Ref<Material> glow, ghost;
    if (!glow) {
        glow = New<Material>(Shader::Find("Effects/Flare"));
        glow->Set(picture, Texture::Named("flare"));
        ghost = glow->Copy();
        ghost->Set(picture, Texture::Named("flare_ring"));
    }
    Vec2 place((at.x * 2 - 1) * camera.Aspect(), at.y * 2 - 1);
    auto show = [&](Material& material, Vec2 where, float size, float strength) {
        material.Set(tint, flare.colour * strength);
        // The picture is 2 units high here, hence the doubling: size 0.25 gives a quad of 0.5.
        if (material.SetPass(0)) engine::Draw::MeshNow(quad, Mat4::Place(Vec3(where), Quat(), Vec3(size * 2)));
    };
    show(*glow, place, flare.size, light);
    for (int i = 0; i < flare.ghosts; i++) {
        // Four ghosts lie at 0.55, 0.1, -0.35 and -0.8 of the lamp's way from the middle.
        float along = 0.55f - 0.45f * static_cast<float>(i); // beyond the middle it comes out on the other side
        show(*ghost, place * along, flare.size * (0.25f + 0.12f * static_cast<float>(i % 3)), light * 0.18f);
    }
}

COMPONENT(LensFlare, FIELD(colour), FIELD(brightness), FIELD(size), FIELD(ghosts), FIELD(reach), FIELD(fadeSpeed),
          FIELD(blockers))
COMPONENT(FlareLayer)

} // namespace engine
