// The player's medals, which lockers grant, and the few of them that the profile shows.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class LockerModule;
class VeridirozOzovodedAvizuz;

class AchievementsModule : public SharedLogicModule<AchievementsModuleState>, public IDependent {
public:
    int32_t MaxSlots() const;
    List<Ref<AchievementState>> Unlocked() const { return Clone(State->UnlockedAchievements); } // not shown
    List<Ref<AchievementState>> Equipped() const { return Clone(State->EquippedAchievements); } // null is an empty slot

    void EquipAchievement(String achievementId, int32_t slot);
    void UnequipAchievement(int32_t slot);
    void UnlockAchievement(const String& achievementId);

    void OnInjected() override;
    void MakeDefaultState() override;

private:
    void ValidateSlotSize();

    Service<List<Ref<AchievementDef>>> _achievementDefs;
    Service<VeridirozOzovodedAvizuz> _settingsModule;
    Service<LockerModule> _lockerModule;
};
