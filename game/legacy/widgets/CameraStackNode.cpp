/*
 * Pushes its camera onto the stack at the start, or else disables it together with the audio
 * listener beside it. On destruction the camera is taken off the stack again.
 */
#include "game/legacy/widgets/CameraStackNode.h"

#include "engine/sound/AudioListener.h"

COMPONENT(CameraStackNode, FIELD(_activateOnStart))

void CameraStackNode::SafeStart() {
    Ref<engine::Camera> camera = Find<engine::Camera>();
    if (_activateOnStart && _stack) return _stack->Push(camera);
    if (Ref<engine::AudioListener> ears = Find<engine::AudioListener>()) ears->SetEnabled(false);
    if (camera) camera->SetEnabled(false);
}

void CameraStackNode::OnDestroyed() {
    if (_stack) _stack->RemoveCamera(Find<engine::Camera>());
}
