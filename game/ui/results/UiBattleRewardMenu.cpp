#include "game/ui/results/UiBattleRewardMenu.h"

#include "game/analytics/GameStatistics.h"
#include "game/battle/hud/scores/UIMiniAchievement.h"
#include "game/core/UIExtensions.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/Grouped.h"
#include "game/shop/Purchaser.h"
#include "game/social/leagues/LeaguesClient.h"
#include "game/ui/results/UiBattleLevelProgress.h"
#include "game/ui/results/UiFullBattleRewardsMenu.h"
#include "game/ui/results/ViewGroup.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UiBattleRewardMenu, FIELD(_ingameMoneyText), FIELD(_ingameMoneyLabel), FIELD(_ptsText), FIELD(_locationText),
          FIELD(_roundTypeAndScoreText), FIELD(_leagueIcon), FIELD(_rewardsCont), FIELD(_miniAchievementsParent),
          FIELD(_rewardTemplate), FIELD(_miniAchievementTemplate), FIELD(_statPanel), FIELD(_miniAchievementsTitle),
          FIELD(_statButton), FIELD(_fullRewardsPanel), FIELD(_levelProgress), FIELD(_rewardsCanvas),
          FIELD(_resultCanvas), FIELD(_fullRewardsCanvas), HANDLER(OnShowFullReward))

void UiBattleRewardMenu::OnCreated() {
    Container& services = ContainerHolder::Get();
    _premiumModule->OnBuyPremium.Subscribe(this, [this] { OnBuyPremiumComplete(); });
    _statButton->OnClick.Subscribe(this, &UiBattleRewardMenu::OnShowStat);
    services.Resolve<MoneyModule>()->OnChangeAmount.Subscribe( // by a daily reward that comes first
        this, [this](MoneyType, int32_t) { ShowSilver(); });
    auto leagues = services.Resolve<LeaguesClient>();
    leagues->PlayerInfoUpdated.Subscribe(this, &UiBattleRewardMenu::SetPlayerInfo);
    leagues->Login(services.Resolve<ISharedLogic>()->PlayerId(), services.Resolve<PlayerIdentity>()->PlayerName(), "",
                   true);
}

// The pop-up may have waited since before premium ran out or began.
void UiBattleRewardMenu::OnEnabled() {
    _badges.Stop();
    if (!_result || _result->Claimed) return;
    _badges = StartRoutine(ShowMiniAchievements());
    if (_result->Finished && _premiumModule->IsPremiumActive(_sharedTime->Now()))
        SharedLogicCommand::BattleResultsModule::GiveRewards(_result->MatchId);
    Draw();
}

// Also when it has run out since the reward was computed: that is then more than it would be without.
bool UiBattleRewardMenu::HasPremium() const {
    if (_premiumModule->IsPremiumActive(_sharedTime->Now())) return true;
    const auto& row = _definitions->BattleRewardDefDict.At(Format("{}", _experienceModule->Level()));
    float without = // both go by the time of the latest command
        static_cast<float>(_battleResultsModule->CalculateMoney(*row, *_result)) / _premiumModule->MoneyKoef();
    return _premiumModule->IsPremiumActive(DateTime(_result->EndTimestamp)) &&
           static_cast<float>(_result->Money) > without;
}

void UiBattleRewardMenu::ShowRewards(const Ref<S::BattleResult>& result) {
    _result = result;
    if (Owner().IsActiveInHierarchy()) OnEnabled();
}

void UiBattleRewardMenu::Draw() {
    bool hasPremium = HasPremium();
    UIExtensions::DestroyChildren(*_rewardsCont);
    for (bool isPremium : {false, true}) {
        if (hasPremium && !isPremium) continue;
        Ref<engine::Object> card = _rewardTemplate->Owner().Copy({.parent = &_rewardsCont->Owner()});
        card->SetName(isPremium ? "Premium" : "Plain");
        card->SetActive(true);
        card->Find<UiBattleRewardItem>()->SetRenderData(GetRewardData(isPremium, hasPremium));
    }
    _levelProgress->SetData(hasPremium, *_result);

    if (!_result->MapNameString.IsNullOrEmpty()) _locationText->SetText(_localizationData->Get(_result->MapNameString));
    String mode = _result->GameMode == 0
                      ? String("")
                      : _localizationData->Get(EnumText(static_cast<S::RoundType>(_result->GameMode))) + "          ";
    _roundTypeAndScoreText->SetText(Format("{}{} : {}", mode, _result->MyTeamScore, _result->EnemyTeamScore));
    _statPanel->SetActive(_result->CampaignDefId.IsNullOrEmpty());
}

engine::Routine UiBattleRewardMenu::ShowMiniAchievements() {
    auto gained = _result->MiniAchievementsGained;
    UIExtensions::DestroyChildren(*_miniAchievementsParent);
    _miniAchievementsTitle->SetActive(!gained.IsNullOrEmpty());
    if (!gained) co_return;
    co_await engine::Seconds(0.5f);
    for (const Ref<S::MiniAchievement>& one : gained) {
        co_await engine::Seconds(0.2f);
        auto badge = _miniAchievementTemplate->Owner()
                         .Copy({.parent = &_miniAchievementsParent->Owner()})
                         ->Find<UIMiniAchievement>();
        badge->SetupMiniAchievement(static_cast<MiniAchivements>(one->enumId), one->Count);
        badge->DoAnimations();
    }
}

BattleRewardItemRenderData UiBattleRewardMenu::GetRewardData(bool showPremium, bool hasPremium) {
    auto shown = [isOffer = showPremium && !hasPremium](int32_t amount, auto factor) {
        return isOffer ? static_cast<int32_t>(std::nearbyint(static_cast<double>(factor) * amount)) : amount;
    };
    return {.RewardMoney = shown(_result->Money, _settings->PremiumMoneyKoef()),
            .RewardPts = shown(_result->LeaguePoints, _settings->PremiumLeagueKoef()),
            .RewardExp = shown(_result->Experience, _settings->PremiumExpKoef()),
            .RewardEventCoins = shown(_result->EventScore, _settings->PremiumMoneyKoef()),
            .Win = _result->Win,
            .IsPremium = showPremium,
            .HasPremium = HasPremium(),
            .RewardBonus = _result->DailyReward,
            .BattleResultData = _result,
            .OnTake = [this](const BattleRewardItemRenderData& data) { OnTakeReward(data); },
            .OnBuyPremium = [this] { OnTryToBuyPremium(); }};
}

void UiBattleRewardMenu::OnTakeReward(const BattleRewardItemRenderData& renderData) {
    OnClickClose();
    int32_t before = _experienceModule->InfiniteLevel();
    SharedLogicCommand::BattleResultsModule::ClaimReward(_result->MatchId);
    OnBattleRewardTaken(before < _experienceModule->InfiniteLevel());
    Keldrath::GameStatistics::OnReciveRewardForBattle(Format("{}", renderData.RewardMoney), renderData.SignedPts(),
                                                      Format("{}", renderData.RewardExp), renderData.IsPremium,
                                                      renderData.Win, _result->MatchId);
}

void UiBattleRewardMenu::OnTryToBuyPremium() {
    if (auto item = _definitions->PremiumShopItemDefDict.GetOr("premium_15", nullptr))
        ContainerHolder::Get().Resolve<Purchaser>()->BuyProductID(item->SkuId);
}

// The claim itself may bring premium time, with a level's reward: then there is nothing left to compute.
void UiBattleRewardMenu::OnBuyPremiumComplete() {
    if (!_result || _result->Claimed) return;
    SharedLogicCommand::BattleResultsModule::GiveRewards(_result->MatchId);
    ShowRewards(_result);
}

void UiBattleRewardMenu::OnShowStat() {
    ShowViewGroup(*_rewardsCanvas, false);
    ShowViewGroup(*_resultCanvas, true);
}

void UiBattleRewardMenu::OnShowFullReward() {
    bool premium = HasPremium();
    _fullRewardsPanel->SetData(_battleResultsModule->FullBattleReward(*_result), GetRewardData(premium, premium));
    ShowViewGroup(*_fullRewardsCanvas, true);
}

void UiBattleRewardMenu::ShowSilver() {
    _ingameMoneyText->SetText(
        Grouped(ContainerHolder::Get().Resolve<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame)));
}

void UiBattleRewardMenu::SetPlayerInfo(const Ref<S::LeaguePlayerInfo>& playerInfo) {
    ShowSilver();
    if (_ingameMoneyLabel) _ingameMoneyLabel->SetText(_localizationData->Get("MoneyTypeIngame"));
    _ptsText->SetText(Grouped(playerInfo->Score));
    if (auto league =
            _definitions->LeagueDefs.Find([&](const auto& def) { return def->Level == playerInfo->LeagueLevel; }))
        _leagueIcon->SetSprite(_spritesDatabase->GetSprite(league->Id + "_ui"));
}
