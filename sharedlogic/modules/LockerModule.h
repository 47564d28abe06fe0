// Decides what the player may have: each guarded item is the tag of one or more lockers, and each locker names a
// condition or waits for a grant. Also remembers what the player has already looked at, so that screens mark new items.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/FleetDefs.h"

class ExperienceModule;
class LeaguesModule;
class MoneyModule;
class QuestModule;
class SubmarinePremiumShopModule;
class SubmarineUpgradesModule;

class LockerModule : public SharedLogicModule<LockerModuleState>, public IDependent {
public:
    ScheduledAction<String> OnLockerUnlocked;  // a group opened for the first time
    ScheduledAction<String> OnLockerSubmarine; // a boat became available
    Event<String> OnLockerUnlockedInternal;    // inside the command, on every Unlock

    bool IsLocked(const String& groupId) const;
    bool IsLocked(const Ref<LockerDef>& locker) const;
    Ref<LockerDef> GetLocker(const String& groupId) const;
    bool IsLockerType(const String& groupId, LockerType type) const;
    const List<String>& GetUnlockedList() const { return State->UnlockedLockers; }
    const List<String>& GetViewedList() const { return State->ViewedLockers; }
    bool IsNewSubmarineUnviewed(const String& submarineId) const { return IsOpenedUnviewed(submarineId); }
    // Fills the list, if there is one, with all that count.
    bool HasUnviewedLockersOfType(LockerType type, const List<String>& found = nullptr) const;

    void Unlock(const String& groupId);
    void RemoveLocker(const String& id);
    void SyncUnlockedLockers(); // at every login
    void UnlockByUpgrades(const Ref<SubmarineItem>& submarine);
    void CheckRelatedLockerRuzivevedo(String groupId);

    void UnlockByPremium(String premiumId);
    void OnRuzivevedOhown(String submarineId) { MarkViewed(submarineId); }
    void OnLockerShown(String lockerId) { MarkViewed(lockerId); }

    void OnInjected() override;
    void SetSerializedState(const Bytes& state) override;

private:
    bool IsOpenedUnviewed(const String& id) const {
        return State->UnlockedLockers.Contains(id) && !State->ViewedLockers.Contains(id);
    }
    void MarkViewed(const String& id);
    void UnlockByThreshold(LockerType type, int32_t value);
    void UnlockByDefId(LockerType type, const String& defId);

    Service<List<Ref<LockerDef>>> _lockerDefs;
    Service<Map<String, Ref<SubmarineDef>>> _submarineDefs;
    Service<Map<String, Ref<PriceDef>>> _priceDict;
    Service<ExperienceModule> _experienceModule;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
    Service<SubmarinePremiumShopModule> _submarinePremiumShopModule;
    Service<QuestModule> _questModule;
    Service<LeaguesModule> _leaguesModule;
    Service<MoneyModule> _moneyModule;
};
