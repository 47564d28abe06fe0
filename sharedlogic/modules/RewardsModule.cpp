#include "sharedlogic/modules/RewardsModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"

MODULE(RewardsModule)

void RewardsModule::GiveReward(const Ref<RewardDef>& reward) {
    _moneyModule->Add(MoneyType::MoneyTypeIngame, reward->SoftCurrency, "Level UP", reward->Id);
    _moneyModule->Add(MoneyType::MoneyTypeReal, reward->HardCurrency, "Level UP", reward->Id);
    _experienceModule->AddExperience(reward->Exp);
    if (!reward->LockerId.IsNullOrEmpty()) _lockerModule->Unlock(reward->LockerId);
}
