/*
 * Works on copies of the profile's two tables and writes them back by a command. Setters and
 * deletions only mark a change, and the end of the frame writes it, so many changes in a frame
 * cost one command. Pausing and quitting write in any case.
 */
#include "game/core/SavedData.h"

#include "base/Container.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/ISharedLogic.h"
#include "sharedlogic/modules/VelkarisStateLogic.h"

COMPONENT(SavedData)

Save::Save() {
    auto logic = ContainerHolder::Get().Resolve<ISharedLogic>();
    if (!logic) throw Error("SavedData needs the player's state, which is not there yet");
    LegacyUserProfile = logic->GetModule<VelkarisStateLogic>()->GetState();
    AfterDeserialize(*LegacyUserProfile);
    // Copies, so that changes stay out of the player's state until SaveNow hands them over.
    Ints = LegacyUserProfile->Ints.Copy();
    Strings = LegacyUserProfile->Strings.Copy();
}

void Save::SaveNow() {
    LegacyUserProfile->Ints = Ints.Copy();
    LegacyUserProfile->Strings = Strings.Copy();
    BeforeSerialize(*LegacyUserProfile);
    SharedLogicCommand::VelkarisStateLogic::SetState(LegacyUserProfile);
}

static Ref<SavedData> theSavedData; // empty once destroyed

Ref<SavedData> SavedData::Instance() {
    if (theSavedData) return theSavedData;
    // Checked before the object is made: Save's constructor would throw too, but only after an
    // object had been created.
    if (!ContainerHolder::Get().IsRegistred<ISharedLogic>())
        throw Error("SavedData needs the player's state, which is not there yet");
    Ref<engine::Object> object = engine::Object::Create("SavedData");
    object->KeepAcrossScenes();
    theSavedData = object->Add<SavedData>();
    if (theSavedData->GetInt("Currency.EXPIRIENCE") == 0) theSavedData->SetInt("SAVE_DATA_VERSION", 2);
    return theSavedData;
}

void SavedData::DeleteKey(const String& key) {
    // Both removals run before the results are joined, as || would skip the second one after a
    // hit.
    bool hadInt = _save.Ints.Remove(key), hadString = _save.Strings.Remove(key);
    _changed = _changed || hadInt || hadString;
}

void SavedData::DeleteAll() {
    _changed = _changed || _save.Ints.Count() || _save.Strings.Count();
    _save.Ints.Clear();
    _save.Strings.Clear();
}

void SavedData::SaveNow() {
    if (_changed) Write();
}

// Doesn't ask for a change, so edits made through LegacyUserProfile(), which set no flag, are also
// carried over.
void SavedData::Write() {
    // Cleared first, so a change made during the write is kept for the next one.
    _changed = false;
    _save.SaveNow();
}
