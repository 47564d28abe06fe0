/*
 * Keeps cameras in order and moves the enabled state, with the audio listener, to the last one.
 * Push and Pop both switch the old top off, change the list and switch the new top on. Destroyed
 * cameras are dropped along the way, so that the new top is one that still exists.
 */
#include "game/kit/framework/CameraStack.h"

#include "engine/sound/AudioListener.h"

COMPONENT(CameraStack)

Ref<engine::Camera> CameraStack::TopCamera() const { return Cameras.empty() ? nullptr : Cameras.back(); }

void CameraStack::SetTopActive(bool active) {
    Ref<engine::Camera> top = TopCamera();
    if (!top) return;
    OnCameraChanged(*top, active);
    top->SetEnabled(active);
    if (Ref<engine::AudioListener> ears = top->Find<engine::AudioListener>()) ears->SetEnabled(active);
}

void CameraStack::Push(const Ref<engine::Camera>& camera) {
    if (!camera) return Log::Error("Can't push null to camera stack");
    ForgetDestroyed();
    // A camera pushed again moves to the top instead of standing in the list twice.
    std::erase(Cameras, camera);
    SetTopActive(false);
    Cameras.push_back(camera);
    SetTopActive(true);
}

void CameraStack::Pop() {
    // The last camera stays, so that Pop never leaves the stack without one to switch on.
    if (Cameras.size() < 2) return;
    SetTopActive(false);
    Cameras.pop_back();
    ForgetDestroyed();
    SetTopActive(true);
}

void CameraStack::RemoveCamera(const Ref<engine::Camera>& camera) {
    // Only the top needs the switching that Pop does; those below it were switched off when
    // another was pushed over them.
    if (!Cameras.empty() && Cameras.back() == camera)
        Pop();
    else
        std::erase(Cameras, camera);
}

// Cameras go with their scene, this does not.
void CameraStack::ForgetDestroyed() {
    std::erase_if(Cameras, [](const Ref<engine::Camera>& camera) { return !camera; });
}
