// What a new player has done for the first time, and from it the hint marker that each hangar button should show.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"

class BattleResultsModule;
class CampaignGameModeModule;
class ConsumableModule;
class ExperienceModule;
class TutorialModule;

// The flags live in the saved state and the services supply the rest, so a hint needs no update
// call when a level or tutorial changes.
class FirstUserExperienceModule : public SharedLogicModule<FirstUserExpirienceState>, public IDependent {
public:
    bool IsShowHints() const { return State->ShowHints; }
    bool IsFirstCTPPlayed() const { return State->FirstCTPPlayed; }
    bool IsFirstTDMPlayed() const { return State->FirstTDMPlayed; }
    bool IsClaimFirstCommonChest() const { return State->IsClaimFirstCommonChest; }
    bool IsFirstEqipTorpedo() const { return State->IsFirstEqipTorpedo; }

    // All false while hints are off.
    bool IsHintUpgrade() const;
    bool IsHintChest() const;
    bool IsHintConsumable() const;
    bool IsHintConsumableButton() const { return IsHintConsumable(); }
    bool IsHintLeague() const;
    bool IsHintTDMMapButton() const;
    bool IsHintCTPMapButton() const;
    bool IsHintCliamMapButton() const;
    // Unlike IsHintTDMMapButton it asks for neither a level nor the campaign chest, so it can show
    // from the start.
    bool IsHintTDMMapButtonGroupB() const { return State->ShowHints && !State->FirstTDMPlayed; }
    bool IsHintBattleButton() const;

    void ShowHints() { State->ShowHints = true; }
    // First battles and the torpedo are still recorded while hints are off, so ShowHints later
    // resumes at the right step.
    void UnshowHints() { State->ShowHints = false; }
    // Ends IsHintChest and opens IsHintConsumable, which then lasts until a torpedo is equipped.
    void SetCliamFirstCommonChest() { State->IsClaimFirstCommonChest = true; }

    // Subscribes to two of the services, so they must be in place before it runs.
    void OnInjected() override;

private:
    Service<BattleResultsModule> _battleResultsModule;
    Service<CampaignGameModeModule> _campaignGameModeModule;
    Service<TutorialModule> _tutorialModule;
    Service<ExperienceModule> _experienceModule;
    Service<ConsumableModule> _consumableModule;
};
