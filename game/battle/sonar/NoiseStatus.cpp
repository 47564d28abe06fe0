/*
 * Drives the indicator of a bot's alarm and noise. It is hidden on creation, and each
 * SetNoiseStatus call in a stealth round decides anew whether it shows, in which colour and how
 * full.
 */
#include "game/battle/sonar/NoiseStatus.h"

#include "engine/ui/widgets/Image.h"
#include "game/core/Utilities.h"

void NoiseStatus::OnCreated() {
    if (_status) _status->SetActive(false);
}

void NoiseStatus::SetNoiseStatus(int alarmLevel, float noiseValue) {
    constexpr Colour Calm, Wary(1, 0.92f, 0.016f), Alarmed(1, 0, 0);
    if (Utilities::GetRoundType() != S::RoundType::SP_STEALTH) return;
    if (!_status || !_fill || !_icon)
        return Log::Error("NoiseStatus : SetNoiseStatus - nullref on serilizeField found!");
    _status->SetActive(alarmLevel > 0 || noiseValue > 0);
    // Level 2 and above count as alarmed. With level 0 and a noise of 0.3 the indicator shows in
    // the calm colour.
    Colour colour = alarmLevel <= 0 ? Calm : alarmLevel == 1 ? Wary : Alarmed;
    _fill->SetColour(colour);
    _fill->SetFill(noiseValue);
    _icon->SetColour(colour);
}

COMPONENT(NoiseStatus, FIELD(_status), FIELD(_fill), FIELD(_icon))
