/*
 * Fills the card of one day in two independent steps: Draw describes the reward, and SetData shows
 * the day's number and state. Types that could yield various items are described by a general key
 * in place of the item's id.
 */
#include "game/legacy/examples/daily/DailyRewardDrawer.h"

COMPONENT(DailyRewardDrawer, BASE(ChestsRewardsDrawerRuzivevedo), FIELD(_txtDay), FIELD(_txtDayLabel),
          FIELD(_imgBackground), FIELD(_claimedColorDayReward), FIELD(_claimedColorDay), FIELD(_availableSprite),
          FIELD(_claimedSprite), FIELD(_availableImage), FIELD(_claimedImage))

void DailyRewardDrawer::Draw(const Ref<ChestsRewardDef>& reward) {
    const String &type = reward->ItemType, &id = reward->ItemId;
    _amount->SetText(Format("{}", reward->Amount));
    if (type == "soft_currency") return Show(id, "Gold");
    if (type == "hard_currency") return Show(id, "Crystal Packs");
    if (type == "key_currency") return Show(id, "Keys Packs");
    if (type == "submarine") return Show("boat_random", id);
    // The type alone makes the key: a "torpedo" passes "torpedo_random" twice, and its id goes
    // unused.
    if (type == "bp" || type == "emblem" || type == "torpedo" || type == "module")
        return Show(type + "_random", type + "_random");
    Show(nullptr, "DefaultRewardName");
}

void DailyRewardDrawer::SetData(const DailyRewardsVisualData& data) {
    _txtDay->SetText(Format("{}", data.Day));
    _imgBackground->SetColour(data.Color);
    for (const auto& text : {_name, _amount}) text->SetColour(data.IsClaimed ? _claimedColorDayReward : data.Color);
    // The marks are only ever switched on here, so a day that is neither available nor claimed
    // keeps the template's look.
    if (data.IsAvailable) {
        _imgBackground->SetSprite(_availableSprite);
        _availableImage->SetEnabled(true);
    }
    // This comes after the available state, so the claimed sprite wins if both flags are set.
    if (data.IsClaimed) {
        _imgBackground->SetSprite(_claimedSprite);
        _claimedImage->SetEnabled(true);
        for (const auto& text : {_txtDay, _txtDayLabel}) text->SetColour(_claimedColorDay);
    }
}
