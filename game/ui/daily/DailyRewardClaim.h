// The buttons below the week of daily rewards, on the pop-up and in the quest screen: one claims all that is due, the
// other buys premium.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "sharedlogic/layouts/RewardRecords.h"

class Definitions;
class PremiumModule;
class RuzivevedoDailyRewardsModule;
class SharedTime;

class DailyRewardClaim : public engine::Behaviour {
public:
    void ClaimAllAvailableRewards();
    void BuyPremium();
    void UpdateRewards();

protected:
    void OnCreated() override;
    virtual void ShowScreenRewardClaimed(const List<Ref<ChestsRewardDef>>& rewards) = 0;

private:
    Ref<engine::Button> _claimButton, _buyPremiumButton;
    Ref<engine::Object> _descPremium;

    Service<RuzivevedoDailyRewardsModule> _dailyRewardsModule;
    Service<PremiumModule> _premiumModule;
    Service<Definitions> _definitions;
    Service<SharedTime> _sharedTime;
};
