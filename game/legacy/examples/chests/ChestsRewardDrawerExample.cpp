/*
 * Fills a reward view by the reward's type, taking currency icons from its own fields and the
 * pictures of ships and items from the sprites database by id.
 */
#include "game/legacy/examples/chests/ChestsRewardDrawerExample.h"

COMPONENT(ChestsRewardDrawerExample, BASE(ChestsRewardDrawer), FIELD(_softIcon), FIELD(_hardIcon), FIELD(_name),
          FIELD(_icon), FIELD(_amount))

void ChestsRewardDrawerExample::Draw(const Ref<ChestsRewardDef>& reward) {
    const String &type = reward->ItemType, &id = reward->ItemId;
    if (bool isSoft = type == "soft_currency"; isSoft || type == "hard_currency") {
        _icon->SetSprite(isSoft ? _softIcon : _hardIcon);
        _name->SetText(_localizationData->Get(isSoft ? "Gold" : "Crystal Packs"));
        // Only currencies write an amount; for a ship or an item the text stays as it was.
        _amount->SetText(Format("{}", reward->Amount));
    } else if (type == "ship" || type == "item") {
        _icon->SetSprite(_spritesDatabase->GetSprite(id));
        _name->SetText(_localizationData->Get(type == "ship" ? "Ship" + id : id));
    }
}
