// Grants rows of the page "Rewards", as for reaching a player level. Keeps nothing.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/ProfileRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"

class ExperienceModule;
class LockerModule;
class MoneyModule;

class RewardsModule : public SharedLogicModule<EmptyState> {
public:
    Ref<RewardDef> GetRewardDef(const String& rewardId) const { return _revenueDefsDict->At(rewardId); }
    void GiveReward(const String& rewardId) { GiveReward(GetRewardDef(rewardId)); }
    void GiveReward(const Ref<RewardDef>& reward);

private:
    Service<Map<String, Ref<RewardDef>>> _revenueDefsDict;
    Service<MoneyModule> _moneyModule;
    Service<LockerModule> _lockerModule;
    Service<ExperienceModule> _experienceModule;
};
