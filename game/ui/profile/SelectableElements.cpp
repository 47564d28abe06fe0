/*
 * Draws the cells of the pickers and turns taps into calls of the click action that SetupElement
 * stored. SetupElement must come first, since DefId and the drawing read the definition it takes
 * out of the entry. Select then changes only the look and the remembered state; it sends no
 * command. The medal cell keeps two flags instead of one, and Redraw derives its whole look from
 * them.
 */
#include "game/ui/profile/SelectableElements.h"

#include "game/kit/widgets/UIUtils.h"
#include "game/ui/rewards/UiSmallNotification.h"

COMPONENT(UIElementSelectable, FIELD(_button), FIELD(_imageSelected))
COMPONENT(UIElementSelectableTitle, BASE(UIElementSelectable), FIELD(_imageUnSelected), FIELD(_bgWide), FIELD(_lock),
          FIELD(_textTitleName))
COMPONENT(UIElementSelectableAvatar, BASE(UIElementSelectable), FIELD(_imageIcon), FIELD(_elementName))
COMPONENT(UIElementSelectableMedal, BASE(UIElementSelectable), FIELD(_imageIcon), FIELD(_imageIconEmpty),
          FIELD(_imageSelectedOther_Back), FIELD(_imageSelectedOther_Front), FIELD(_medalName),
          FIELD(_unselectedTopBottomOffset))

// ---- titles

void UIElementSelectableTitle::SetupElement(ClickAction clickAction, const UISelectableDef& def) {
    _clickAction = std::move(clickAction);
    // std::get throws if the entry holds another kind of definition, so a title cell can be fed
    // only with titles. The avatar cell is as strict; the medal cell is not.
    _playerTitileDef = std::get<Ref<S::PlayerTitleDef>>(def.DefObject);
    _isLocked = !def.isUnlocked;
    _textTitleName->SetText(_localization->Get(DefId()));
    _textTitleName->SetAlpha(_isLocked ? 0.25f : 1);
    _imageUnSelected->SetAlpha(_isLocked ? 0.25f : 1);
    _lock->SetActive(_isLocked);
    // Comes last so that the highlight is drawn together with the new definition; a reused cell
    // would otherwise keep the old one.
    Select(def.isSelected);
}

// The wide background goes from translucent dark blue to translucent white, and the plain image
// gives way to the selected one.
void UIElementSelectableTitle::Select(bool selected) {
    _isSelected = selected;
    _imageSelected->SetActive(selected);
    _imageUnSelected->Owner().SetActive(!selected);
    _textTitleName->SetBold(selected);
    _bgWide->SetColour(selected ? Colour{1, 1, 1, 0.4f} : Colour{0.058f, 0.125f, 0.2f, 0.65f});
}

void UIElementSelectableTitle::OnClick() {
    // Passes on the state the player wants, not the present one: a tap on the worn title sends
    // false, which takes it off. A locked title never reaches the action and goes on to the
    // notification below.
    if (!_isLocked) return _clickAction(*this, !_isSelected);
    engine::UiTransform& place = engine::UiTransform::Of(*this);
    // Placed from the cell's own width: a cell 200 wide gives an x of 65.
    UiSmallNotification::Open(place, {place.Width() / 2 - 35, 0},
                              _lockerUtils->GetLockDescription(_playerTitileDef->LockerTagId),
                              _spritesDatabase->GetSprite("ui_profile_tab_statistics"));
}

// ---- avatars

void UIElementSelectableAvatar::SetupElement(ClickAction clickAction, const UISelectableDef& def) {
    _clickAction = std::move(clickAction);
    _avatarDef = std::get<Ref<S::PlayerAvatarDef>>(def.DefObject);
    _button->SetInteractable(def.isInteractable);
    _imageIcon->SetSprite(_spritesDatabase->GetSprite(DefId()));
    _elementName->SetText(_localization->Get(DefId()));
    Select(def.isSelected);
}

void UIElementSelectableAvatar::Select(bool selected) {
    _isSelected = selected;
    _imageSelected->SetActive(selected);
}

void UIElementSelectableAvatar::OnClick() {
    // A tap on the avatar already worn is dropped, so this cell never asks for a deselection.
    if (!_isSelected) _clickAction(*this, true);
}

// ---- medals

void UIElementSelectableMedal::OnCreated() {
    // The base subscribes the button; without this call the medal would not react to taps.
    UIElementSelectable::OnCreated();
    engine::UiTransform& icon = engine::UiTransform::Of(*_imageIcon);
    // The insets the layout gives the icon are the ones for a worn medal. They have to be read
    // before the first Redraw, which overwrites them on the same transform.
    _selectedTopBottomOffset = {UIUtils::GetTop(icon), UIUtils::GetBottom(icon)};
}

void UIElementSelectableMedal::SetupElement(ClickAction clickAction, const UISelectableDef& def) {
    _clickAction = std::move(clickAction);
    // An entry without a medal is allowed here. Whether the variant holds another type or a null
    // reference, the result is null and the cell becomes "no medal".
    const auto* medal = std::get_if<Ref<S::AchievementDef>>(&def.DefObject);
    _achievementDef = medal ? *medal : nullptr;
    _button->SetInteractable(def.isInteractable);
    _imageIconEmpty->SetActive(IsEmpty());
    _imageIcon->Owner().SetActive(!IsEmpty());
    if (!IsEmpty()) _imageIcon->SetSprite(_spritesDatabase->GetSprite(_achievementDef->Sprite));
    _medalName->SetText(_localization->Get(IsEmpty() ? String("profile_no_medal") : DefId()));
    // Both flags are set directly rather than through Select, which would make them equal and lose
    // the case of a medal worn in another slot.
    _isSelected = def.isSelected;
    _isCurrentElement = def.isCurrentElement;
    Redraw();
}

void UIElementSelectableMedal::Select(bool selected) {
    // A medal chosen here goes into the slot being edited, so both flags move together.
    _isSelected = _isCurrentElement = selected;
    Redraw();
}

void UIElementSelectableMedal::SwitchOff() {
    _isSelected = !IsEmpty(); // "no medal" is worn nowhere
    Redraw();
}

// Worn in this slot shows the plain selection mark, worn in another shows the back and front
// marks, and not worn shows none of them. The icon's insets depend only on whether the medal is
// worn at all.
void UIElementSelectableMedal::Redraw() {
    _imageSelected->SetActive(_isSelected && _isCurrentElement);
    _imageSelectedOther_Back->SetActive(_isSelected && !_isCurrentElement);
    _imageSelectedOther_Front->SetActive(_isSelected && !_isCurrentElement);
    // In both pairs x is the top inset and y the bottom one.
    Vec2 insets = _isSelected ? _selectedTopBottomOffset : _unselectedTopBottomOffset;
    UIUtils::Bottom(UIUtils::Top(engine::UiTransform::Of(*_imageIcon), insets.x), insets.y);
}
