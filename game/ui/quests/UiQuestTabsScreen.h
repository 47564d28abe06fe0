// The quest screen and its four tabs, each known by its class of quests: "Regular", "Achievement", "Weekly" and "daily"
// for the daily rewards. It is shown by its base class's name:
//
//     _gui->Show<QuestsTabsScreen>()->SelectTab("Weekly");
#pragma once

#include "game/ui/quests/QuestsScreen.h"

namespace Keldrath {

// Switches the tabs, and marks those with something to claim.
class UiQuestsScreenButtonsController : public engine::Behaviour {
public:
    void OpenTab(const String& classQuest);
    void SetAllInactive();
    void SetActive(const String& classQuest, bool active);
    void SetAttenton(const String& questClass, bool active);
    void CheckAttention();

protected:
    void OnCreated() override;

private:
    using Page = TavrinLib::Quests::QuestsScreen;
    struct QuestButtonScreen {
        Ref<engine::Button> QuestButton;
        Ref<Page> QuestScreen;
        Ref<engine::Image> QuestLineImage, AttentionImage;
        String QuestClass;
    };
    const QuestButtonScreen* TabOf(const String& questClass) const;

    // Optional, tab by tab.
    Ref<engine::Button> _dialyButton, _careerButton, _missionsButton, _rewardButton;
    Ref<Page> _dialyScreen, _careerScreen, _missionsScreen, _rewardScreen;
    Ref<engine::Image> _dialyLineImage, _careerLineImage, _missionsLineImage, _rewardLineImage;
    Ref<engine::Image> _dialyAttention, _careerAttention, _missionsAttention, _rewardAttention;
    Colour _activeColor{1, 1, 1}, _inactiveColor{0.5f, 0.5f, 0.5f};
    std::vector<QuestButtonScreen> buttonsWithScreen;
    Service<QuestModule> _questModule;
};

class UiQuestTabsScreen : public QuestsTabsScreen {
public:
    void SelectTab(const String& tab) override { _tabs->OpenTab(tab); }

private:
    Ref<UiQuestsScreenButtonsController> _tabs;
};

} // namespace Keldrath
