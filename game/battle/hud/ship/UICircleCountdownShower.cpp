/*
 * Looks for the survival mode until it is found, then mirrors its wait time in a ring and a number
 * while that time is above zero.
 */
#include "game/battle/hud/ship/UICircleCountdownShower.h"

#include "engine/core/Scenes.h"
#include "engine/maths/Maths.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/modes/survival/SurviveGameMode.h"
#include "game/core/Utilities.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(UICircleCountdownShower, FIELD(_counter), FIELD(_circle), FIELD(_title), FIELD(_countText))

void UICircleCountdownShower::OnFrame() {
    if (!_surviveGameMode && Utilities::GetRoundType() == S::RoundType::TQ_SURVIVAL)
        _surviveGameMode = engine::Scenes::Find<SurviveGameMode>();
    if (!_surviveGameMode || _surviveGameMode->CurrentWaitTimeNormalized() <= 0) return _counter->SetActive(false);

    if (!_counter->IsActive()) {
        // The hidden counter marks the start of a countdown, so the wave's title is written once
        // for each showing and not every frame.
        _counter->SetActive(true);
        _title->SetText(_localization->Format("wave", {Format("{}", _surviveGameMode->CurrentWave())}));
    }
    _circle->SetFill(_surviveGameMode->CurrentWaitTimeNormalized());
    int seconds = engine::RoundToInt(_surviveGameMode->CurrentWaitTime());
    // The ring moves every frame, but the text is rebuilt just when the rounded second changes.
    if (_seconds.Becomes(seconds)) _countText->SetText(Format("{}", seconds));
}
