/*
 * Pins the trail's height each frame but leaves x and z to the parent's movement, and shows the
 * trail only while the reference renderer is visible. At a parent height of -1 or lower it
 * switches off its own object, which also ends these updates.
 */
#include "game/legacy/scenery/TEMPWaterTrail.h"

#include "engine/maths/Maths.h"

COMPONENT(TEMPWaterTrail)

void TEMPWaterTrail::OnStarted() {
    _trail = Find<engine::TrailRenderer>();
    _reference = Place().Parent()->Child(0).Find<engine::Renderer>();
}

void TEMPWaterTrail::OnFrame() {
    constexpr float Dived = -1, AboveSurface = 0.02f;
    if (Place().Parent()->Position().y <= Dived) return Owner().SetActive(false);
    const Vec3 at = Place().Position();
    Place().SetPositionAndRotation({at.x, AboveSurface, at.z}, engine::FromTo(Vec3::Up(), Vec3::Forward()));
    _trail->SetEnabled(_reference->IsVisible());
}
