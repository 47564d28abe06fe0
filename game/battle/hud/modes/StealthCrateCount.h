// The line below the stealth mission's goal: how many of the crates are collected.
#pragma once

#include "game/battle/hud/HudParts.h"

class StealthCrateCount : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Service<ILocalization> _localization;
    int _shown = -1;
};
