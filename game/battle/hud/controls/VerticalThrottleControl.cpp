#include "game/battle/hud/controls/VerticalThrottleControl.h"

#include "engine/input/Input.h"
#include "engine/ui/layout/UiTransform.h"

COMPONENT(VerticalThrottleControl, FIELD(_detector))

void VerticalThrottleControl::OnFrame() {
    using enum engine::TouchPhase;
    for (const engine::Touch& touch : engine::Input::Touches()) {
        if (touch.Phase == Began) ProcessTouchBegan(touch.Position.x, touch.Position.y, touch.Id);
        if (touch.Phase == Ended || touch.Phase == Cancelled) ProcessTouchEnd(touch.Id);
    }
}

void VerticalThrottleControl::ProcessTouchBegan(float x, float y, int fingerId) {
    if (Pressed() || !_detector->Contains({x, y})) return;
    _fingerId = fingerId;
    OnStartDrag();
}

void VerticalThrottleControl::ProcessTouchEnd(int fingerId) {
    if (fingerId == _fingerId) Reset();
}
