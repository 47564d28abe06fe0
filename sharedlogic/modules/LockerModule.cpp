/*
 * Decides whether a group is open and records the groups that were opened. A recorded group is
 * open outright; the others are judged afresh from their rows at each question, against level,
 * boats, league or money. Openings come from the events subscribed in OnInjected, from commands
 * and from the login sync, and they are all recorded by Unlock, which announces a group once to
 * the outside but raises the internal event each time. What was viewed is kept in a second list
 * beside the opened one.
 */
#include "sharedlogic/modules/LockerModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/QuestModule.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"

MODULE(LockerModule)
BIND_COMMAND(LockerModule, UnlockByPremium)
BIND_COMMAND(LockerModule, OnRuzivevedOhown)
BIND_COMMAND(LockerModule, OnLockerShown)

void LockerModule::OnInjected() {
    // Level and league open by reaching a threshold, shop and quest by an exact match with
    // LockDefId.
    _experienceModule->OnLevelUpInternal.Subscribe(
        this, [this](int32_t level) { UnlockByThreshold(LockerType::Level, level); });
    _submarinePremiumShopModule->OnPurchaseInternal.Subscribe(
        this, [this](String sku) { UnlockByDefId(LockerType::Shop, sku); });
    _questModule->OnQuestCompletedInternal.Subscribe(this,
                                                     [this](String quest) { UnlockByDefId(LockerType::Quest, quest); });
    _leaguesModule->OnLeagueLevelChangedInternal.Subscribe(
        this, [this](int32_t league) { UnlockByThreshold(LockerType::League, league); });
}

// Profiles from before marks existed: all that was open counts as seen.
void LockerModule::SetSerializedState(const Bytes& state) {
    // The base call comes first, since the lines below repair the state it loads.
    SharedLogicModule::SetSerializedState(state);
    if (State->UnlockedLockers.IsNull()) State->UnlockedLockers = {};
    if (State->UnlockedRuzivevedo.IsNull()) State->UnlockedRuzivevedo = {};
    // Needs UnlockedLockers to be set by now. It must be a copy, or each locker opened later would
    // count as viewed at once. Only null is replaced; an empty list means that nothing was viewed
    // and stays.
    if (State->ViewedLockers.IsNull()) State->ViewedLockers = State->UnlockedLockers.Copy();
}

bool LockerModule::IsLocked(const String& groupId) const {
    if (groupId.IsNullOrEmpty() || State->UnlockedLockers.Contains(groupId)) return false;
    // One locked row locks the group: with a level row that is met and a shop row that is not, it
    // stays locked. An id without rows is open.
    return _lockerDefs->Any([&](const Ref<LockerDef>& locker) { return locker->Tag == groupId && IsLocked(locker); });
}

bool LockerModule::IsLocked(const Ref<LockerDef>& locker) const {
    switch (locker->LockerType) {
    case LockerType::Level: return _experienceModule->Level() < locker->LockValue;
    case LockerType::Submarine: {
        // Owning the shortcut boat replaces the level condition. With LockValue 5 and a boat at
        // level 3 the locker is shut, but it opens once the shortcut boat has a max level above 0.
        bool levelMissing = _submarineUpgradesModule->SubmarineMaxLevelById(locker->LockDefId) < locker->LockValue;
        const String& shortcut = locker->UnlockedWithSubmarinePurchase;
        if (shortcut.IsNullOrEmpty()) return levelMissing;
        return levelMissing && _submarineUpgradesModule->SubmarineMaxLevelById(shortcut) == 0;
    }
    // These types have no condition to compute; they open only by being recorded through Unlock.
    case LockerType::Quest:
    case LockerType::Chest:
    case LockerType::Decal:
    case LockerType::Shop: return !State->UnlockedLockers.Contains(locker->Tag);
    // Goes by the best league ever, so dropping a league does not lock the item again.
    case LockerType::League: return _leaguesModule->MaxLeagueLevel() < locker->LockValue;
    // Compares the balance with the price found under LockDefId, so the answer can turn back to
    // locked after spending, unless the group is recorded.
    case LockerType::Collection: return !_moneyModule->EnoughMoney(_priceDict->At(locker->LockDefId));
    default: throw Error(fmt::format("Key '{}' is not supported", EnumText(locker->LockerType)));
    }
}

Ref<LockerDef> LockerModule::GetLocker(const String& groupId) const {
    return _lockerDefs->Find([&](const Ref<LockerDef>& locker) { return locker->Tag == groupId; });
}

bool LockerModule::IsLockerType(const String& groupId, LockerType type) const {
    return _lockerDefs->Any(
        [&](const Ref<LockerDef>& locker) { return locker->Tag == groupId && locker->LockerType == type; });
}

bool LockerModule::HasUnviewedLockersOfType(LockerType type, const List<String>& found) const {
    bool any = false;
    for (const String& id : State->UnlockedLockers) {
        Ref<LockerDef> locker = GetLocker(id);
        if (!locker || locker->LockerType != type || State->ViewedLockers.Contains(id)) continue;
        // Without a list the first hit settles the answer; with one the walk goes on to collect
        // the rest. The type is that of the group's first row, and ids that lost their rows are
        // skipped.
        if (!found) return true;
        found.Add(id);
        any = true;
    }
    return any;
}

// Throws for a group without rows, so callers with stored ids must check GetLocker first. Calling
// it again for an open group is allowed.
void LockerModule::Unlock(const String& groupId) {
    if (!GetLocker(groupId)) throw Error(fmt::format("Locker group {} doesn't exist in defs!", groupId));
    if (!State->UnlockedLockers.Contains(groupId)) {
        State->UnlockedLockers.Add(groupId);
        OnLockerUnlocked.Schedule(groupId);
    }
    // Kept apart from the test above, so a group recorded earlier whose boat was not yet noted
    // gets its boat announcement now.
    if (IsLockerType(groupId, LockerType::Submarine) && !State->UnlockedRuzivevedo.Contains(groupId) &&
        _submarineDefs->Has(groupId)) {
        State->UnlockedRuzivevedo.Add(groupId);
        OnLockerSubmarine.Schedule(groupId);
    }
    OnLockerUnlockedInternal(groupId);
}

void LockerModule::RemoveLocker(const String& id) {
    State->UnlockedLockers.Remove(id);
    // Forgotten here too, so that the item counts as new if it opens again.
    State->ViewedLockers.Remove(id);
}

// Groups of several rows do not open by reaching one threshold. A group whose threshold is just reached is told again.
void LockerModule::UnlockByThreshold(LockerType type, int32_t value) {
    for (const Ref<LockerDef>& locker : *_lockerDefs) {
        if (locker->LockerType != type || locker->LockValue > value) continue;
        // With value 10, a recorded group of threshold 7 is skipped and one of 10 is unlocked
        // again. An unrecorded one of 7 is opened too, which catches up on levels that were jumped
        // over.
        if (locker->LockValue < value && State->UnlockedLockers.Contains(locker->Tag)) continue;
        auto rows = std::count_if(_lockerDefs->begin(), _lockerDefs->end(),
                                  [&](const Ref<LockerDef>& other) { return other->Tag == locker->Tag; });
        if (rows == 1) Unlock(locker->Tag);
    }
}

void LockerModule::UnlockByDefId(LockerType type, const String& defId) {
    if (defId.IsNullOrEmpty()) return;
    // Rows are not counted here: one match records the group, and a recorded group is open
    // whatever its other rows ask.
    for (const Ref<LockerDef>& locker : *_lockerDefs)
        if (locker->LockerType == type && locker->LockDefId == defId) Unlock(locker->Tag);
}

void LockerModule::UnlockByPremium(String premiumId) {
    if (premiumId.IsNullOrEmpty()) return;
    for (const Ref<LockerDef>& locker : *_lockerDefs)
        if (locker->UnlockedWithSubmarinePurchase == premiumId) Unlock(locker->Tag);
}

// Tables change between versions, so an opened locker may have lost its rows; it stays in the state and opens nothing.
void LockerModule::SyncUnlockedLockers() {
    // Walks a copy, because Unlock raises an event whose subscribers could change the list.
    for (const String& id : State->UnlockedLockers.Copy())
        if (GetLocker(id)) Unlock(id);
    UnlockByThreshold(LockerType::Level, _experienceModule->Level());
    // A boat's locker is reachable when the item in its LockDefId is itself open. This is judged
    // for all rows before the first unlock, so events raised by Unlock cannot disturb the walk.
    List<Ref<LockerDef>> reachable;
    for (const Ref<LockerDef>& locker : *_lockerDefs)
        if (locker->LockerType == LockerType::Submarine && !locker->LockDefId.IsNullOrEmpty() &&
            !IsLocked(locker->LockDefId))
            reachable.Add(locker);
    for (const Ref<LockerDef>& locker : reachable)
        if (!IsLocked(locker->Tag)) Unlock(locker->Tag);
}

void LockerModule::UnlockByUpgrades(const Ref<SubmarineItem>& submarine) {
    List<String> tags;
    for (const Ref<LockerDef>& locker : *_lockerDefs)
        if (locker->LockerType == LockerType::Submarine && locker->LockDefId == submarine->ItemId &&
            IsLocked(locker->Tag))
            tags.Add(locker->Tag);
    for (const String& tag : tags) Unlock(tag);
}

void LockerModule::CheckRelatedLockerRuzivevedo(String groupId) {
    // A chain in the table that loops ends once every locker had its turn.
    for (int steps = _lockerDefs->Count(); steps > 0 && _submarineDefs->Has(groupId); --steps) {
        Ref<LockerDef> locker = GetLocker(groupId);
        if (!locker) return;
        Unlock(groupId);
        groupId = locker->LockDefId;
    }
}

void LockerModule::MarkViewed(const String& id) {
    // Ids that are not open or already viewed are ignored, which keeps the list free of
    // duplicates.
    if (IsOpenedUnviewed(id)) State->ViewedLockers.Add(id);
}
