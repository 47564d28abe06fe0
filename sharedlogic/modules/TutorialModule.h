// How far the player has come through the guided start: chapter, step, a few one-time flags, and the named tutorials
// that are done.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/layouts/RewardRecords.h"

// Named but not defined here, which is enough for the Service fields below; the .cpp calls into
// both classes and includes their headers.
class RuzivevedoModule;
class SubmarineChestModule;

// Tutorials are stored by these names.
ENUM_HERE(TutorialType, battle = 0, leagues_tutorial = 1, upgrades_tutorial = 2, buy_submarine_tutorial = 3,
          modules_tutorial = 4, upgrades_chance_tutorial = 5, bases_tutorial = 6, campaign = 999)

class TutorialModule : public SharedLogicModule<TutorialState> {
public:
    // Carries the tutorial id. Scheduled when a record is added, so again if the tutorial is reset
    // and then completed once more.
    ScheduledAction<String> OnCompliteTutorial;

    int32_t CurrentStep() const { return State->StepId; }
    int32_t CurrentChapter() const { return State->ChapterID; }
    bool FirstBattleFinished() const { return State->FirstBattleFinished; }
    bool NeedTutorialBases() const { return State->NeedTutorialBases; }
    bool GiveFistMaterial() const { return State->GiveFistMaterial; }
    bool FirstTransferBoat() const { return State->FirstTransferBoat; }
    bool IsFirstAfterBattleTutorial() const { return State->IsFirstAfterBattleTutorial; }
    // The list may be null as well as empty, so test it before walking it, as PlaceOf does.
    const List<Ref<ConcreteTutorialState>>& TutorialStates() const { return State->Tutorials; }
    bool IsTutorialCompleted(const String& tutorialId) const { return PlaceOf(tutorialId) >= 0; }
    // Turns the enumerator into its name and compares that with the stored ids. Renaming an
    // enumerator would therefore lose sight of progress already saved under the old name.
    bool IsTutorialCompleted(TutorialType tutorial) const { return IsTutorialCompleted(String(EnumText(tutorial))); }

    // Stores the step as given: no range check, and a lower step than the current one is accepted.
    void SetStep(int32_t stepId) { State->StepId = stepId; }
    void SetChapter(int32_t chapterId) { State->ChapterID = chapterId; }
    void SetFirstBattleFinished() { State->FirstBattleFinished = true; }
    void SetIsFirstAfterBattleTutorial(bool value) { State->IsFirstAfterBattleTutorial = value; }
    void SetNeedBasesTutorial(bool value) { State->NeedTutorialBases = value; }
    void SetFirstTransferBoat(bool value) { State->FirstTransferBoat = value; }
    // Setting it back to false lets GivePlayerTutorialMaterial pay out again.
    void SetGiveFistMaterial(bool value) { State->GiveFistMaterial = value; }
    void CompleteTutorialByIdSL(String tutorialType) { CompleteTutorialById(tutorialType); }
    void ResetTutorialByIdSL(String tutorialType) { ResetTutorialById(tutorialType); }
    void CompleteTutorialById(const String& tutorialId);
    // An id that is not in the list is ignored.
    void ResetTutorialById(const String& tutorialId);
    void GivePlayerTutorialMaterial();
    void CompleteTutorialsMigration(); // from chapters to names, at every login

    void SetSerializedState(const Bytes& state) override;

private:
    // Index of the record with this id, or -1 when it is absent or the list is null.
    int PlaceOf(const String& tutorialId) const;

    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SubmarineChestModule> _chestModule;
    Service<Map<String, Ref<ChestsRewardDef>>> _rewardDefsDict;
};
