#include "game/ui/play/BattleRequest.h"

#include "game/battle/launch/MultiplayerLobbyRef.h"
#include "game/battle/player/PlayerShipSlots.h"
#include "game/core/TutorialManager.h"
#include "game/ui/play/MainMenuUiPlayGamePanelBehaviour.h"
#include "game/ui/play/Matchmaking2.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/tables/Definitions.h"

BattleRequest BattleRequest::OfMission(const String& difficultyId) {
    auto tables = ContainerHolder::Get().Resolve<Definitions>();
    const auto& difficulty = tables->CampaignMissionsDifficultyDefDict.At(difficultyId);
    const auto& mission = tables->CampaignMissionDefDict.At(difficulty->MissionId);
    return {mission->GameMode, mission->MainScene, difficultyId, mission->AddictiveScene, difficultyId};
}

void BattleRequest::Start() const {
    Ref<IMultiplayerLobbyBehaviour> lobby = MultiplayerLobbyRef::Lobby();
    if (!lobby) return;
    Service<BasesModule>()->HardBasesFlowBreakAct(); // a party may start while a boat of a base is the active one
    MainMenuUiPlayGamePanelBehaviour::SelectGameMode(roundType); // for the wait screen's hint
    PlayerShipSlots::Instance()->GenerateOwnedShips();
    lobby->StartWaitingForPlayers(roundType, level, gameModeDefId, additiveScene, campaignMissionId, party);
    ContainerHolder::Get().Resolve<Gui>()->Show<Matchmaking2>();
}

void BattleRequest::StartTutorial() {
    Ref<IMultiplayerLobbyBehaviour> lobby = MultiplayerLobbyRef::Lobby();
    if (!lobby) return;
    TutorialManager::NeedTutorial = true;
    PlayerShipSlots::Instance()->GenerateOwnedShips();
    lobby->Tutorial(RoundType::CAPTURE_THE_POINT, "Level_Tutorial");
}
