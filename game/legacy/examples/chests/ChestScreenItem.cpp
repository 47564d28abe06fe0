/*
 * Puts one reward's visual data on the widgets of its card and keeps a copy for later readers.
 */
#include "game/legacy/examples/chests/ChestScreenItem.h"

COMPONENT(ChestScreenItem, FIELD(_caption), FIELD(_description), FIELD(_itemLevel), FIELD(_image), FIELD(_background))

void ChestScreenItem::SetChestsRewardVisualData(const ChestsRewardVisualData& data) {
    _chestsRewardVisualData = data;
    _caption->SetText(data.Name);
    _description->SetText(data.Description);
    _image->SetSprite(data.Icon);
    _image->SetColour(data.IconColor);
    _image->Place().SetLocalScale(data.IconScale);
    if (_background) _background->SetColour(data.BackgroundColor);
    // Without a level the label keeps the text it already had; it is neither cleared nor hidden.
    if (_itemLevel && !data.RewardLevelString.IsNullOrEmpty()) _itemLevel->SetText(data.RewardLevelString);
}
