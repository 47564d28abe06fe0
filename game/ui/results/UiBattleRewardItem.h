// One card of a battle's reward: what the battle earned, or what it would earn with premium.
#pragma once

#include "game/kit/widgets/UIColorButton.h"
#include "game/ui/rewards/UiBlueprintsItem.h"
#include "sharedlogic/layouts/BattleRecords.h"

struct BattleRewardItemRenderData {
    int32_t RewardMoney = 0, RewardPts = 0, RewardExp = 0, RewardEventCoins = 0;
    bool Win = false;
    bool IsPremium = false;           // this is the premium card
    bool HasPremium = false;          // premium is active now
    Ref<ChestsRewardDef> RewardBonus; // of the boat's first win of the day
    Ref<S::BattleResult> BattleResultData;
    std::function<void(const BattleRewardItemRenderData&)> OnTake;
    std::function<void()> OnBuyPremium;

    String SignedPts() const { return Format("{:+}", RewardPts); }
};

// The blueprints for a boat's first win of the day.
class UiDailyBonusReward : public engine::Behaviour {
public:
    void SetView(bool isPremium, bool hasPremium, const ChestsRewardDef& reward);
    void SetViewDailyBonusDisabled() { _dailyBonusPanel->SetActive(false); }

private:
    Ref<UiBlueprintsItem> _blueprintItem, _blueprintItemPremuim;
    Ref<engine::Text> _blueprintName;
    Ref<engine::Object> _dailyBonusPanel, _labelText, _rewardContainer, _rewardContainerPremium, _framePremium;
    Service<ILocalization> _localization;
};

class UiBattleRewardItem : public engine::Behaviour {
public:
    const BattleRewardItemRenderData& RenderData() const { return _renderData; }
    void SetRenderData(const BattleRewardItemRenderData& data);
    void OnTryToTakeReward();

protected:
    void OnEnabled() override { CountUp(); }

private:
    void CountUp();
    engine::Routine TickWhileCounting(float seconds);
    void SetEventView();

    Ref<engine::Text> _rewardTextMoney, _rewardTextPts, _rewardTextExp, _eventRewardValueText;
    Ref<engine::Object> _rewardtMoney, _rewardPts, _rewardExp, _eventBonusPanel, _fullRewardsButton;
    Ref<engine::Object> _plainTitle, _premiumTitle, _offerTitle;
    Ref<engine::Image> _bkgImage, _bkgPremiumImage, _bkgFramePremiumImage, _eventRewardIconImage;
    List<Ref<engine::Graphic>> _colorizedElements; // take the event's colour
    Colour _premiumColor;                          // of the premium card's amounts
    Ref<Keldrath::UIColorButton> _takeButton;
    Ref<UiDailyBonusReward> _dailyBonus;
    BattleRewardItemRenderData _renderData;
    Service<SpritesDatabase> _spritesDatabase;
};
