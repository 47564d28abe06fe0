/*
 * Eases the field of view in two stages: _currentFov follows the goal of the frame, and the camera
 * follows _currentFov.
 */
#include "game/battle/cameras/CameraFovControl.h"

#include "engine/render/Camera.h"
#include "game/battle/cameras/Glide.h"

void CameraFovControl::OnStarted() {
    _camera = Find<engine::Camera>(engine::Down, engine::AlsoInactive);
    _currentFov = _defaultFov = _camera->fieldOfView;
}

void CameraFovControl::OnFrame() {
    float goal = _defaultFov;
    // With a default of 75, a distance set as 30 is held as 300 and gives 75 - 30 = 45; from 70 on
    // the minimum of 5 holds.
    if (_isZoomed) goal = _distanceToTarget > 0 ? _defaultFov - _distanceToTarget * _fovZoomRate : _fovAimValue;
    _currentFov = Glide(_currentFov, std::max(goal, _minFovValue), FogLerp);
    _camera->fieldOfView = GlideBy(FogLerp * TunedFrame, _camera->fieldOfView, _currentFov);
}

float CameraFovControl::GetZoomRatio() const { return _camera ? _defaultFov / _camera->fieldOfView : 1; }

COMPONENT(CameraFovControl, FIELD(FogLerp), FIELD(_fovAimValue), FIELD(_minFovValue), FIELD(_fovZoomRate))
