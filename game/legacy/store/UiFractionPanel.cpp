/*
 * Keeps the two faction buttons and the listener of the panel in step. A click passes the button's
 * faction to OnSelectFraction, which restyles both buttons, remembers the matching one and only
 * then calls the callback. The buttons get their factions in OnCreated, so a selection has to come
 * after it.
 */
#include "game/legacy/store/UiFractionPanel.h"

namespace Keldrath {

COMPONENT(UiFractionButton, FIELD(_iconImage), FIELD(_shadowImage), FIELD(fractionFlagSprites),
          FIELD(fractionIconSprites))
COMPONENT(UiFractionPanel, FIELD(_fractionButtonWest), FIELD(_fractionButtonEast), HANDLER(OnClickFractionButton))
COMPONENT(UiFractionItem, FIELD(_imageFlag), FIELD(_imageIcon))

void UiFractionButton::SetFraction(SubmarineFaction fraction) {
    _fraction = fraction;
    FlagImage()->SetSprite(SpriteOf(fractionFlagSprites, fraction));
    _iconImage->SetSprite(SpriteOf(fractionIconSprites, fraction));
}

void UiFractionButton::SetIsSelected(bool selected) {
    _isSelected = selected;
    SetActiveView(selected);
}

void UiFractionButton::SetActiveView(bool active) {
    // The last sibling is drawn on top: among 4 children the active button moves to index 3, and
    // an inactive one to 0, behind the rest.
    Place().SetSiblingIndex(active ? Place().Parent()->ChildCount() - 1 : 0);
    _shadowImage->SetEnabled(!active);
    Place().SetLocalScale(active ? Vec3(1.3f, 1.3f, 1) : Vec3(1, 1, 1));
}

void UiFractionPanel::OnCreated() {
    _fractionButtonWest->SetFraction(SubmarineFaction::West);
    _fractionButtonEast->SetFraction(SubmarineFaction::East);
}

void UiFractionPanel::OnSelectFraction(SubmarineFaction fraction) {
    for (const Ref<UiFractionButton>& button : {_fractionButtonWest, _fractionButtonEast}) {
        button->SetIsSelected(button->Fracion() == fraction);
        if (button->IsSelected()) _selectedBtn = button;
    }
    // Called last, since the listener may read SelectedBtn, as the faction store does for its
    // emblem.
    if (OnSelectFractionCallback) OnSelectFractionCallback(fraction);
}

void UiFractionItem::SetFlagImage(const Ref<engine::Sprite>& sprite) {
    if (_imageFlag) _imageFlag->SetSprite(sprite);
}

void UiFractionItem::SetIconImage(const Ref<engine::Sprite>& sprite) {
    if (_imageIcon) _imageIcon->SetSprite(sprite);
}

} // namespace Keldrath
