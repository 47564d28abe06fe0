// Hides the model of another participant's subsystem while it is too small on the screen. Looks twice a second.
#pragma once

#include "base/Ref.h"

#include <vector>

namespace engine {
class Animator;
class Camera;
class MeshRenderer;
class Transform;
} // namespace engine

class ShipWeaponInstanceLOD {
public:
    ShipWeaponInstanceLOD(engine::Transform& weapon, float size);
    void Update();

private:
    static constexpr float mCheckInterval = 0.5f;

    Ref<engine::Camera> mCamera;
    Ref<engine::Transform> mWeaponTransform;
    std::vector<Ref<engine::MeshRenderer>> mMeshRenderers;
    Ref<engine::Animator> mAnimator; // or none
    float mSize, mTimeToCheck;
    bool mEnabled = true;
};
