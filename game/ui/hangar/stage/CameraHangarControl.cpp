/*
 * Moves the hangar's camera in two ways: by glides when the switcher announces another boat, and
 * by drags that change _currValue, the place on the orbit in turns. SetupEllipse has to run once
 * with a main camera present before OnFrame does anything. From then on each frame reads the
 * pointer, moves the camera if the value changed, aims it and bends its projection to fit the free
 * window. Reflection caching is off while a boat moves or the pointer is held.
 */
#include "game/ui/hangar/stage/CameraHangarControl.h"

#include "engine/input/Input.h"
#include "engine/maths/Maths.h"
#include "engine/maths/Smooth.h"
#include "engine/render/Screen.h"
#include "game/scenery/water/ReflectionBufferGenerator.h"
#include "game/ui/hangar/stage/BoatWindow.h"
#include "game/ui/hangar/stage/SubmarineCameraSwitcher.h"

COMPONENT(CameraHangarControl, FIELD(_currValue), FIELD(_xOffsetCurve), FIELD(_moveCurve), FIELD(_moveTime),
          FIELD(_lookTarget))

static float ShareOfTurn(float turns) { return turns - std::floor(turns); }

void CameraHangarControl::OnCreated() {
    SubmarineCameraSwitcher::OnCameraDistanceChange.Subscribe(this, &CameraHangarControl::SetupEllipse);
    SubmarineCameraSwitcher::OnSubmarineMovingDone.Subscribe(this, &CameraHangarControl::OnShipMovingDone);
}

float CameraHangarControl::DistanceOffset() const {
    const Ref<SubmarineCameraSwitcher>& switcher = SubmarineCameraSwitcher::Instance;
    return switcher && switcher->CurrentPreset() ? switcher->CurrentPreset()->CameraDistance : 40;
}

Vec3 CameraHangarControl::OrbitPosition() const {
    // Only the fraction of the turns counts, also below zero: -0.25 becomes 0.75. At 0 the camera
    // stands on the +x side of the centre, at 0.25 on the +z side.
    float angle = 2 * Pi * ShareOfTurn(_currValue), distance = DistanceOffset();
    Vec3 centre = Place().Position();
    return {centre.x + _preset->EllipseAxis.x * distance * std::cos(angle), _preset->CamYPos,
            centre.z + _preset->EllipseAxis.y * distance * std::sin(angle)};
}

void CameraHangarControl::SetLookPoint() {
    _lookPoint = Place().Position();
    // The curve is read a quarter turn ahead and wrapped to stay within one turn: at 0.9 it is
    // read at 0.15.
    _lookPoint.x += _xOffsetCurve.At(ShareOfTurn(_currValue + 0.25f)) * _preset->LookOffset;
}

void CameraHangarControl::SetupEllipse(const Ref<engine::Transform>& slot, const Ref<SubmarineCameraPreset>& preset) {
    ReflectionBufferGenerator::CacheReflection = false;
    _slotPos = slot;
    _preset = preset;
    Vec3 centre = slot->Position() + Vec3::Up() * preset->YOffset;
    if (_initialized) {
        _moving.Kill();
        _moving = engine::Tween::Move(this, centre, _moveTime).Ease(_moveCurve);
        _cameraMoving.Kill();
        _cameraMoving = engine::Tween::Move(_mainCameraTransform, OrbitPosition(), _moveTime).Ease(_moveCurve);
    } else {
        Ref<engine::Camera> camera = engine::Camera::Main();
        // _initialized stays false here, so OnFrame keeps idle and the next boat tries the setup
        // again.
        if (!camera) return;
        _camera = camera;
        _mainCameraTransform = &camera->Place();
        // The centre must be in place first, because OrbitPosition reads it from there.
        Place().SetPosition(centre);
        _mainCameraTransform->SetPosition(OrbitPosition());
        _lastValue = _currValue;
    }
    SetLookPoint();
    _lookTargetMoving.Kill();
    _lookTargetMoving = engine::Tween::Move(_lookTarget, _lookPoint, _moveTime).Ease(_moveCurve);
    _initialized = true;
    _submarineMoving = true;
}

void CameraHangarControl::OnShipMovingDone() {
    _submarineMoving = false;
    ReflectionBufferGenerator::CacheReflection = true;
}

// The finger counts as the mouse.
void CameraHangarControl::ReadDrag() {
    if (!engine::Input::MouseHeld(0)) {
        // While a boat still glides, the cache stays off, and OnShipMovingDone turns it on later.
        if (!_submarineMoving) ReflectionBufferGenerator::CacheReflection = true;
        _dragDistance = _lastPos = 0;
        return;
    }
    // Over the interface the drag starts anew at each frame, so it turns nothing. Leaving the
    // interface then causes no jump, since the last position is still recorded below.
    if (engine::Input::IsOverUi()) _dragDistance = _lastPos = 0;
    ReflectionBufferGenerator::CacheReflection = false;
    float x = engine::Input::MousePosition.x;
    // The first frame of a press has nothing to compare with. Later, 100 pixels on a screen 1000
    // wide give 0.1, which OnFrame turns into -0.05 of a turn, or 18 degrees.
    if (_lastPos != 0) _dragDistance = (x - _lastPos) / engine::Screen::Size().x;
    _lastPos = x;
}

// The boat shows in the middle of what the screen leaves free for it. The lens does that: the camera stays in the dock.
void CameraHangarControl::FitIntoWindow() {
    constexpr float BoatWidth = 1.1f; // of the longest from the side, in heights of the picture
    Rect window = BoatWindow::Shown();
    // With an aspect of 2, a window 0.4 wide gives 0.8 / 1.1, about 0.73. A narrow one stops at
    // 0.5, and a wide one never enlarges the picture.
    float zoom = std::clamp(window.width * _camera->Aspect() / BoatWidth, 0.5f, 1.f);
    // The window's centre, measured from the middle in halves of the picture: x 0.4 and width 0.6
    // give 0.4.
    Vec3 wanted(window.x * 2 + window.width - 1, window.y * 2 + window.height - 1, zoom);
    _framing = engine::Smooth(_framing, wanted, _framingSpeed, 0.15f);

    // The near end looks longer than the far one.
    _camera->ProjectionOverride.reset();
    Vec3 middle = Place().Position(), end = Vec3::Forward() * (DistanceOffset() * 0.4f);
    // How far the midpoint of both ends, as seen, lies off the picture's middle, in halves. Ends
    // at 0.3 and 0.8 give 0.1. It is measured after the override is cleared, so last frame's shift
    // does not enter.
    float seenMiddle = _camera->WorldToViewport(middle + end).x + _camera->WorldToViewport(middle - end).x - 1;
    // The picture is scaled first and shifted afterwards, so the measured offset has to be scaled
    // too before it is taken off. The boat's visible middle then lands on _framing.x.
    _camera->ProjectionOverride = Mat4::Translate({_framing.x - seenMiddle * _framing.z, _framing.y, 0}) *
                                  Mat4::Scale({_framing.z, _framing.z, 1}) * _camera->Projection();
}

void CameraHangarControl::OnFrame() {
    if (!_initialized || !_mainCameraTransform) return;
    ReadDrag();
    _currValue += _dragDistance * -0.5f;
    // The glides must end before the new positions are worked out. Both depend on this object's
    // place, which _moving changes, and a glide still running would pull the camera off its orbit
    // again.
    if (_currValue != _lastValue) {
        _moving.Finish();
        _cameraMoving.Finish();
        _lookTargetMoving.Finish();
        SetLookPoint();
        _lookTarget->SetPosition(_lookPoint);
        _mainCameraTransform->SetPosition(OrbitPosition());
    }
    // Done each frame, because glides move the camera and its target without any drag. It comes
    // before FitIntoWindow, which measures through the aimed camera.
    _mainCameraTransform->LookAt(_lookTarget->Position());
    FitIntoWindow();
    _lastValue = _currValue;
}
