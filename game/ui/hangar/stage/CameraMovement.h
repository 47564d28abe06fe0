// A camera above a plain that the player drags across with the mouse or a finger. It slides on after the release, slows
// down, and stays inside of a rectangle. The grabbed point stays under the finger.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Camera.h"

class CameraMovement : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    void Pan();
    void Slide();
    void Clamp();

    static constexpr float Fps = 5; // how much of a frame's speed the slide takes over

    float damping = 0.3f;       // seconds
    Ref<engine::Camera> Camera; // set in the scene
    float planeHeight = 0;
    Vec3 boundsCenter{-7, 0, -7}, boundsSize{25, 1, 25};
    bool _panMode = false;
    Vec3 _panOffset, _speed, _lastPosition, _refSpeed, _clampPosition;
};
