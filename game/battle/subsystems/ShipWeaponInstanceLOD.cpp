/*
 * Switches a weapon model's renderers and animator on or off by weighing its squared distance from
 * the camera, scaled by the field of view, against its size.
 */
#include "game/battle/subsystems/ShipWeaponInstanceLOD.h"

#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"
#include "game/core/Utilities.h"

// The random first delay spreads the checks of many models over different frames.
ShipWeaponInstanceLOD::ShipWeaponInstanceLOD(engine::Transform& weapon, float size)
    : mCamera(Utilities::GetCamera()), mWeaponTransform(&weapon),
      mMeshRenderers(weapon.All<engine::MeshRenderer>(engine::Down)), mAnimator(weapon.Find<engine::Animator>()),
      mSize(size), mTimeToCheck(engine::Time::Game + Utilities::GetRandomFloat(0, mCheckInterval)) {}

void ShipWeaponInstanceLOD::Update() {
    if (!mCamera || engine::Time::Game < mTimeToCheck) return;
    mTimeToCheck += mCheckInterval;
    float width = mCamera->fieldOfView / 60;
    float squaredDistance = (mCamera->Place().Position() - mWeaponTransform->Position()).LengthSquared();
    // With a 60 degree view and size 1 the model hides from a squared distance of 20000, about 141
    // units. Quality level 0 hides it at any distance.
    bool visible = squaredDistance * width * width * width * 0.00005f < mSize && engine::Quality::Level > 0;
    if (std::exchange(mEnabled, visible) == visible) return;
    for (const Ref<engine::MeshRenderer>& renderer : mMeshRenderers) renderer->SetEnabled(visible);
    if (mAnimator) mAnimator->SetEnabled(visible);
}
