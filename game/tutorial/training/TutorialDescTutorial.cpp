/*
 * Shows an objective's text with an active icon, swaps that for the complete icon when it is done,
 * and empties the box after a delay. The next SetMission has to come after that delay, since a
 * pending ClearAfter isn't cancelled and would wipe the new text.
 */
#include "game/tutorial/training/TutorialDescTutorial.h"

#include "engine/sound/Sound.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

COMPONENT(TutorialDescTutorial, FIELD(_activeMissionIcon), FIELD(_completeMissionIcon), FIELD(_textField),
          FIELD(_backdrop))

void TutorialDescTutorial::SetMission(const String& text) {
    _backdrop->SetEnabled(true);
    _activeMissionIcon->SetEnabled(true);
    // Undoes the tick that an earlier CompleteMission may have left.
    _completeMissionIcon->SetEnabled(false);
    _textField->Owner().SetActive(true);
    UpdateMissionText(text);
}

void TutorialDescTutorial::UpdateMissionText(const String& text) { _textField->SetText(text); }

void TutorialDescTutorial::CompleteMission(float secondsShown) {
    _activeMissionIcon->SetEnabled(false);
    _completeMissionIcon->SetEnabled(true);
    engine::Sound::Play("ui_notify");
    StartRoutine(ClearAfter(secondsShown));
}

engine::Routine TutorialDescTutorial::ClearAfter(float seconds) {
    co_await engine::Seconds(seconds);
    for (const auto& image : {_activeMissionIcon, _completeMissionIcon, _backdrop}) image->SetEnabled(false);
    UpdateMissionText("");
}
