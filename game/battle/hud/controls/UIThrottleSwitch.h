// The throttle lever with its four steps: reverse, stop, half and full. When keys, the autopilot or a collision change
// the throttle, the lever follows silently.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIThrottleSwitch : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnFrame() override;
    virtual void SetThrusterTextColor(engine::Text& label, Colour colour);

private:
    void OnThrottleClick(float value);
    void MarkStep(int step);

    Ref<engine::Slider> _throttleSlider, _visualThrottleSlider; // whole numbers, -1 to 2
    Colour _enabledColor, _disabledColor;
    std::vector<Ref<engine::Text>> _speedTexts; // by step + 1
    Ref<engine::Text> _speedValue;

    int _lastThrottle = -1; // step + 1
    bool _following = false;
    LastShown<int> _tenths;
};
