// The cameras that may show the interface's world, of which only the top one is on, with its ears. The last one stays.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Camera.h"

class CameraStack : public engine::Behaviour {
public:
    Event<engine::Camera&, bool> OnCameraChanged; // it is about to be switched on or off

    void Push(const Ref<engine::Camera>& camera); // from its old place to the top
    void Pop();
    void RemoveCamera(const Ref<engine::Camera>& camera);
    Ref<engine::Camera> TopCamera() const; // or none

private:
    void SetTopActive(bool active);
    void ForgetDestroyed();

    std::vector<Ref<engine::Camera>> Cameras; // the last one on top
};
