// One thing that the local player earned in a battle: what for, how it is shown and what it is worth. RewardTracker
// collects them.
#pragma once

#include "base/List.h"
#include "game/battle/rewards/Currency.h"

namespace S {
struct RewardDef;
}

ENUM_HERE(RewardSource, Undef, Assist, FinalBlow, Kill, MatchComplete, MVP, FirstBlood, TDMWin)

class IRewardItem {
public:
    virtual ~IRewardItem() = default;
    virtual RewardSource GetSource() const = 0;
    virtual String GetDisplayName() const = 0;
    virtual bool DisplayMultiplayer() const = 0; // whether the count is shown
    virtual Ref<engine::Sprite> GetIcon() const = 0;
    virtual int32_t GetRewardCount() const = 0;
    virtual List<CurrencyCost> GetEarnings() const = 0;                // as the table has them
    virtual List<CurrencyCost> GetEarningsWithMultiplayer() const = 0; // for this source, level and count
    virtual Colour GetColor() const = 0;
    virtual String GetColoHex() const = 0;
};

class RewardItem : public Referable, public IRewardItem {
public:
    RewardItem() = default;
    RewardItem(RewardSource source, int32_t count, const Ref<S::RewardDef>& def);
    RewardItem(const Ref<RewardItem>& origin, const Ref<S::RewardDef>& def); // shown like the origin

    RewardSource GetSource() const override { return _source; }
    String GetDisplayName() const override;
    bool DisplayMultiplayer() const override { return _displayMultiplayer; }
    Ref<engine::Sprite> GetIcon() const override { return _icon; }
    int32_t GetRewardCount() const override { return _rewardCount; }
    List<CurrencyCost> GetEarnings() const override { return _EarningMoney; }
    List<CurrencyCost> GetEarningsWithMultiplayer() const override;
    Colour GetColor() const override { return _color; }
    String GetColoHex() const override;

    void SetRevenueDef(const Ref<S::RewardDef>& def);
    String GetRevenueId() const; // null without a definition
    void IncermentCount(int32_t count) { _rewardCount += count; }
    // These three at the player's present level.
    int32_t GetRewardValue(CurrencyType currency) const;
    float GetSourceMultiplier() const;
    float GetSourceAddition() const;

private:
    RewardSource _source = RewardSource::Undef;
    String _localizationKey = "";
    Colour _color{1, 1, 1, 1};
    Ref<engine::Sprite> _icon;
    int32_t _rewardCount = 1;
    bool _displayMultiplayer = false;
    Ref<S::RewardDef> _revenueDef;
    List<CurrencyCost> _EarningMoney;
};

// Only gold follows a reward's definition; silver and experience get the source's addition alone.
namespace RewardValueCalculator {
float GetSourceMultiplier(RewardSource source, int32_t level);
float GetSourceAddition(RewardSource source, int32_t level);
int32_t GetRewardValue(RewardSource source, CurrencyType currency, const S::RewardDef& def, int32_t level);
} // namespace RewardValueCalculator

// What a pop-up about a reward shows.
class RewardMessage {
public:
    RewardMessage(String title, String description, Ref<engine::Sprite> image, Ref<S::RewardDef> def)
        : Title(std::move(title)), Description(std::move(description)), ImageSprite(std::move(image)),
          _def(std::move(def)) {}

    String Title, Description;
    Ref<engine::Sprite> ImageSprite, CurrencySprite;
    int32_t Amount() const;
    ::CurrencyType CurrencyType() const; // silver, if there is any

private:
    Ref<S::RewardDef> _def;
};
