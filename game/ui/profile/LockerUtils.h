// Puts a lock into words for the player: what opens it, and how far he has come. Locks are named by the tag of their
// group. Ask the container for it.
#pragma once

#include "base/Container.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

class Definitions;
class ExperienceModule;
class LeaguesModule;
class QuestModule;
class RuzivevedoModule;
class SubmarineUpgradesModule;

class LockerUtils : public Referable {
public:
    struct LockerProgressionData {
        bool HasProgression = false;
        String LocalizedText; // "3/10"
        float Percentage = 0; // 0 to 1
    };

    String GetLockDescription(const String& lockerDefId) const; // empty when there is nothing to say
    LockerProgressionData GetLockProgression(const String& lockerDefId) const;

private:
    Ref<S::LockerDef> LockerOf(const String& lockerDefId) const;
    int32_t DoneOf(Ref<S::QuestDef> quest) const;
    LockerProgressionData Progress(int32_t done, int32_t total) const;

    Service<Definitions> _definitions;
    Service<ILocalization> _localization;
    Service<ExperienceModule> _experienceModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
    Service<QuestModule> _questModule;
    Service<LeaguesModule> _leaguesModule;
};
