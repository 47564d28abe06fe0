// Tells whether a finger holds the throttle's strip. It reads raw touches, so the lever in it is moved all the same.
#pragma once

#include "game/battle/hud/HudParts.h"

class VerticalThrottleControl : public engine::Behaviour {
public:
    Event<> OnStartDrag;

    bool Pressed() const { return _fingerId != -1; }
    const Ref<engine::UiTransform>& Detector() const { return _detector; } // sticks leave touches in it alone
    void ProcessTouchBegan(float x, float y, int fingerId);
    void ProcessDrag(float x, float y, int fingerId) {} // the lever takes the motion
    void ProcessTouchEnd(int fingerId);
    void Reset() { _fingerId = -1; }

protected:
    void OnFrame() override;
    void OnDisabled() override { Reset(); }

private:
    Ref<engine::UiTransform> _detector;
    int _fingerId = -1;
};
