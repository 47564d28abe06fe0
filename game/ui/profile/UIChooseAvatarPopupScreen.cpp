/*
 * Offers the unlocked avatars with the worn one marked, and equips the one that is tapped.
 * UpdateView reads the player's present avatar each time it is called.
 */
#include "game/ui/profile/UIChooseAvatarPopupScreen.h"

#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/PlayerIdentity.h"

COMPONENT(UIChooseAvatarPopupScreen, BASE(UIProfilePopupScreen))

void UIChooseAvatarPopupScreen::UpdateView() {
    _canvasGroup->SetInteractable(true);
    Ref<S::PlayerAvatarDef> worn = _playerIdentity->Avatar();
    std::vector<UISelectableDef> defs;
    for (const Ref<S::PlayerAvatarDef>& avatar : _playerIdentity->GetUnlockedAvatars()) {
        // Ids are compared without regard to case, so a stored "Avatar_1" still marks the entry
        // "avatar_1". With no avatar worn, nothing is marked.
        bool isWorn = worn && worn->Id.ToLower() == avatar->Id.ToLower();
        defs.push_back({.DefObject = avatar, .isSelected = isWorn, .isCurrentElement = isWorn});
    }
    auto onSelected = [](const String& id, bool selected, const String&) {
        if (selected) SharedLogicCommand::PlayerIdentity::EquipAvatar(id);
    };
    _uiSelectableElementsGrid.SetupElements(defs, onSelected, 0);
}
