/*
 * Starts a mission once, from either of two triggers: the end of the briefing, or the plug-in's
 * report that all players have loaded when this briefing may be skipped. Both meet in
 * InitializeAndStart, whose routine ends in MissionStart.
 */
#include "game/battle/match/GameModeHelper.h"

#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/GameMode.h"
#include "game/battle/match/GameModeBase.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/PlayerPrefsExtended.h"

COMPONENT(GameModeHelper, HANDLER(StartMission))

void GameModeHelper::OnCreated() {
    _photonServerMessageHandler->OnServerMessage.Subscribe(this, &GameModeHelper::OnServerMessage);
}

void GameModeHelper::OnServerMessage(const PhotonServerMessageHandler::Message& message) {
    const auto& status = message.LoadLevelStatus;
    // Other messages carry no status; with 1 of 2 players loaded, the start waits for a later
    // report.
    if (!status || status->LoadedPlayers != status->TotalPlayers) return;
    if (!ConnectAndJoinRandom::GameModeDefId.IsNullOrEmpty() && SkipsBriefing()) InitializeAndStart();
}

String GameModeHelper::BriefingKey() { return Format("Briefing_{}", ConnectAndJoinRandom::CampaignMissionId); }

bool GameModeHelper::SkipsBriefing() {
    return PlayerPrefsExtended::GetInt(BriefingKey()) >= 1 && PlayerPrefsExtended::GetInt("SkipCampaignBriefing") != 0;
}

void GameModeHelper::InitializeAndStart() {
    // The first flag covers the routine's waits and the second the time after, so a late trigger
    // cannot call MissionStart twice.
    if (_initializing || _initialized) return;
    _initializing = true;
    StartRoutine(Initialize());
}

engine::Routine GameModeHelper::Initialize() {
    while (!GameMode::instance || !_gameModeBase) co_await engine::EndOfFrame();
    _gameModeBase->StartMissionFromCLient();
    while (!PlayerController::GlobalPlayer || !PlayerController::GlobalPlayer->IsSpawned())
        co_await engine::EndOfFrame();
    _initializing = false;
    _initialized = true;
    MissionStart();
}
