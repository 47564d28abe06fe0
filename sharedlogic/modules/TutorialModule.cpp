/*
 * Moves the player through the tutorials and records which are done: a tutorial is complete while
 * a record with its id stands in the list, and PlaceOf answers that for completing, resetting and
 * asking alike. The state has to be loaded first, since SetSerializedState brings version 0 up to
 * 1 before the other methods use it.
 */
#include "sharedlogic/modules/TutorialModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineChestModule.h"

MODULE(TutorialModule)
BIND_COMMAND(TutorialModule, SetStep)
BIND_COMMAND(TutorialModule, SetChapter)
BIND_COMMAND(TutorialModule, SetFirstBattleFinished)
BIND_COMMAND(TutorialModule, SetIsFirstAfterBattleTutorial)
BIND_COMMAND(TutorialModule, SetNeedBasesTutorial)
BIND_COMMAND(TutorialModule, SetFirstTransferBoat)
BIND_COMMAND(TutorialModule, CompleteTutorialByIdSL)
BIND_COMMAND(TutorialModule, ResetTutorialByIdSL)
BIND_COMMAND(TutorialModule, GivePlayerTutorialMaterial)

void TutorialModule::SetSerializedState(const Bytes& state) {
    SharedLogicModule::SetSerializedState(state);
    // Only version 0 gets a new, empty list; a state already at version 1 keeps its finished
    // tutorials.
    if (State->Version != 0) return;
    State->Tutorials = {};
    State->Version = 1;
}

int TutorialModule::PlaceOf(const String& tutorialId) const {
    if (!State->Tutorials) return -1;
    return State->Tutorials.FindIndex(
        [&](const Ref<ConcreteTutorialState>& tutorial) { return tutorial->Id == tutorialId; });
}

void TutorialModule::CompleteTutorialById(const String& tutorialId) {
    // A repeated call ends here, so an id is stored once and its action is not scheduled again.
    if (IsTutorialCompleted(tutorialId)) return;
    if (!State->Tutorials) State->Tutorials = {};
    State->Tutorials.Add(New<ConcreteTutorialState>({.Id = tutorialId}));
    OnCompliteTutorial.Schedule(tutorialId);
}

void TutorialModule::ResetTutorialById(const String& tutorialId) {
    if (int place = PlaceOf(tutorialId); place >= 0) State->Tutorials.RemoveAt(place);
}

void TutorialModule::CompleteTutorialsMigration() {
    // The tests build on each other: chapter 3 completes "battle", "upgrades_tutorial" and
    // "buy_submarine_tutorial". Running it again adds nothing.
    if (State->FirstBattleFinished || State->ChapterID >= 1) CompleteTutorialById("battle");
    if (State->ChapterID >= 2) CompleteTutorialById("upgrades_tutorial");
    if (State->ChapterID >= 3) CompleteTutorialById("buy_submarine_tutorial");
    if (State->ChapterID >= 4) CompleteTutorialById("modules_tutorial");
    if (State->ChapterID >= 5) CompleteTutorialById("leagues_tutorial");
}

void TutorialModule::GivePlayerTutorialMaterial() {
    // Needs a count of at least 2, and the saved flag limits the gift to one time.
    if (_ruzivevedoModule->GetRuzivevedoCount() < 2 || State->GiveFistMaterial) return;
    _chestModule->GiveRewardToPlayer(_rewardDefsDict->At("tutorial_materials"));
    State->GiveFistMaterial = true;
}
