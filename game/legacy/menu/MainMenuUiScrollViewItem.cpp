/*
 * Setters store a flag and redraw at once: selection and blocking through UpdateImages, use
 * through UpdateUsedStatus. The unselected colour is whatever the background had on creation.
 */
#include "game/legacy/menu/MainMenuUiScrollViewItem.h"

COMPONENT(MainMenuUiScrollViewItem, FIELD(_background), FIELD(_icon), FIELD(_lock), FIELD(_used), FIELD(_text),
          FIELD(_selectedColor), FIELD(isBlocked), FIELD(isUsed), HANDLER(OnClick))
COMPONENT(MainMenuUiCamouflageItem, BASE(MainMenuUiScrollViewItem))

void MainMenuUiScrollViewItem::SetIsSelected(bool selected) {
    _isSelected = selected;
    UpdateImages();
}

void MainMenuUiScrollViewItem::SetIsBlocked(bool blocked) {
    isBlocked = blocked;
    UpdateImages();
}

void MainMenuUiScrollViewItem::SetIsUsed(bool used) {
    isUsed = used;
    UpdateUsedStatus();
}

void MainMenuUiScrollViewItem::UpdateImages() {
    Colour colour = _isSelected ? _selectedColor : _defaultColor;
    // A blocked row keeps only the red part of its colour: (0.8, 0.6, 0.2) becomes (0.8, 0, 0, 1),
    // so selection still shows as far as the reds differ.
    _background->SetColour(isBlocked ? Colour{colour.r, 0, 0, 1} : colour);
    if (_icon) _icon->SetAlpha(isBlocked ? 0.3f : 1);
    if (_lock) _lock->Owner().SetActive(isBlocked);
}

void MainMenuUiScrollViewItem::OnSelected() {
    throw Error(fmt::format("{}.OnSelected is not implemented", ClassName()));
}
