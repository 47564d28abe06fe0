/*
 * Fills the labels of the defeat screen from localization keys; the main label's localizer, if it
 * has one, gets the key as well, while an empty reason or advice key clears its label without a
 * lookup.
 */
#include "game/battle/match/DefeatScreen.h"

#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"

COMPONENT(DefeatScreen, FIELD(_defeatLabel), FIELD(_reasonLabel), FIELD(_adviceLabel))

void DefeatScreen::UpdateDefeatLabel(const String& localizeKey) {
    if (auto localizer = _defeatLabel->Find<Keldrath::LocalizeTextmeshProUGUI>()) localizer->SetKey(localizeKey);
    _defeatLabel->SetText(_localizationData->Get(localizeKey));
}

void DefeatScreen::ShowReason(const String& reasonKey, const String& adviceKey) {
    _reasonLabel->SetText(reasonKey.IsNullOrEmpty() ? "" : _localizationData->Get(reasonKey));
    _adviceLabel->SetText(adviceKey.IsNullOrEmpty() ? "" : _localizationData->Get(adviceKey));
}
