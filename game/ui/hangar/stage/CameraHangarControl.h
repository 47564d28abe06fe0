// Turns the hangar's camera around the boat on show. Its own place is the middle of the orbit, an ellipse above the
// boat's slot; a drag across the whole screen makes half a turn. When another boat comes, all glides to its new place.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"

class SubmarineCameraPreset;

class CameraHangarControl : public engine::Behaviour {
public:
    float Turns() const { return _currValue; } // where on its orbit the camera is

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void SetupEllipse(const Ref<engine::Transform>& slot, const Ref<SubmarineCameraPreset>& preset);
    void OnShipMovingDone();
    void ReadDrag();
    void SetLookPoint();
    void FitIntoWindow();
    float DistanceOffset() const;
    Vec3 OrbitPosition() const;

    float _currValue = 0, _lastValue = 0; // in turns
    float _dragDistance = 0;              // of the last step, as a share of the screen's width
    float _lastPos = 0;                   // of the pointer; 0: none yet
    engine::Curve _xOffsetCurve;          // sideways swing of the look target over one turn; set in the scene
    Vec3 _lookPoint;
    bool _initialized = false;
    bool _submarineMoving = false;
    engine::Curve _moveCurve; // of the glides; set in the scene
    float _moveTime = 0.5f;
    Ref<engine::Transform> _lookTarget; // set in the scene
    Ref<engine::Transform> _mainCameraTransform;
    Ref<engine::Camera> _camera;
    Ref<engine::Transform> _slotPos;
    Ref<SubmarineCameraPreset> _preset;
    engine::Tween _moving, _cameraMoving, _lookTargetMoving;

    Vec3 _framing{0, 0, 1}, _framingSpeed; // how far the picture is shifted, in halves of it, and its zoom
};
