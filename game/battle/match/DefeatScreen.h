// Says "Defeat", or "Draw", over the slowed battle. The game mode waits for the animation of its template.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Text.h"

class ILocalization;

class DefeatScreen : public engine::Behaviour {
public:
    void UpdateDefeatLabel(const String& localizeKey);
    void ShowReason(const String& reasonKey, const String& adviceKey); // below the word; empty for none

private:
    Ref<engine::Text> _defeatLabel, _reasonLabel, _adviceLabel; // set in the template
    Service<ILocalization> _localizationData;
};
