// The player's experience and level. Each level gained pays its reward and waits to be shown. Past the end of the table
// levels go on with the last step ("infinite"), each paying the last regular reward again.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

class RewardsModule;
class SubmarineQuests;

class ExperienceModule : public SharedLogicModule<ExperienceModuleState> {
public:
    ScheduledAction<> OnExperienceChanged;
    ScheduledAction<DateTime, int32_t> OnLevelUp;
    // Raised in ReportLevel before the modifier for the new level is chosen.
    Event<int32_t> OnLevelUpInternal;

    int32_t Exp() const { return State->Experience; }
    // Stops at the number of rows less one, while InfiniteLevel goes on past it.
    int32_t Level() const { return GetLevelByExp(State->Experience, false); }
    int32_t InfiniteLevel() const { return GetLevelByExp(State->Experience, true); }
    // A copy, so the caller cannot disturb the queue; a missing queue reads as empty.
    List<int32_t> GetLevelsToClaim() const {
        return State->LevelsToClaim ? State->LevelsToClaim.Copy() : List<int32_t>();
    }
    int32_t GetLevelByExp(int32_t exp, bool infiniteLevel) const;
    Ref<ExperienceDef> GetDefByLevel(int32_t lvl) const;
    int32_t GetExpByLevel(int32_t level) const { return GetDefByLevel(level)->Experience; }
    int32_t CurrentLevelExp() const { return GetExpByLevel(InfiniteLevel()); }
    // Beyond the table GetDefByLevel works the threshold out, so there is a next level to aim for
    // at any height.
    int32_t NextLevelExp() const { return GetExpByLevel(InfiniteLevel() + 1); }
    float LevelUpProgress() const { return LevelUpProgressWithPrize(0); }
    float LevelUpProgressWithPrize(int32_t prizeExpAmount) const;
    // The last row is no regular level of its own: it closes the one before and sets the step for
    // those after. With 4 rows the answer is true from level 3.
    bool IsMaxLevel(int32_t level) const { return level >= _experienceDefs->Count() - 1; }
    String GetLevelUpBoxId(int32_t level) const;
    Ref<ChestRewardModifierDef> GetChestRewardModifierDef() const;
    String ToString() const {
        return Format("Exp: {} Level: {} LevelUpProgress: {}", Exp(), Level(), LevelUpProgress());
    }

    void AddExperience(int32_t delta);
    void SetLevel(int32_t level) { AddExperience(GetExpByLevel(level)); }
    void LevelClaimed(int32_t level);

private:
    void ReportLevel(int32_t level);
    // Const because GetChestRewardModifierDef calls it on first use; hence the mutable field.
    void ChooseModifier(int32_t level) const;

    mutable Ref<ChestRewardModifierDef> _modifier; // of the present level
    // Must be sorted by rising experience, as GetLevelByExp searches by halves, and levels past
    // its end need two rows to measure the step.
    Service<List<Ref<ExperienceDef>>> _experienceDefs;
    Service<List<Ref<ChestRewardModifierDef>>> _chestRewardModifierDefs;
    Service<List<Ref<PirateBoxChestDef>>> _pirateBoxChestDefs;
    Service<RewardsModule> _rewardsModule;
    Service<SubmarineQuests> _submarineQuests;
};
