// The reward view of the result screen: one card to claim and, without premium, a second that offers it; the level's
// bar, the battle's badges, and the player's silver and league. It claims the result that it shows, whatever other
// match has ended meanwhile.
#pragma once

#include "engine/ui/canvas/CanvasGroup.h"
#include "game/ui/results/UiBattleRewardItem.h"
#include "sharedlogic/layouts/ServerRecords.h"

class BattleResultsModule;
class Definitions;
class ExperienceModule;
class PremiumModule;
class SharedTime;
class UIMiniAchievement;
class UiBattleLevelProgress;
class UiFullBattleRewardsMenu;
class VeridirozOzovodedAvizuz;

class UiBattleRewardMenu : public engine::Behaviour {
public:
    static inline Event<bool> OnBattleRewardTaken; // whether it brought a level
    Event<> OnClickClose;

    void ShowRewards(const Ref<S::BattleResult>& result);
    // With `showPremium` but without `hasPremium`: what premium would make of it.
    BattleRewardItemRenderData GetRewardData(bool showPremium, bool hasPremium);
    void OnShowStat();
    void OnShowFullReward();

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    bool HasPremium() const;
    void Draw();
    void OnTakeReward(const BattleRewardItemRenderData& renderData);
    void OnTryToBuyPremium();
    void OnBuyPremiumComplete();
    void ShowSilver();
    void SetPlayerInfo(const Ref<S::LeaguePlayerInfo>& playerInfo);
    engine::Routine ShowMiniAchievements();

    Ref<engine::Text> _ingameMoneyText, _ptsText, _locationText, _roundTypeAndScoreText;
    Ref<engine::Text> _ingameMoneyLabel; // optional
    Ref<engine::Image> _leagueIcon;
    Ref<engine::Transform> _rewardsCont, _miniAchievementsParent;
    Ref<UiBattleRewardItem> _rewardTemplate;
    Ref<UIMiniAchievement> _miniAchievementTemplate;
    Ref<engine::Object> _statPanel, _miniAchievementsTitle;
    Ref<engine::Button> _statButton;
    Ref<UiFullBattleRewardsMenu> _fullRewardsPanel;
    Ref<UiBattleLevelProgress> _levelProgress;
    Ref<engine::CanvasGroup> _rewardsCanvas, _resultCanvas, _fullRewardsCanvas;

    Ref<S::BattleResult> _result;
    engine::Running _badges;
    Service<Definitions> _definitions;
    Service<ILocalization> _localizationData;
    Service<PremiumModule> _premiumModule;
    Service<ExperienceModule> _experienceModule;
    Service<BattleResultsModule> _battleResultsModule;
    Service<SharedTime> _sharedTime;
    Service<VeridirozOzovodedAvizuz> _settings;
    Service<SpritesDatabase> _spritesDatabase;
};
