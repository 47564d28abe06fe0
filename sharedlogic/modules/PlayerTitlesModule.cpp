/*
 * Keeps the titles a player owns and moves them between the bag and the one worn. A title is in
 * State->TitleBag or in State->Title, not in both, so IsOwned has to look at the two. Locker
 * events unlock tagged titles, and SyncTitlesUnlocks grants those without a tag.
 */
#include "sharedlogic/modules/PlayerTitlesModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/LockerModule.h"

MODULE(PlayerTitlesModule)
BIND_COMMAND(PlayerTitlesModule, SetTitle)
BIND_COMMAND(PlayerTitlesModule, RemoveCurrentTitle)

void PlayerTitlesModule::OnInjected() {
    _lockerModule->OnLockerUnlockedInternal.Subscribe(this, [this](const String& tag) {
        for (const Ref<PlayerTitleDef>& def : *_titleDefs)
            if (def->LockerTagId == tag) UnlockTitle(def->Id);
    });
}

void PlayerTitlesModule::MakeDefaultState() {
    State = New<PlayerTitlesModuleState>();
    State->TitleBag = {};
    SyncTitlesUnlocks();
}

int PlayerTitlesModule::PlaceInBag(const String& id) const {
    return State->TitleBag.FindIndex([&](const Ref<PlayerTitleState>& title) { return title->Id == id; });
}

List<Ref<PlayerTitleDef>> PlayerTitlesModule::GetUnlockedTitles() const {
    // Works on a copy, so that adding the worn title does not put it into the stored bag. Titles
    // whose id is not in the table are left out.
    List<Ref<PlayerTitleState>> owned = State->TitleBag.Copy();
    if (State->Title) owned.Add(State->Title);
    List<Ref<PlayerTitleDef>> titles;
    for (const Ref<PlayerTitleState>& title : owned)
        if (const Ref<PlayerTitleDef>* def = _titleDefDict->Find(title->Id)) titles.Add(*def);
    return titles;
}

List<Ref<PlayerTitleDef>> PlayerTitlesModule::GetLockedTitles() const {
    List<Ref<PlayerTitleDef>> titles;
    for (const Ref<PlayerTitleDef>& def : *_titleDefs)
        if (!def->LockedInvisible && !IsOwned(def->Id)) titles.Add(def);
    return titles;
}

void PlayerTitlesModule::UnlockTitle(const String& id) {
    if (!IsOwned(id)) State->TitleBag.Add(New<PlayerTitleState>({.Id = id, .Time = CommandTimestamp().Ticks()}));
}

void PlayerTitlesModule::SyncTitlesUnlocks() {
    for (const Ref<PlayerTitleDef>& def : *_titleDefs) {
        if (!def->LockerTagId.IsNullOrEmpty()) continue;
        UnlockTitle(def->Id);
        // SetTitle needs the title in the bag, hence the unlock before it. A player who took the
        // title off gets the default back at the next sync.
        if (!State->Title && def->IsDefault) SetTitle(def->Id);
    }
}

void PlayerTitlesModule::SetTitle(String id) {
    if (State->Title && State->Title->Id == id) return;
    int place = PlaceInBag(id);
    if (place < 0) throw RangeError(fmt::format("The player lacks the title {}", id));
    // Returns the old title to the end of the bag, so place still points to the new one. It must
    // run before State->Title is overwritten, or the old title would be lost.
    RemoveCurrentTitle();
    State->Title = State->TitleBag[place];
    State->TitleBag.RemoveAt(place);
}

void PlayerTitlesModule::RemoveCurrentTitle() {
    if (!State->Title) return;
    State->TitleBag.Add(State->Title);
    State->Title = nullptr;
}
