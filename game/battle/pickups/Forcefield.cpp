/*
 * Keeps one hit at a time in the renderer's properties, as a point and a strength. A hit
 * overwrites the one before at full strength, and each frame then eases the strength towards
 * `DefaultMaskFade`.
 */
#include "game/battle/pickups/Forcefield.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/maths/Maths.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

static const engine::ShaderName forcefieldMask("_Pos_a"); // the hit in the mesh's space, and its strength

void Forcefield::UpdateMask(Vec3 worldPoint) {
    forceField->Properties.Set(forcefieldMask, Vec4(forceField->Place().ToLocal(worldPoint), 1));
}

void Forcefield::FadeMask() {
    Vec4 mask = forceField->Properties.Get<Vec4>(forcefieldMask);
    // A strength this close to zero is left alone, so it does not climb back to the resting value.
    if (mask.w <= 0.005f) return;
    // Closes a share of the remaining gap: at a rate of 2 and a frame of 0.02 s that is 4 %, so 1
    // becomes 0.98 on the way to 0.5.
    mask.w = engine::Lerp(mask.w, DefaultMaskFade, engine::Time::Delta * decayTime);
    forceField->Properties.Set(forcefieldMask, mask);
}

void Forcefield::OnMouseHit() {
    constexpr float Reach = 100;
    if (!engine::Input::MouseDown(0)) return;
    engine::CameraRay ray = engine::Camera::Main()->Ray(engine::Input::MousePosition);
    if (auto hit = Place().Root().Find<engine::Collider>()->Ray(ray.origin, ray.direction, Reach))
        UpdateMask(hit->point);
}

COMPONENT(Forcefield, FIELD(forceField), FIELD(decayTime), FIELD(DefaultMaskFade))
