// Opens the dock: once the profile is there, the active boat comes out. The web of light that the waves gather moves
// over everything, and the ground lies in the dark, so that the interface reads well above it.
#pragma once

#include "engine/render/Camera.h"
#include "game/core/InitableMonoBehaviour.h"

class HangarStage : public InitableMonoBehaviour {
protected:
    void OnCreated() override;
    void OnDestroyed() override;
    void SafeStart() override;

private:
    void FitCamera();

    Vec3 _caustics{28, 0.02f, 0.5f}; // metres, speed, strength
    Colour _depths{0.024f, 0.1f, 0.13f, 0.9f};
    float _depthsBelow = -13, _depthsFade = 13;
    Ref<engine::Camera> _camera;
    float _fieldOfView = 48; // on a screen of 16:9. Narrower ones see as much from side to side
};
