// Opens the dock: once the profile is there, the active boat comes out.
#pragma once

#include "engine/render/Camera.h"
#include "game/core/InitableMonoBehaviour.h"

class HangarStage : public InitableMonoBehaviour {
protected:
    void OnCreated() override;
    void SafeStart() override;

private:
    void FitCamera();

    Ref<engine::Camera> _camera;
    float _fieldOfView = 48; // on a screen of 16:9. Narrower ones see as much from side to side
};
