// Narrows the field of view in aim mode, the more the further away the target is.
#pragma once

#include "engine/core/Behaviour.h"

class CameraFovControl : public engine::Behaviour {
public:
    void SetZoomed(bool zoomed) { _isZoomed = zoomed; }
    void SetDistanceToTarget(float distance) { _distanceToTarget = distance * 10; } // 0: no target
    float GetZoomRatio() const;

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    float FogLerp = 7;       // rate of the smoothing
    float _fovAimValue = 25; // without a target
    float _minFovValue = 5, _fovZoomRate = 0.1f;

    Ref<engine::Camera> _camera;
    float _defaultFov = 75, _currentFov = 75, _distanceToTarget = 0;
    bool _isZoomed = false;
};
