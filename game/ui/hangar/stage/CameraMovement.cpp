/*
 * Moves its own object over a plain in three steps per frame: follow the pointer, slide on, keep
 * within bounds. Pan and Slide share _panMode and _speed: a pan builds the speed up, and the slide
 * uses it up once the pan has ended. The clamp comes last, so it corrects both.
 */
#include "game/ui/hangar/stage/CameraMovement.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/maths/Smooth.h"

COMPONENT(CameraMovement, FIELD(damping), FIELD(Camera, "camera"), FIELD(planeHeight), FIELD(boundsCenter),
          FIELD(boundsSize))

void CameraMovement::OnFrame() {
    Pan();
    Slide();
    Clamp();
}

void CameraMovement::Pan() {
    _lastPosition = Place().Position();
    if (!engine::Input::MouseHeld(0)) {
        _panMode = false;
        return;
    }
    // The interface blocks only the start of a pan, so one already begun goes on across it.
    if (!_panMode && engine::Input::IsOverUi()) return;
    engine::CameraRay ray = Camera->Ray(engine::Input::MousePosition);
    if (std::abs(ray.direction.y) < 1e-4f) return; // along the plain: it meets nothing
    // From a height of 10 with a downward direction of -0.5, the ray meets a plain at 0 after 20
    // steps.
    Vec3 ground = ray.At((planeHeight - ray.origin.y) / ray.direction.y);
    if (!_panMode) {
        _panOffset = ground;
        _panMode = true;
        return;
    }
    // If the point grabbed at x 3 would now be under a pointer at x 5, the camera moves by -2 to
    // bring it back.
    Place().SetPosition(_lastPosition + _panOffset - ground);
    // A frame without duration would divide by zero. At a steady 10 units a second the speed grows
    // 2, 3.6, 4.88 and nears 10, so one jerky frame counts little.
    if (engine::Time::Delta > 0)
        _speed = _speed * 0.8f + (Place().Position() - _lastPosition) / engine::Time::Delta / Fps;
}

void CameraMovement::Slide() {
    if (_panMode) return;
    Place().SetPosition(Place().Position() + _speed * engine::Time::Delta);
    _speed = engine::Smooth(_speed, Vec3(), _refSpeed, damping);
}

void CameraMovement::Clamp() {
    Vec3 half = boundsSize / 2;
    _clampPosition = Place().Position();
    // The defaults allow x from -19.5 to 5.5, and the height is left alone. The size must not be
    // negative, since std::clamp needs its lower end first.
    _clampPosition.x = std::clamp(_clampPosition.x, boundsCenter.x - half.x, boundsCenter.x + half.x);
    _clampPosition.z = std::clamp(_clampPosition.z, boundsCenter.z - half.z, boundsCenter.z + half.z);
    Place().SetPosition(_clampPosition);
}
