/*
 * Switches between the quest tabs and keeps their attention marks up to date. OnCreated fills a
 * table that links each tab's button, page, line, mark and class name, and the other methods find
 * their tab in it through TabOf. Opening a tab first deactivates all of them, which also refreshes
 * the marks, and then activates the chosen one.
 */
#include "game/ui/quests/UiQuestTabsScreen.h"

#include "game/kit/widgets/ShowPart.h"

namespace Keldrath {

COMPONENT(UiQuestTabsScreen, BASE(QuestsTabsScreen), FIELD(_tabs))
COMPONENT(UiQuestsScreenButtonsController, FIELD(_dialyButton), FIELD(_careerButton), FIELD(_missionsButton),
          FIELD(_rewardButton), FIELD(_dialyScreen), FIELD(_careerScreen), FIELD(_missionsScreen), FIELD(_rewardScreen),
          FIELD(_dialyLineImage), FIELD(_careerLineImage), FIELD(_missionsLineImage), FIELD(_rewardLineImage),
          FIELD(_dialyAttention), FIELD(_careerAttention), FIELD(_missionsAttention), FIELD(_rewardAttention),
          FIELD(_activeColor), FIELD(_inactiveColor))

void UiQuestsScreenButtonsController::OnCreated() {
    // Must be filled before OpenTab, which ignores names that are not in the table. The last name,
    // "daily", stands for the rewards tab, whose mark CheckAttention does not touch.
    buttonsWithScreen = {{_dialyButton, _dialyScreen, _dialyLineImage, _dialyAttention, QuestClass::Regular},
                         {_careerButton, _careerScreen, _careerLineImage, _careerAttention, QuestClass::Achievement},
                         {_missionsButton, _missionsScreen, _missionsLineImage, _missionsAttention, QuestClass::Weekly},
                         {_rewardButton, _rewardScreen, _rewardLineImage, _rewardAttention, "daily"}};
    OpenTab(QuestClass::Regular);
    for (const QuestButtonScreen& tab : buttonsWithScreen)
        if (tab.QuestButton) tab.QuestButton->OnClick.Subscribe(this, [this, name = tab.QuestClass] { OpenTab(name); });
}

// Gives null for an unknown class. The pointer leads into the table itself, so it holds only as
// long as the table is not changed.
auto UiQuestsScreenButtonsController::TabOf(const String& questClass) const -> const QuestButtonScreen* {
    auto tab = std::ranges::find(buttonsWithScreen, questClass, &QuestButtonScreen::QuestClass);
    return tab == buttonsWithScreen.end() ? nullptr : &*tab;
}

void UiQuestsScreenButtonsController::OpenTab(const String& classQuest) {
    // Checked before anything is closed; otherwise an unknown name would leave the player with no
    // open tab.
    if (!TabOf(classQuest)) return;
    SetAllInactive();
    SetActive(classQuest, true);
}

void UiQuestsScreenButtonsController::SetAllInactive() {
    for (const QuestButtonScreen& tab : buttonsWithScreen) SetActive(tab.QuestClass, false);
    CheckAttention();
}

void UiQuestsScreenButtonsController::SetActive(const String& classQuest, bool active) {
    const QuestButtonScreen* tab = TabOf(classQuest);
    if (!tab) return;
    Show(tab->QuestScreen, active);
    // The line's colour marks the open tab, and a tab without a line still has its page switched.
    if (tab->QuestLineImage) tab->QuestLineImage->SetColour(active ? _activeColor : _inactiveColor);
}

void UiQuestsScreenButtonsController::SetAttenton(const String& questClass, bool active) {
    // A class without a tab is ignored, so a caller may pass any name.
    if (const QuestButtonScreen* tab = TabOf(questClass)) Show(tab->AttentionImage, active);
}

void UiQuestsScreenButtonsController::CheckAttention() {
    auto waits = [this](const char* questClass) { return _questModule->CompletedQuestsForClass(questClass); };
    // Everyday has no entry in the table, so its waiting rewards can only be signalled through the
    // Regular tab.
    SetAttenton(QuestClass::Regular, waits(QuestClass::Regular) || waits(QuestClass::Everyday)); // they share a page
    SetAttenton(QuestClass::Achievement, waits(QuestClass::Achievement));
    SetAttenton(QuestClass::Weekly, waits(QuestClass::Weekly));
}

} // namespace Keldrath
