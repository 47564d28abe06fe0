/*
 * Lists "no medal", then the worn medals, then the unlocked ones, and puts the tapped one into the
 * slot given to UpdateView. The slot's content is remembered here and updated after each tap, so
 * later taps are judged against the latest choice.
 */
#include "game/ui/profile/UIChooseMedalPopupScreen.h"

#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/AchievementsModule.h"

COMPONENT(UIChooseMedalPopupScreen, BASE(UIProfilePopupScreen))

void UIChooseMedalPopupScreen::UpdateView(int32_t currentSlot, bool isEmpty, const String& currentMedalDefId) {
    _currentSlot = currentSlot;
    _isEmpty = isEmpty;
    _currentMedalDefId = currentMedalDefId;
    _canvasGroup->SetInteractable(true);
    SetupMedals();
}

void UIChooseMedalPopupScreen::SetupMedals() {
    // The first entry has no definition, which makes its cell the "no medal" one.
    std::vector<UISelectableDef> defs{{.isSelected = _isEmpty, .isCurrentElement = _isEmpty}};
    // With A in this slot and B in another, both are selected but only A is the current element.
    // Null entries are skipped.
    for (bool worn : {true, false})
        for (const auto& medal : worn ? _achievementsModule->Equipped() : _achievementsModule->Unlocked())
            if (medal)
                defs.push_back({.DefObject = _definitions->AchievementDefDict.At(medal->Id),
                                .isSelected = worn,
                                .isCurrentElement = worn && medal->Id == _currentMedalDefId});
    _uiSelectableElementsGrid.SetupElements(
        defs, [this](const String& id, bool selected, const String&) { OnMedalElementClicked(id, selected); }, 1);
}

void UIChooseMedalPopupScreen::OnMedalElementClicked(const String& id, bool selected) {
    if (!selected) return;
    if (!id.IsNullOrEmpty())
        SharedLogicCommand::AchievementsModule::EquipAchievement(id, _currentSlot);
    else if (!_isEmpty)
        SharedLogicCommand::AchievementsModule::UnequipAchievement(_currentSlot);
    // Kept in step with the command just sent: a second tap on "no medal" then finds the slot
    // empty and sends nothing.
    _isEmpty = id.IsNullOrEmpty();
    _currentMedalDefId = id;
}
