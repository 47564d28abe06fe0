// The frame of the panel "Player": fades the fire buttons in, and takes the press on the exit button.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIAlphaInterpolator;

class UIPlayerMainPanel : public engine::Behaviour {
public:
    Ref<UIAlphaInterpolator> ShipAbilityCanvasGroup;

    void ExitButtonClick();

protected:
    void OnStarted() override;
};
