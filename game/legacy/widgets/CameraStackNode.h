// Puts the camera on its object onto the camera stack, or leaves it off until somebody pushes it.
#pragma once

#include "base/Container.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/kit/framework/CameraStack.h"

class CameraStackNode : public InitableMonoBehaviour {
protected:
    void SafeStart() override;
    void OnDestroyed() override;

private:
    Service<CameraStack> _stack;
    bool _activateOnStart = false;
};
