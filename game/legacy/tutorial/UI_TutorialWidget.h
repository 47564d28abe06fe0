// A hint that authored calls show and hide.
#pragma once

#include "engine/core/Behaviour.h"

class UI_TutorialWidget : public engine::Behaviour {
public:
    bool HideOnStart = true;

    bool State() const { return state; }
    void SetState(bool shown) { Owner().SetActive(state = shown); }
    void HideTutorialWidget();

protected:
    void OnStarted() override;

private:
    bool state = true;
};
