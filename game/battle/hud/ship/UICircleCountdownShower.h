// The ring that counts down to the next wave of a survival match. Hidden in all other modes.
#pragma once

#include "game/battle/hud/HudParts.h"

class SurviveGameMode;

class UICircleCountdownShower : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Ref<engine::Object> _counter;
    Ref<engine::Image> _circle;
    Ref<engine::Text> _title, _countText;
    Service<ILocalization> _localization;
    Ref<SurviveGameMode> _surviveGameMode;
    LastShown<int> _seconds;
};
