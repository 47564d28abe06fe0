// Follows one finger that went down on open water within its anchors. As a stick its value is the finger's offset from
// the origin, of length 0 to 1; in slide mode the finger's motion in this frame, in units of 1080 times `_sensivity`.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/input/Input.h"

class VerticalThrottleControl;
namespace engine {
class UiTransform;
}

struct InputHelper {
    static int touchCount() { return static_cast<int>(engine::Input::Touches().size()); }
    static std::vector<engine::Touch> GetTouches() { return engine::Input::Touches(); } // a copy
    static const engine::Touch* GetTouchById(int id);                                   // or none
    static const engine::Touch* GetHeldTouch(int id); // none also when it has just begun or ended
};

class StickControl : public engine::Behaviour {
public:
    static constexpr int NoTouch = -1;

    bool IsNativeTouch = false; // slide mode takes the touch's own delta

    Vec2 ControlValue() const { return _controlValue; }
    int TouchId() const { return _touchId; }
    bool IsTouchActive() const { return _touchId != NoTouch; }
    bool StartedOverGUI() const { return _startedOverGUI; }
    bool Touch3d() const { return _touch3d; }

    void SetFixedStick(bool fixed) { _isFixed = fixed; }
    void UpdateStickOrigin();
    void Update3dtouch(const engine::Touch& touch);
    Vec2 GetSlideControlValue(const engine::Touch& touch);

protected:
    void OnCreated() override { Release(); }
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override { Release(); }

private:
    bool Takes(const engine::Touch& touch);
    void Follow(const engine::Touch& touch);
    float SlideSmoothing(float magnitude);
    void Release();
    void ShowStick(bool shown);

    Ref<engine::Object> _stick, _socle; // knob and base; slide mode needs none
    bool _slideMode = false, _isFixed = false;
    float _deadZone = 0; // pixels
    float _screenHeightRelativeMaxTravel = 0.1f;
    Vec2 _sensivity{0.12f, 0.12f};
    float _slideSmoothing = 0;
    // Optional: touches that begin on these are left alone.
    Ref<VerticalThrottleControl> _verticalThrottleControl;
    Ref<engine::UiTransform> _moduleButtonsControl, _aimButtonsControl;

    Vec2 _stickOrigin, _fixedStickOrigin, _previousTouch, _controlValue;
    float _previousSlideMagnitude = 0, _absoluteMaxStickTravel = 0;
    int _touchId = NoTouch;
    bool _startedOverGUI = false, _touch3d = false;
};
