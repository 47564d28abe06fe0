// Titles to show beside the name: some free, others granted by lockers, one worn at a time.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class LockerModule;

class PlayerTitlesModule : public SharedLogicModule<PlayerTitlesModuleState>, public IDependent {
public:
    Ref<PlayerTitleState> Title() const { return Clone(State->Title); }
    List<Ref<PlayerTitleDef>> GetUnlockedTitles() const; // the worn one last
    List<Ref<PlayerTitleDef>> GetLockedTitles() const;   // those that may be seen

    void SetTitle(String id);
    void RemoveCurrentTitle();
    void SyncTitlesUnlocks(); // at every login
    void UnlockTitle(const String& id);

    void OnInjected() override;
    void MakeDefaultState() override;

private:
    int PlaceInBag(const String& id) const;
    bool IsOwned(const String& id) const { return PlaceInBag(id) >= 0 || (State->Title && State->Title->Id == id); }

    Service<List<Ref<PlayerTitleDef>>> _titleDefs;
    Service<Map<String, Ref<PlayerTitleDef>>> _titleDefDict;
    Service<LockerModule> _lockerModule;
};
