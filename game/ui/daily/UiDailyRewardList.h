// The present week of daily rewards as day cards. It keeps itself up to date, in whatever screen it stands.
#pragma once

#include "base/Container.h"
#include "game/kit/widgets/ContentList.h"

class Definitions;
class PremiumModule;
class RuzivevedoDailyRewardsModule;

class UiDailyRewardList : public engine::Behaviour {
public:
    void UpdateRewards();

protected:
    void OnCreated() override;
    void OnEnabled() override { UpdateRewards(); }

private:
    Ref<ContentList> _list;
    int32_t _weekIndex = -1;
    Service<RuzivevedoDailyRewardsModule> _dailyRewardsModule;
    Service<PremiumModule> _premiumModule;
    Service<Definitions> _definitions;
};
