/*
 * Sets the buttons and the premium text from the state of the shared logic, and passes presses on
 * to the claim command or the shop. Claimed rewards go to ShowScreenRewardClaimed, which the
 * subclass fills in. Past creation UpdateRewards runs by itself only on a premium purchase, so the
 * subclass has to make the first call.
 */
#include "game/ui/daily/DailyRewardClaim.h"

#include "game/services/gameserver/SharedTime.h"
#include "game/shop/Purchaser.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(DailyRewardClaim, FIELD(_claimButton), FIELD(_buyPremiumButton), FIELD(_descPremium),
          HANDLER(ClaimAllAvailableRewards), HANDLER(BuyPremium))

void DailyRewardClaim::OnCreated() {
    _premiumModule->OnBuyPremium.Subscribe(this, [this] { UpdateRewards(); });
}

void DailyRewardClaim::UpdateRewards() {
    bool hasPremium = _premiumModule->IsPremiumActive(_sharedTime->Now());
    _claimButton->Owner().SetActive(_dailyRewardsModule->hasUnclaimedRewards());
    _buyPremiumButton->Owner().SetActive(!hasPremium);
    _descPremium->SetActive(!hasPremium);
}

void DailyRewardClaim::ClaimAllAvailableRewards() {
    // Hidden before the command runs, so a second press cannot start another claim.
    _claimButton->Owner().SetActive(false);
    List<Ref<ChestsRewardDef>> rewards = SharedLogicCommand::RuzivevedoDailyRewardsModule::ClaimAllAvailableRewards();
    // The list is tested for null as well as empty; in both cases no reward screen opens.
    if (!rewards.IsNull() && !rewards.IsEmpty()) ShowScreenRewardClaimed(rewards);
}

void DailyRewardClaim::BuyPremium() {
    ContainerHolder::Get().Resolve<Purchaser>()->BuyProductID(
        _definitions->PremiumShopItemDefDict.At("premium_30")->SkuId);
}
