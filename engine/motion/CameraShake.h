// Shakes the picture of the camera on its object. Only what is drawn moves: conversions between world and screen stay
// steady.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Camera.h"

namespace engine {

class CameraShake : public Behaviour {
public:
    struct Still {
        Mat4 cameraToWorld, worldToCamera;
    };

    // Swings `count` times to and fro, each in another direction. `positionAmount` times `distance` says how many
    // units, `rotationAmount` how many degrees; each swing loses the share `decay` of the one before. `speed` is in
    // radians a second. The interface takes part with the share `uiShake`.
    void Shake(int count, Vec3 positionAmount, Vec3 rotationAmount, float distance, float speed, float decay,
               float uiShake = 0);
    bool IsShaking() const { return !_swings.empty(); }
    Still Unshaken() const;

protected:
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct Swing {
        Vec3 position, rotation;
        float speed, decay, uiShake;
        int left;
        float phase = 0;
        Vec3 direction, turn;
        void TakeDirection();
    };
    std::vector<Swing> _swings;
};

} // namespace engine
