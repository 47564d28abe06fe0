#include "game/ui/results/UiBattleRewardItem.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/kit/widgets/Design.h"
#include "game/services/texts/Grouped.h"
#include "sharedlogic/tables/TableEnums.h"

COMPONENT(UiDailyBonusReward, FIELD(_blueprintItem), FIELD(_blueprintItemPremuim), FIELD(_blueprintName),
          FIELD(_dailyBonusPanel), FIELD(_labelText), FIELD(_rewardContainer), FIELD(_rewardContainerPremium),
          FIELD(_framePremium))
COMPONENT(UiBattleRewardItem, FIELD(_rewardTextMoney), FIELD(_rewardTextPts), FIELD(_rewardTextExp),
          FIELD(_eventRewardValueText), FIELD(_rewardtMoney), FIELD(_rewardPts), FIELD(_rewardExp),
          FIELD(_eventBonusPanel), FIELD(_fullRewardsButton), FIELD(_plainTitle), FIELD(_premiumTitle),
          FIELD(_offerTitle), FIELD(_bkgImage), FIELD(_bkgPremiumImage), FIELD(_bkgFramePremiumImage),
          FIELD(_eventRewardIconImage), FIELD(_colorizedElements), FIELD(_premiumColor), FIELD(_takeButton),
          FIELD(_dailyBonus), HANDLER(OnTryToTakeReward))

void UiDailyBonusReward::SetView(bool isPremium, bool hasPremium, const ChestsRewardDef& reward) {
    bool isOffer = isPremium && !hasPremium;
    _dailyBonusPanel->SetActive(true);
    _rewardContainer->SetActive(!isOffer);
    _labelText->SetActive(!isOffer);
    _rewardContainerPremium->SetActive(isOffer);
    _framePremium->SetActive(isPremium);
    _blueprintName->Owner().SetActive(false);
    _blueprintName->SetText(_localization->Get(reward.ItemId));
    (isOffer ? _blueprintItemPremuim : _blueprintItem)
        ->SetBlueBrintView(reward.ItemId, reward.Tier, reward.Amount * (isOffer ? 2 : 1));
}

void UiBattleRewardItem::SetRenderData(const BattleRewardItemRenderData& data) {
    _renderData = data;
    const S::BattleResult& result = *data.BattleResultData;
    bool isOffer = data.IsPremium && !data.HasPremium;
    _rewardtMoney->SetActive(data.RewardMoney > 0);
    _rewardPts->SetActive(data.RewardPts > 0);
    _rewardExp->SetActive(data.RewardExp > 0);
    _bkgImage->SetEnabled(!data.IsPremium);
    _bkgPremiumImage->SetEnabled(data.IsPremium);
    _bkgFramePremiumImage->SetEnabled(data.IsPremium);
    _plainTitle->SetActive(!data.IsPremium);
    _premiumTitle->SetActive(data.IsPremium && !isOffer);
    _offerTitle->SetActive(isOffer);
    if (data.IsPremium)
        for (const auto& amount : {_rewardTextMoney, _rewardTextPts, _rewardTextExp}) amount->SetColour(_premiumColor);
    _fullRewardsButton->SetActive(result.CampaignDefId.IsNullOrEmpty() && !isOffer &&
                                  static_cast<S::RoundType>(result.GameMode) != S::RoundType::TQ_SURVIVAL);
    if (data.RewardBonus && !data.IsPremium)
        _dailyBonus->SetView(data.IsPremium, data.HasPremium, *data.RewardBonus);
    else
        _dailyBonus->SetViewDailyBonusDisabled();
    SetEventView();
    _takeButton->SetView(data.IsPremium ? ButtonColor::Yellow : ButtonColor::Green,
                         isOffer ? "BuyPremRewardLabel" : "TakeRewardLabel");
    if (Owner().IsActiveInHierarchy()) CountUp();
}

// When the card comes into sight, which may be long after it was filled.
void UiBattleRewardItem::CountUp() {
    constexpr float Seconds = 2;
    if (!_renderData.BattleResultData) return;
    for (auto [text, amount] : {std::pair(_rewardTextMoney, _renderData.RewardMoney),
                                {_rewardTextPts, _renderData.RewardPts},
                                {_rewardTextExp, _renderData.RewardExp}}) {
        auto show = [text = text.Get()](int32_t shown) { text->SetText(Grouped(shown)); };
        show(0);
        engine::Tween::Value(
            this, [] { return 0; }, show, amount, Seconds);
    }
    StartRoutine(TickWhileCounting(Seconds));
}

engine::Routine UiBattleRewardItem::TickWhileCounting(float seconds) {
    constexpr float Pause = 0.09f;
    for (float time = 0; time < seconds; time += Pause) {
        engine::Sound::Play("ui_count");
        co_await engine::Seconds(Pause);
    }
}

void UiBattleRewardItem::SetEventView() {
    _eventBonusPanel->SetActive(_renderData.RewardEventCoins > 0);
    if (_renderData.RewardEventCoins <= 0) return;
    const String& event = _renderData.BattleResultData->GameModeDefId;
    bool hasIcon = Design::eventsToScoreIcons.Has(event);
    if (!hasIcon) Log::Error("Couldn't identify reward icon for event id '{}'", event);
    if (!Design::eventsColors.Has(event)) Log::Error("Couldn't identify color scheme for event id '{}'", event);
    _eventRewardIconImage->SetSprite(
        _spritesDatabase->GetSprite(hasIcon ? Design::eventsToScoreIcons.At(event) : String("")));
    _eventRewardValueText->SetText(Format("{}", _renderData.RewardEventCoins));
    for (const Ref<engine::Graphic>& element : _colorizedElements)
        element->SetColour(Design::eventsColors.GetOr(event, Colour(1, 1, 1)));
}

void UiBattleRewardItem::OnTryToTakeReward() {
    if (!_renderData.OnTake || !_renderData.OnBuyPremium) return;
    if (_renderData.IsPremium && !_renderData.HasPremium) {
        _renderData.OnBuyPremium();
        CallLater(0, [this] { _takeButton->Enable(); }); // the store may be turned down
    } else {
        _renderData.OnTake(_renderData);
    }
}
