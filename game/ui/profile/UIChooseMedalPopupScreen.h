// The picker of the medal in one slot of the profile. Show it as a dialog, then call `UpdateView`.
#pragma once

#include "game/ui/profile/UIProfilePopupScreen.h"

class AchievementsModule;

class UIChooseMedalPopupScreen : public UIProfilePopupScreen {
public:
    void UpdateView(int32_t currentSlot, bool isEmpty, const String& currentMedalDefId);

private:
    void SetupMedals();
    void OnMedalElementClicked(const String& id, bool selected);

    Service<Definitions> _definitions;
    Service<AchievementsModule> _achievementsModule;
    int32_t _currentSlot = 0;
    bool _isEmpty = true;
    String _currentMedalDefId = "";
};
