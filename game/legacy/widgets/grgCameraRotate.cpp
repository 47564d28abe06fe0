/*
 * Moves a camera each frame in one of three ways: toward a focus, back to the pose it left, or
 * around the car by itself or by drag. isFloatAround and isSetupCamera decide on the focus;
 * isGetLastPos, set when a focus begins, makes the flight back come before floating resumes.
 * Position, rotation and field of view each cover a share of the remaining way per frame, so
 * arrival is judged by thresholds.
 */
#include "game/legacy/widgets/grgCameraRotate.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/maths/Maths.h"

DATA(Constrain2, FIELD(min), FIELD(max))
COMPONENT(grgCameraRotate, FIELD(floatingSpeed), FIELD(mouseSensX), FIELD(mouseSensY), FIELD(verticalConstr),
          FIELD(decalFOV), FIELD(visualPartFov), FIELD(car), FIELD(isSetupCamera), FIELD(cameraLight),
          HANDLER(SetFocus), HANDLER(SetPhotoMode), HANDLER(SetFloat), HANDLER(SetFovDestination), HANDLER(ToggleLight))

static constexpr float NearPose = 0.01f, ApproachSpeed = 2;

// Goes around the origin rather than through it.
static Vec3 AroundOrigin(Vec3 from, Vec3 to, float share) {
    float a = from.Length(), b = to.Length();
    // The last degrees go straight: such small turns round to none, and the camera would never arrive.
    if (a < 1e-4f || b < 1e-4f || Dot(from, to) > 0.999f * a * b) return engine::Lerp(from, to, share);
    // Direction and length are blended apart: from (2,0,0) to (0,0,4) at share 0.5 gives length 3
    // at 45 degrees, where a straight blend would dip to about 2.24. The check above keeps the
    // division by a from meeting zero.
    Quat turn = engine::Slerp({}, engine::FromTo(from, to), share);
    return turn * (from / a) * engine::Lerp(a, b, share);
}

void grgCameraRotate::OnStarted() {
    _camera = Find<engine::Camera>();
    origFOV = FOVdestination = _camera->fieldOfView;
    if (car) Place().LookAt(car->Position());
    // Kept because photo mode sets floatingSpeed to 0 and must restore it afterwards.
    defaultFloatingSpeed = floatingSpeed;
    lastMousePos = engine::Input::MousePosition;
}

void grgCameraRotate::OnFrame() {
    if (!isFloatAround || isSetupCamera)
        FollowFocus();
    else if (isGetLastPos && !isPhotoMode) {
        // Stays set until arrival, so floating and dragging wait for the flight to end. Photo mode
        // skips the flight.
        isGetLastPos = !MoveToPosRot(lastPos, lastRot, NearPose);
        return;
    } else
        Float();
    lastMousePos = engine::Input::MousePosition;
}

void grgCameraRotate::FollowFocus() {
    // A press ends the focus. This frame still moves toward it; the flight back starts with the
    // next, unless isSetupCamera holds the camera here.
    if (engine::Input::MouseDown(0)) SetFloat(true);
    // Saves the pose only on the first frame of a focus. Going straight from one focus to another
    // thus still leads back to the floating pose, not to the first focus.
    if (!std::exchange(isGetLastPos, true)) {
        lastPos = Place().Position();
        lastRot = Place().Rotation();
    }
    if (curFocus) MoveToPosRot(curFocus->Position(), curFocus->Rotation(), NearPose);
}

void grgCameraRotate::Float() {
    if (engine::Input::MouseDown(0)) isCanMoveByMouse = true;
    // A new touch may land far from the last one; without this reset the first drag step would
    // jump by that distance.
    if (!engine::Input::Touches().empty() && engine::Input::Touches()[0].Phase == engine::TouchPhase::Began)
        lastMousePos = engine::Input::MousePosition;
    if (engine::Input::MouseHeld(0) && isCanMoveByMouse)
        FollowDrag();
    else if (car)
        Place().RotateAround(car->Position(), Vec3::Up(),
                             floatingSpeed * static_cast<float>(moveDir) * engine::Time::Delta);
    ChangeFov(false);
}

void grgCameraRotate::FollowDrag() {
    if (!car) return;
    Vec2 moved = engine::Input::MousePosition - lastMousePos;
    // Outlives the drag: the camera then floats on in the direction of the last one.
    if (moved.x != 0) moveDir = moved.x < 0 ? -1 : 1;
    Vec3 at = Place().Position();
    // With height 2, moved.y -1, limits 0 to 2.5 and a share of 0.25, the goal 3 is clamped to 2.5
    // and the height becomes 2.125. The inner max is needed because std::clamp is undefined when
    // its upper bound lies below the lower.
    at.y = engine::Lerp(
        at.y, std::clamp(at.y - moved.y, verticalConstr.min, std::max(verticalConstr.min, verticalConstr.max)),
        mouseSensY * engine::Time::Delta);
    Place().SetPosition(at);
    Place().LookAt(car->Position());
    Place().RotateAround(car->Position(), Vec3::Up(), moved.x * engine::Time::Delta * mouseSensX);
}

bool grgCameraRotate::MoveToPosRot(Vec3 position, Quat rotation, float near) {
    float share = ApproachSpeed * engine::Time::Delta;
    Place().SetPositionAndRotation(AroundOrigin(Place().Position(), position, share),
                                   engine::Slerp(Place().Rotation(), rotation, share));
    // Arrival needs a position within near and a field of view at most 1 degree below its goal;
    // the rotation isn't checked. ChangeFov hands its argument back as the result.
    return ChangeFov(Distance(Place().Position(), position) <= near && _camera->fieldOfView >= FOVdestination - 1);
}

bool grgCameraRotate::ChangeFov(bool snap) {
    _camera->fieldOfView =
        snap ? FOVdestination : engine::Lerp(_camera->fieldOfView, FOVdestination, ApproachSpeed * engine::Time::Delta);
    return snap;
}

// Leaves the field of view alone, so callers choose that separately. With a null focus the camera
// stands still.
void grgCameraRotate::SetFocus(const Ref<engine::Transform>& focus) {
    isFloatAround = false;
    curFocus = focus;
}

void grgCameraRotate::SetPhotoMode(bool on) {
    isPhotoMode = on;
    // Zero speed stops only the idle orbit; drags still turn the camera.
    floatingSpeed = on ? 0 : defaultFloatingSpeed;
    if (!on) SetFloat(true);
}

void grgCameraRotate::SetFloat(bool on) {
    isFloatAround = on;
    // Overwrites any earlier destination, so another field of view for floating must be set after
    // this call.
    if (on) FOVdestination = origFOV;
}

void grgCameraRotate::SetFOVMode(FOV_MODE mode) {
    if (mode == FOV_MODE::VISUAL_PART)
        FOVdestination = visualPartFov;
    else if (mode == FOV_MODE::DECAL)
        FOVdestination = decalFOV;
}

void grgCameraRotate::ToggleLight(bool on) {
    if (cameraLight) cameraLight->SetEnabled(on);
}
