/*
 * Draws one medal slot and decides what a tap on it does. SetupMedal resolves the achievement to
 * its definition, lays out the icon and then calls SetupButtons, which relies on the slot and
 * owner stored just before. The button's interactable state is also what keeps OnButtonClicked
 * away from an empty slot in another player's profile.
 */
#include "game/ui/profile/UIElementMedal.h"

#include "game/kit/widgets/UIUtils.h"
#include "game/ui/profile/UIChooseMedalPopupScreen.h"
#include "game/ui/rewards/UiSmallNotification.h"
#include "sharedlogic/modules/AchievementsModule.h"

using namespace engine;

COMPONENT(UIElementMedal, FIELD(_button), FIELD(_imageIcon), FIELD(_imageIconDisabled), FIELD(_buttonChange),
          FIELD(_buttonEquip), FIELD(_lineImg))

void UIElementMedal::OnCreated() {
    _button->OnClick.Subscribe(this, &UIElementMedal::OnButtonClicked);
    // Both insets are taken from the untouched layout, because SetupMedal changes them. Creation
    // must therefore come before the first setup.
    _iconBottomOffset = UIUtils::GetBottom(UiTransform::Of(*_imageIcon));
    _emptyBottomOffset = UIUtils::GetBottom(UiTransform::Of(*_imageIconDisabled));
}

void UIElementMedal::SetupMedal(int32_t slotNum, const Ref<ServerShared::PlayerProfile::Achievement>& achievement,
                                bool isPlayer) {
    _slotNum = slotNum;
    _isPlayer = isPlayer;
    // An id the definitions do not know is treated like no achievement, and the slot is drawn
    // empty.
    _currentAchievement = achievement ? _definitions->AchievementDefDict.GetOr(achievement->DefId, nullptr) : nullptr;
    _imageIcon->Owner().SetActive(!!_currentAchievement);
    _imageIconDisabled->Owner().SetActive(!_currentAchievement);
    if (_currentAchievement) _imageIcon->SetSprite(_spritesDatabase->GetSprite(_currentAchievement->Sprite));

    UiTransform& icon = UiTransform::Of(_currentAchievement ? *_imageIcon : *_imageIconDisabled);
    float besideMarks = _currentAchievement ? _iconBottomOffset : _emptyBottomOffset;
    // Another's profile has no marks below the icon, so the bottom inset is set to the top one: 10
    // above and 40 below become 10 and 10. The own profile gets the stored inset back.
    UIUtils::Bottom(icon, isPlayer ? besideMarks : UIUtils::GetTop(icon));
    SetupButtons();
}

void UIElementMedal::SetupButtons() {
    bool isFilled = !!_currentAchievement;
    // A filled slot can always be tapped. An empty one can be only in the own profile and only
    // when some medal is unlocked; otherwise the picker would have nothing to put in, and the
    // equip mark fades to 0.2.
    bool isUsable = isFilled || (_isPlayer && !_achievementsModule->Unlocked().IsNullOrEmpty());
    _lineImg->SetEnabled(_isPlayer);
    _buttonEquip->Owner().SetActive(_isPlayer && !isFilled);
    _buttonChange->Owner().SetActive(_isPlayer && isFilled);
    _buttonEquip->SetAlpha(isUsable ? 1 : 0.2f);
    _button->SetInteractable(isUsable);
}

// The own slot hands its number and content to the picker. The rest may read the achievement
// without a check, since an empty slot of another player is not interactable.
void UIElementMedal::OnButtonClicked() {
    if (_isPlayer)
        return _gui->Show<UIChooseMedalPopupScreen>(GuiScreenType::Dialog)
            ->UpdateView(_slotNum, !_currentAchievement, _currentAchievement ? _currentAchievement->Id : String(""));
    UiTransform& place = UiTransform::Of(*this);
    UiSmallNotification::Open(place, {place.Width() / 2 - 25, 0},
                              _lockerUtils->GetLockDescription(_currentAchievement->LockerTagId),
                              _spritesDatabase->GetSprite("ui_profile_medal_collection"));
}
