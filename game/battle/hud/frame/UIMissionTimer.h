// Shows the scene's ZYV_TimeController; invisible in scenes without one.
#pragma once

#include "game/battle/hud/HudParts.h"

class ZYV_TimeController;

class UIMissionTimer : public engine::Behaviour {
public:
    Ref<engine::CanvasGroup> CanvasGroup;
    Ref<engine::Text> TimerText;

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<ZYV_TimeController> _timerController;
    LastShown<float> _time;
};
