// The quests of this game: rewards through the chest module, regular quests in periods counted from the first login,
// more rerolls with premium, and quests that follow boats and levels.
#pragma once

#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/modules/QuestModule.h"

class ExperienceModule;
class PlayerIdentity;
class PremiumModule;
class RuzivevedoModule;
class SubmarineChestModule;
class SubmarineUpgradesModule;

class SubmarineQuests : public QuestModule, public IDependent {
public:
    // Target and progress of the first quest of that type; zeros when there is none.
    std::pair<int32_t, int32_t> GetCompletedByType(const String& questType) const;
    void IncrementQuestsIfMissing(); // at every login

    bool AnyCompletedQuests() const override;
    int32_t MaxRerollCounter() const override;

    void OnInjected() override;

protected:
    int64_t GetQuestTimestamp(const String& questId, DateTime time) const override;
    int32_t PlayerLevel() const override;
    void SetupRevenue(const Ref<QuestState>& quest) override;
    void GiveRevenue(const Ref<QuestState>& quest, bool doubleRevenue) override;

private:
    void CatchUp(const char* questType, int32_t value);
    void CountBoatTier(const String& submarineId);
    void CountBoatLevel(const Ref<SubmarineItem>& boat);

    Service<SubmarineChestModule> _submarineChestModule;
    Service<ExperienceModule> _experienceModule;
    Service<PremiumModule> _premiumModule;
    Service<PlayerIdentity> _playerIdentityModule;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
};
