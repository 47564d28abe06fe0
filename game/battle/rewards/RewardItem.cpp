/*
 * Works out what an earned reward is worth. An item keeps its definition and the raw amounts taken
 * from it; RewardValueCalculator turns source, currency, definition and level into a value, which
 * the item multiplies by its count. The level is read at each call, so an item's value can change
 * when the player levels up.
 */
#include "game/battle/rewards/RewardItem.h"

#include "base/Container.h"
#include "engine/render/Sprite.h"
#include "game/core/Utilities.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/EconomyDefs.h"

DATA(RewardItem, FIELD(_source), FIELD(_localizationKey), FIELD(_color), FIELD(_icon), FIELD(_rewardCount),
     FIELD(_displayMultiplayer))

RewardItem::RewardItem(RewardSource source, int32_t count, const Ref<S::RewardDef>& def)
    : _source(source), _rewardCount(count) {
    SetRevenueDef(def);
}

RewardItem::RewardItem(const Ref<RewardItem>& origin, const Ref<S::RewardDef>& def) : RewardItem(*origin) {
    SetRevenueDef(def);
}

// Reads `def` at once, so it must not be null; RewardTracker::Earn checks that before it makes an
// item.
void RewardItem::SetRevenueDef(const Ref<S::RewardDef>& def) {
    _revenueDef = def;
    _EarningMoney = List<CurrencyCost>();
    // A currency without a positive amount gets no entry. GetEarningsWithMultiplayer walks these
    // entries, so such a currency is left out even where the source has an addition for it.
    if (def->SoftCurrency > 0) _EarningMoney.Add({CurrencyType::SOFT, def->SoftCurrency});
    if (def->Exp > 0) _EarningMoney.Add({CurrencyType::EXPIRIENCE, def->Exp});
    if (def->HardCurrency > 0) _EarningMoney.Add({CurrencyType::HARD, def->HardCurrency});
}

String RewardItem::GetRevenueId() const {
    if (_revenueDef) return _revenueDef->Id;
    Log::Error("No revenue def");
    return nullptr;
}

String RewardItem::GetDisplayName() const {
    return ContainerHolder::Get().Resolve<ILocalization>()->Get("Rewards/" + _localizationKey);
}

String RewardItem::GetColoHex() const { return Utilities::ColorToHex(_color); }

List<CurrencyCost> RewardItem::GetEarningsWithMultiplayer() const {
    List<CurrencyCost> earnings;
    // The raw entry only picks the currency; its amount is worked out anew. A TDMWin item with
    // silver in its definition and a count of 2 gives (5 * 10 + 50) * 2 = 200 silver at level 10.
    for (const CurrencyCost& raw : _EarningMoney) earnings.Add({raw.Type, GetRewardValue(raw.Type) * _rewardCount});
    return earnings;
}

int32_t RewardItem::GetRewardValue(CurrencyType currency) const {
    return RewardValueCalculator::GetRewardValue(_source, currency, *_revenueDef, Utilities::GetPlayerLevel());
}
float RewardItem::GetSourceMultiplier() const {
    return RewardValueCalculator::GetSourceMultiplier(_source, Utilities::GetPlayerLevel());
}
float RewardItem::GetSourceAddition() const {
    return RewardValueCalculator::GetSourceAddition(_source, Utilities::GetPlayerLevel());
}

float RewardValueCalculator::GetSourceMultiplier(RewardSource source, int32_t level) {
    switch (source) {
    case RewardSource::Assist: return 0.5f;
    case RewardSource::FinalBlow: return 0.6f;
    case RewardSource::Kill:
    case RewardSource::FirstBlood: return 1;
    case RewardSource::MatchComplete:
    case RewardSource::MVP: return static_cast<float>(level);
    case RewardSource::TDMWin: return 0.2f * static_cast<float>(level * level);
    default: Log::Info("No source multiplier for {}", EnumText(source)); return 1;
    }
}

float RewardValueCalculator::GetSourceAddition(RewardSource source, int32_t level) {
    return source == RewardSource::TDMWin ? static_cast<float>(5 * level + 50) : 0;
}

int32_t RewardValueCalculator::GetRewardValue(RewardSource source, CurrencyType currency, const S::RewardDef& def,
                                              int32_t level) {
    float addition = GetSourceAddition(source, level);
    switch (currency) {
    case CurrencyType::HARD:
        // The fraction is cut off: an Assist with 5 gold in its definition gives 0.5 * 5 = 2.5, so
        // 2.
        return static_cast<int32_t>(GetSourceMultiplier(source, level) * static_cast<float>(def.HardCurrency) +
                                    addition);
    case CurrencyType::SOFT:
    case CurrencyType::EXPIRIENCE: return static_cast<int32_t>(addition);
    default: return 0;
    }
}

// Amount and CurrencyType must keep the same test, or a pop-up would show the number of one
// currency under the name of the other. Without silver both turn to gold, even if that is 0.
int32_t RewardMessage::Amount() const { return _def->SoftCurrency > 0 ? _def->SoftCurrency : _def->HardCurrency; }
CurrencyType RewardMessage::CurrencyType() const {
    return _def->SoftCurrency > 0 ? ::CurrencyType::SOFT : ::CurrencyType::HARD;
}
