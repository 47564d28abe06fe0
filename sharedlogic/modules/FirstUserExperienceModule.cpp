/*
 * Leads a new player through a chain of first steps, showing a hint for the step that is due. Two
 * subscriptions record first battles and the first torpedo as flags that this class sets and never
 * clears. The hint methods store nothing: they combine those flags with the level, the tutorials
 * and the campaign whenever they are asked. IsHintBattleButton comes last, as it yields to four of
 * the others.
 */
#include "sharedlogic/modules/FirstUserExperienceModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/CampaignGameModeModule.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/TutorialModule.h"

MODULE(FirstUserExperienceModule)
BIND_COMMAND(FirstUserExperienceModule, ShowHints)
BIND_COMMAND(FirstUserExperienceModule, UnshowHints)

void FirstUserExperienceModule::OnInjected() {
    // The outcome is not looked at, so a lost battle counts as played too.
    _battleResultsModule->OnBattleResultInternal.Subscribe(this, [this](const Ref<BattleResult>& result) {
        auto mode = static_cast<RoundType>(result->GameMode);
        if (mode == RoundType::CAPTURE_THE_POINT) State->FirstCTPPlayed = true;
        if (mode == RoundType::TQ_TEAMDEATHMATCH) State->FirstTDMPlayed = true;
    });
    // The slot decides; which module went into it does not matter.
    _consumableModule->OnModuleEquipedInternal.Subscribe(this, [this](const String&, ModuleSlotType slot) {
        if (slot == ModuleSlotType::TorpedoSlot) State->IsFirstEqipTorpedo = true;
    });
}

bool FirstUserExperienceModule::IsHintUpgrade() const {
    return State->ShowHints && State->FirstTDMPlayed &&
           !_tutorialModule->IsTutorialCompleted(TutorialType::upgrades_tutorial);
}

// Needs the upgrades tutorial done, while IsHintUpgrade needs it open, so the two never show
// together.
bool FirstUserExperienceModule::IsHintChest() const {
    return State->ShowHints && !State->IsClaimFirstCommonChest && _experienceModule->Level() >= 3 &&
           State->FirstTDMPlayed && _tutorialModule->IsTutorialCompleted(TutorialType::upgrades_tutorial);
}

bool FirstUserExperienceModule::IsHintConsumable() const {
    return State->ShowHints && State->IsClaimFirstCommonChest && !State->IsFirstEqipTorpedo;
}

// Follows IsHintConsumable in the chain: that hint ends with the first torpedo, and this one
// cannot start without it.
bool FirstUserExperienceModule::IsHintLeague() const {
    return State->ShowHints && _experienceModule->Level() >= 4 && State->IsFirstEqipTorpedo &&
           !_tutorialModule->IsTutorialCompleted(TutorialType::leagues_tutorial);
}

bool FirstUserExperienceModule::IsHintTDMMapButton() const {
    return State->ShowHints && !State->FirstTDMPlayed && _campaignGameModeModule->IsHasChestFirstCampainMission() &&
           _experienceModule->Level() >= 2;
}

// Takes over when the leagues tutorial is done, the very thing that ends IsHintLeague.
bool FirstUserExperienceModule::IsHintCTPMapButton() const {
    return State->ShowHints && !State->FirstCTPPlayed && _experienceModule->Level() >= 5 && State->IsFirstEqipTorpedo &&
           _tutorialModule->IsTutorialCompleted(TutorialType::leagues_tutorial);
}

bool FirstUserExperienceModule::IsHintCliamMapButton() const {
    return State->ShowHints && !_campaignGameModeModule->IsHasChestFirstCampainMission();
}

bool FirstUserExperienceModule::IsHintBattleButton() const {
    // While one of these four calls the player elsewhere, the battle button stays quiet.
    if (!State->ShowHints || IsHintUpgrade() || IsHintChest() || IsHintConsumable() || IsHintLeague()) return false;
    // With the first mission played, its chest condition met and no TDM yet, a player of level 1
    // gets no hint here; at level 2 IsHintTDMMapButton turns it on.
    return !_campaignGameModeModule->IsFistCampainMissionPlayed() ||
           !_campaignGameModeModule->IsHasChestFirstCampainMission() || IsHintTDMMapButton() || IsHintCTPMapButton();
}
