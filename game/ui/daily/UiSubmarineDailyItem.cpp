/*
 * Turns one row of the daily reward table into a card. SetData keeps the row, and UpdateData works
 * out the day's flags from the streak, the claims and premium, then draws the regular and the
 * premium half from them. Both halves go through ShowReward, which gets picture, name and amount
 * from GetDataDef and picks one of two layouts. The flags are not stored, so UpdateData can be
 * called again whenever claims or premium have changed.
 */
#include "game/ui/daily/UiSubmarineDailyItem.h"

#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/Grouped.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(DailyRewardLayout, FIELD(Icon, "icon"), FIELD(Label, "label"), FIELD(Amount, "amount"))
COMPONENT(UiSubmarineDailyItem, FIELD(_txtDay), FIELD(_claimedImage), FIELD(_lockImagePrem), FIELD(_defaultContainer),
          FIELD(_bgGradient), FIELD(_bgImagePrem), FIELD(_manyRewardContainer), FIELD(_singleRewardContainer),
          FIELD(_manyRewardContainerPrem), FIELD(_singleRewardContainerPrem), FIELD(_topDefault), FIELD(_bottomDefault),
          FIELD(_topAvailable), FIELD(_bottomAvailable), FIELD(_topClaimed), FIELD(_bottomClaimed),
          FIELD(_cliamedColorText), FIELD(_claimedColorPrem), FIELD(_defoultColor), FIELD(_availableSpritePrem),
          FIELD(_claimedSpritePrem), FIELD(_defaultSpritePrem))

void UiSubmarineDailyItem::SetData(const Ref<DailyRewardsDef>& data) {
    // Setting the row that is already there draws nothing; a change of claims or premium has to
    // come through UpdateData.
    if (std::exchange(_data, data) != data) UpdateData();
}

void UiSubmarineDailyItem::UpdateData() {
    // A card that has not been given its row yet is left as it is.
    if (!_data) return;
    SubmarineDailyRewardsVisualData day = GetRewardVisualData(*_data);
    SetDefaultReward(day);
    SetPremiumReward(day);
}

SubmarineDailyRewardsVisualData UiSubmarineDailyItem::GetRewardVisualData(const DailyRewardsDef& row) const {
    // Row ids are numbers counted from 1, while the streak counts from 0. Id "9" gives index 8,
    // which is day 2 of its week (8 % 7 + 1). An id that does not start with a number makes stoi
    // throw.
    int32_t index = std::stoi(row.Id.Std()) - 1, today = _dailyRewardsModule->currentStreakIndex();
    // After the last week earlier ones come again: what was claimed beyond today belongs to the round before.
    auto isClaimed = [&](int32_t last) { return last >= index && last <= today; };
    SubmarineDailyRewardsVisualData day;
    day.Day = index % 7 + 1;
    // With today at 3, a last claim of 2 marks indexes 0 to 2 as claimed. A last claim of 20 lies
    // beyond today and marks none.
    day.IsClaimed = isClaimed(_dailyRewardsModule->claimedRegularStreakIndex());
    // Stays true after today's claim, so the drawing code has to test IsClaimed first.
    day.IsAvailable = index == today;
    day.defaultReward = _definitions->ChestsRewardDefDict.At(row.RewardId);
    day.premiumReward = _definitions->ChestsRewardDefDict.At(row.PremiumRewardId);
    day.IsClaimedPrem = isClaimed(_dailyRewardsModule->claimedPremiumStreakIndex());
    // Unlike the regular reward, a premium one stays available after its day. With today at 4 and
    // premium claimed up to 1, indexes 2, 3 and 4 are available and 5 is not.
    day.IsAvailablePrem = !day.IsClaimedPrem && today >= index;
    day.IsHasPrem = _premiumModule->IsPremiumActive(_sharedTime->Now());
    return day;
}

void UiSubmarineDailyItem::SetDefaultReward(const SubmarineDailyRewardsVisualData& day) {
    constexpr float TodayGrows = 25;
    _txtDay->SetText(_localizationData->Format("daily_day", {Format("{}", day.Day)}));
    _txtDay->SetColour(day.IsClaimed ? _cliamedColorText : _defoultColor);
    // Other days are set back to 0, because the same card is drawn again when today moves on.
    _defaultContainer->SetUpperRightOffset({0, day.IsAvailable ? TodayGrows : 0});
    _claimedImage->SetActive(day.IsClaimed);
    // Claimed comes before available, so today's card takes the claimed colours once its reward is
    // taken.
    Colour top = day.IsClaimed ? _topClaimed : day.IsAvailable ? _topAvailable : _topDefault;
    Colour bottom = day.IsClaimed ? _bottomClaimed : day.IsAvailable ? _bottomAvailable : _bottomDefault;
    _bgGradient->SetColours(bottom, top, top, bottom);
    ShowReward(*day.defaultReward, *_manyRewardContainer, *_singleRewardContainer);
}

void UiSubmarineDailyItem::SetPremiumReward(const SubmarineDailyRewardsVisualData& day) {
    _bgImagePrem->SetSprite(day.IsClaimedPrem     ? _claimedSpritePrem
                            : day.IsAvailablePrem ? _availableSpritePrem
                                                  : _defaultSpritePrem);
    // The lock marks what premium would open right now; claimed days and days to come go without
    // it.
    _lockImagePrem->SetActive(day.IsAvailablePrem && !day.IsHasPrem);
    DailyRewardLayout& shown = ShowReward(*day.premiumReward, *_manyRewardContainerPrem, *_singleRewardContainerPrem);
    // Both texts get a colour on every draw, since the layout may still carry that of an earlier
    // state.
    for (const auto& text : {shown.Label, shown.Amount})
        text->SetColour(day.IsClaimedPrem ? _claimedColorPrem : _defoultColor);
}

DailyRewardLayout& UiSubmarineDailyItem::ShowReward(const ChestsRewardDef& reward, DailyRewardLayout& money,
                                                    DailyRewardLayout& thing) const {
    DailyVisualData look = GetDataDef(reward);
    bool isMoney = look.Type == TypeReward::Money;
    // Both layouts are switched each time, because a new row can change the kind of reward on the
    // same card.
    money.Owner().SetActive(isMoney);
    thing.Owner().SetActive(!isMoney);
    DailyRewardLayout& shown = isMoney ? money : thing;
    shown.Amount->SetText(Grouped(look.Count));
    shown.Label->SetText(look.Name);
    shown.Icon->SetSprite(look.Icon);
    // A reward without a sprite has its image turned off, so that no blank picture shows.
    shown.Icon->SetEnabled(!!look.Icon);
    return shown;
}

auto UiSubmarineDailyItem::GetDataDef(const ChestsRewardDef& reward) const -> DailyVisualData {
    using enum TypeReward;
    // Sprite, name and kind depend on the item type, but the amount always comes from the reward
    // itself.
    auto look = [&](const String& sprite, const String& nameKey, TypeReward type) {
        return DailyVisualData{_spritesDatabase->GetSprite(sprite), _localizationData->Get(nameKey), reward.Amount,
                               type};
    };
    const String& type = reward.ItemType;
    if (type == "soft_currency") return look(reward.ItemId, "Gold", Money);
    if (type == "hard_currency") return look(reward.ItemId, "Crystal Packs", Money);
    if (type == "key_currency") return look("key_random", "Keys Packs", Money);
    // The picture is the same for every submarine, but the name is looked up by the item's own id.
    if (type == "submarine") return look("boat_random", reward.ItemId, Emblem);
    // One key serves for both picture and name: "torpedo" becomes "torpedo_random".
    if (type == "bp" || type == "emblem" || type == "torpedo" || type == "module")
        return look(type + "_random", type + "_random", Emblem);
    // A type not listed above still gets a name and its amount, but no picture.
    return {nullptr, _localizationData->Get("DefaultRewardName"), reward.Amount, Emblem};
}
