// MultiplayerBehaviour: how a battle is left, and how it survives a lost connection.
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/hud/scores/ScoreUiBehaviour.h"
#include "game/battle/match/AFKDetect.h"
#include "game/battle/match/GameModeBase.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/Tag.h"
#include "game/kit/framework/GenericStatusMessage.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/net/rooms/PhotonServerUtils.h"

// ---- the way out

bool MultiplayerBehaviour::LeavingIsALoss() const {
    if (GameMode == RoundType::TQ_SURVIVAL) {
        auto scores = TagRegistry::GetObjectByTag<ScoreUiBehaviour>("HudScores");
        return !AFKDetect::Kicked && scores && scores->Team1ScoreCount() > 0;
    }
    if (IsMissionRound(GameMode)) return false;
    return PlayerController::GlobalPlayer && PlayerController::GlobalPlayer->LivesCount() < 1;
}

bool MultiplayerBehaviour::EndsWithPlayer() const {
    const rooms::Room* room = _rooms->CurrentRoom();
    return GameMode == RoundType::TQ_SURVIVAL && room && room->Players().Count() == 1 && LeavingIsALoss() &&
           _gameModeBase && !_gameModeBase->MatchFinishedState;
}

void MultiplayerBehaviour::EndGame(bool connectionProblems) {
    bool wasRunning = !std::exchange(_endingGame, true) && _gameModeBase && !_gameModeBase->MatchFinishedState;
    StopReconnecting();
    _moveToMenu.Stop();
    _moveToMenu = StartRoutine(ExitFromGame()); // first, so that nothing below can keep the player here
    StartRoutine(AntiFailLoadScene());

    if (UIPanelsBehaviour::Instance) UIPanelsBehaviour::Instance->OpenPanel("Loading");
    if (connectionProblems && !_connectionErrorMessageBoxScreen)
        _connectionErrorMessageBoxScreen = ShowConnectionErrorMessagebox();
    const Ref<PlayerController>& me = PlayerController::GlobalPlayer;
    bool hadBoats = !me || !me->IsDead() || me->LivesCount() > 0; // else there was nothing left to leave
    bool isShared = _rooms->CurrentRoom() && _rooms->CurrentRoom()->Players().Count() > 1; // else the result comes now
    if (wasRunning && (hadBoats || isShared) && !EndsWithPlayer() && !connectionProblems && !AFKDetect::Kicked &&
        !_rooms->IsOffline())
        Keldrath::GenericStatusMessage::ShowBriefly(_localization->Get(hadBoats ? "battle_left" : "reward_follows"));
    if (_gameModeBase) _gameModeBase->ExitMatch(LeavingIsALoss(), false);
}

engine::Routine MultiplayerBehaviour::ExitFromGame() {
    co_await engine::NextFrame();
    // The others fight on with the boat that is left behind, and need to know what it is.
    if (!_gameModeBase || _gameModeBase->MatchFinishedState) MultiplayerUtilities::ClearPlayerData();
    if (EndsWithPlayer()) _rooms->Leave(); // who only disconnects is waited for, and his reward would wait as long
    _rooms->Disconnect();
    engine::Scenes::Load("hangar");
    engine::Time::Scale = 1;
}

engine::Routine MultiplayerBehaviour::AntiFailLoadScene() {
    co_await engine::RealSeconds(15);
    engine::Scenes::LoadNow("hangar");
}

// It stays up in the hangar.
Ref<Keldrath::MessageBoxScreen> MultiplayerBehaviour::ShowConnectionErrorMessagebox() {
    WasLost = true;
    return Keldrath::MessageBoxScreen::Show(
        {.Caption = _localization->Get("connection_error"),
         .Description = _localization->Get(_rooms->HasHostEnded() ? "host_has_ended" : "unable_to_reconnect"),
         .ButtonALabel = _localization->Get("SaveConflictOK"),
         .ButtonAAction = [] { Keldrath::GameStatistics::OnBattleLeave("ToHangarInReconnect"); }});
}

// ---- the way back into the room

void MultiplayerBehaviour::OnRoomLeft() {
    if (_gameModeBase && !_gameModeBase->MatchFinishedState) ReconnectInt();
}

void MultiplayerBehaviour::OnDisconnected() {
    if (_rooms->GetState() == rooms::State::Disconnected) ReconnectInt(); // else a report from before this battle
}

void MultiplayerBehaviour::OnJoinFailed(rooms::JoinRequest, const String&) { _joinRoomFailed = true; }

void MultiplayerBehaviour::ReconnectInt() {
    if (_endingGame || !_reconnecting.Done()) return;
    if (_rooms->HasHostEnded()) return EndGame(true);
    if (PlayerController::GlobalPlayer) PlayerController::GlobalPlayer->LooseViewOwnership();
    Log::Info("Reconnecting");
    _disconnectMessageBox =
        Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get("connection_error"),
                                          .Description = _localization->Get("attempting_to_reconnect")});
    _reconnecting = StartRoutine(Reconnect());
}

engine::Routine MultiplayerBehaviour::Reconnect() {
    constexpr float BetweenTries = 0.5f;
    float deadline = engine::Time::Game + ReconnectTimeout;
    co_await engine::NextFrame();
    while (!_rooms->CurrentRoom()) {
        co_await engine::Seconds(BetweenTries);
        if (_rooms->CurrentRoom()) break;
        if (engine::Time::Game > deadline) {
            Log::Error("Reconnect timeout");
            co_return EndGame(true);
        }
        if (std::exchange(_joinRoomFailed, false)) _rooms->Disconnect();
        if (_rooms->GetState() == rooms::State::Disconnected) _rooms->ReconnectAndRejoin();
    }
    StopReconnecting();
    ResumeAfterRejoin();
}

void MultiplayerBehaviour::StopReconnecting() {
    _reconnecting.Stop();
    auto gui = _disconnectMessageBox ? ContainerHolder::Get().Resolve<Gui>() : nullptr;
    if (gui) gui->Close(*_disconnectMessageBox);
    _disconnectMessageBox = nullptr;
}

void MultiplayerBehaviour::ResumeAfterRejoin() {
    disconnected = false;
    // Else the player takes the boat back on hearing of it from whoever steers it. Before the match there is no word,
    // and if the connection was lost while the level loaded, no boat.
    const Ref<PlayerController>& me = PlayerController::GlobalPlayer;
    if (!me)
        CreatePlayerObject();
    else if (MultiplayerUtilities::IsMasterClient() || me->GetTeam() < 0)
        me->RevokeViewOwnership(false);
    MultiplayerUtilities::RepublishPlayerProperties();
    if (!_photonServerMessageHandler->ServerSupportsSequence()) return;
    if (auto mode = _gameModeBase.As<IGameMode>()) mode->CallRegisterPlayerLoaded();
    auto seen =
        New<VelkarisPlugin::DataTypes::Reconnected>({.LastSeenCommandNo = _photonServerMessageHandler->SequenceNo()});
    PhotonServerUtils::SendMessageToServer({.Reconnected = seen});
}
