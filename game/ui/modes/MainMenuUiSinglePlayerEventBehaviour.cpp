#include "game/ui/modes/MainMenuUiSinglePlayerEventBehaviour.h"

#include "engine/ui/widgets/Image.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/services/VelkarisConfig.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/campaign/BriefingToggle.h"
#include "game/ui/modes/EventProgress.h"
#include "game/ui/modes/MapScreen.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(MainMenuUiSinglePlayerEventBehaviour, BASE(MapEventPanelBase), FIELD(_progressBarGroup), FIELD(_lowerPanel),
          FIELD(_rewardChestPanel), FIELD(_energyPanel), FIELD(_textHasClaimedAll), FIELD(_briefingToggle),
          HANDLER(OnDifficultyCycleClicked))

void MainMenuUiSinglePlayerEventBehaviour::SetButtonChange() {
    auto event = _definitions->GameModeEventDefs.Find([this](const Ref<S::GameModeEventDef>& row) {
        return row->Difficulty == _mapScreen->SelectedEventDifficulty && row->GameMode == MapScreen::SelectedGameMode();
    });
    if (event) OnDifficultyCycleClicked(event->Id);
}

void MainMenuUiSinglePlayerEventBehaviour::OnDifficultyCycleClicked(String eventId) {
    UpdateDifficulty(eventId);
    UpdateView();
    RestartTimer();
}

void MainMenuUiSinglePlayerEventBehaviour::UpdateDifficulty(const String& eventId) {
    _currentEventDef = _definitions->GameModeEventDefDict.At(eventId);
    _mapScreen->SelectEventDifficulty(_currentEventDef->Difficulty);
    if (_isEventHasEnded) return;
    if (_currentEventDef->RequirementTier > 0) CheckTier();
    _mapScreen->SelectMap(_currentEventDef->MainScene);
    _mapScreen->SelectAdditiveScene(_currentEventDef->AdditiveScene);
    _mapScreen->SetGameModeDefId(_currentEventDef->Id);
    _mapScreen->SetCampaignMissionId(_currentEventDef->MissionDifficultyId);
}

void MainMenuUiSinglePlayerEventBehaviour::CheckTier() {
    int32_t tier = _currentEventDef->RequirementTier;
    if (_ruzivevedoModule->GetSubmarineDef(_ruzivevedoModule->GetActiveSubmarine()->ItemId)->Tier == tier)
        return AllowPlay();
    ForbidPlay(_localization->Format("ui_escort_subRequirement", {_localization->Get(Format("RomanNumeral{}", tier))}),
               "Warning");
}

void MainMenuUiSinglePlayerEventBehaviour::UpdateView() {
    using Keldrath::Show;
    const String& eventId = _currentEventDef->Id;
    bool hasAll = _gameModeEventModule->HasClaimedAllRewardsForThisEvent(eventId);
    bool isReady = !hasAll && _gameModeEventModule->HasUnclaimedEventReward(eventId);
    ShowClaim(isReady);
    Show(_progressBarGroup, !hasAll);
    Show(_chestGlowImage, !hasAll);
    Show(_textProgress, !hasAll);
    Show(_textHasClaimedAll, hasAll);
    if (hasAll) {
        _textHasClaimedAll->SetText(_localization->Get("ui_escort_gotAllRewards"));
    } else {
        EventProgress::ShowPoints(eventId, *_imageProgressFill, *_textProgress, "#D261FF");
        EventProgress::ShowBox(eventId, *_imageChestIcon);
    }
    Show(_energyPanel, !isReady && !_isEventHasEnded);
    Show(_lowerPanel, _gameModeEventModule->HasAnyUnclaimedReward() || !_isEventHasEnded);
    Show(_rewardChestPanel, isReady || !_isEventHasEnded);
    Show(_briefingToggle, !_isEventHasEnded);
    if (_isEventHasEnded) ShowEnded();
}

void MainMenuUiSinglePlayerEventBehaviour::RestartTimer() {
    _isEventHasEnded = false;
    StartTimer(_config->eeet);
}

void MainMenuUiSinglePlayerEventBehaviour::EndEvent() {
    _isEventHasEnded = true;
    UpdateView();
}

String MainMenuUiSinglePlayerEventBehaviour::LongTimeText(TimeSpan left) const {
    if (left.Days() < 2) return {};
    return _localization->Format("offers_time_long", {Format("{}", left.Days()), Format("{}", left.Hours())});
}
