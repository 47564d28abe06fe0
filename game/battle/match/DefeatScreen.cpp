#include "game/battle/match/DefeatScreen.h"

#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"

COMPONENT(DefeatScreen, FIELD(_defeatLabel), FIELD(_reasonLabel))

void DefeatScreen::UpdateDefeatLabel(const String& localizeKey) {
    if (auto localizer = _defeatLabel->Find<Keldrath::LocalizeTextmeshProUGUI>()) localizer->SetKey(localizeKey);
    _defeatLabel->SetText(_localizationData->Get(localizeKey));
}

void DefeatScreen::ShowReason(const String& localizeKey) {
    _reasonLabel->SetText(localizeKey.IsNullOrEmpty() ? "" : _localizationData->Get(localizeKey));
}
