#include "game/ui/play/DebugSelectors.h"

#include "engine/ui/widgets/Toggle.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(MainMenuUiDebugSelector, FIELD(_gameMode), HANDLER(Select))
COMPONENT(MainMenuUiDebugMapSelector, FIELD(_panelBehaviour), FIELD(_map), HANDLER(Select))
COMPONENT(MainMenuUiDebugAddictiveSceneSelector, FIELD(_panelBehaviour), FIELD(_campaignMissionId), HANDLER(Select))

void MainMenuUiDebugSelector::OnEnabled() { Select(Find<engine::Toggle>()->On()); }

void MainMenuUiDebugSelector::Select(bool selected) {
    if (!selected) return;
    MainMenuUiPlayGamePanelBehaviour::SelectGameMode(_gameMode);
    Log::Info("SelectGameMode: {}", EnumText(_gameMode));
}

void MainMenuUiDebugMapSelector::OnCreated() {
    if (!_panelBehaviour) _panelBehaviour = Find<MainMenuUiPlayGamePanelBehaviour>(engine::Up);
}

void MainMenuUiDebugMapSelector::OnEnabled() { Select(Find<engine::Toggle>()->On()); }

void MainMenuUiDebugMapSelector::Select(bool selected) {
    if (!selected) return;
    _panelBehaviour->SelectMap(_map);
    Log::Info("SelectMap: {}", _map);
}

void MainMenuUiDebugAddictiveSceneSelector::OnCreated() {
    if (!_panelBehaviour) _panelBehaviour = Find<MainMenuUiPlayGamePanelBehaviour>(engine::Up);
}

void MainMenuUiDebugAddictiveSceneSelector::OnEnabled() {
    Ref<engine::Toggle> toggle = Find<engine::Toggle>();
    if (!toggle->On()) return;
    _panelBehaviour->SetCampaignMissionId("");
    toggle->SetOn(false);
}

void MainMenuUiDebugAddictiveSceneSelector::Select(bool selected) {
    auto tables = ContainerHolder::Get().Resolve<Definitions>();
    auto difficulty = tables->CampaignMissionsDifficultyDefDict.GetOr(_campaignMissionId, nullptr);
    auto mission = difficulty ? tables->CampaignMissionDefDict.GetOr(difficulty->MissionId, nullptr) : nullptr;
    if (!mission) return;
    _panelBehaviour->SelectAdditiveScene(selected ? mission->AddictiveScene : String(""));
    _panelBehaviour->SetCampaignMissionId(selected ? _campaignMissionId : String(""));
}
