// A camera that floats around a model, follows drags, and flies to focus points and back.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Camera.h"

struct Constrain2 {
    float min = 0, max = 0;
};

class grgCameraRotate : public engine::Behaviour {
public:
    enum class FOV_MODE { DECAL, VISUAL_PART };

    void SetFocus(const Ref<engine::Transform>& focus);
    void SetPhotoMode(bool on); // stands still
    void SetFloat(bool on);
    void SetFovDestination(float degrees) { FOVdestination = degrees; }
    void SetFOVMode(FOV_MODE mode);
    void ToggleLight(bool on);
    bool ChangeFov(bool snap);                                   // a step nearer; true when snapped
    bool MoveToPosRot(Vec3 position, Quat rotation, float near); // a step nearer; true on arrival
    bool IsClickOnScreen(const Ref<engine::Camera>&) const { return true; }

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    void FollowFocus();
    void Float();
    void FollowDrag();

    Ref<engine::Camera> _camera;
    float floatingSpeed = 1; // degrees a second
    float mouseSensX = 15, mouseSensY = 15;
    Constrain2 verticalConstr; // heights between which it stays
    float decalFOV = 40, visualPartFov = 40;
    Ref<engine::Transform> car; // what it looks at
    bool isSetupCamera = false;
    Ref<engine::Switchable> cameraLight;
    int moveDir = 1;
    bool isFloatAround = true;
    Ref<engine::Transform> curFocus;
    Vec3 lastPos; // where it floated before it flew to a focus
    Quat lastRot;
    bool isGetLastPos = false;
    bool isCanMoveByMouse = true;
    float origFOV = 60, defaultFloatingSpeed = 1;
    Vec2 lastMousePos;
    float FOVdestination = 60;
    bool isPhotoMode = false;
};
