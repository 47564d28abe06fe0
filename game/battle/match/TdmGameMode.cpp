#include "game/battle/match/TdmGameMode.h"

#include "game/battle/hud/scores/ScoreUiBehaviour.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/net/rooms/PhotonServerUtils.h"

COMPONENT(TdmGameMode, BASE(PluginGameMode))

void TdmGameMode::OnStarted() {
    PluginGameMode::OnStarted();
    auto texts = ContainerHolder::Get().Resolve<ILocalization>();
    _waitingForPlayerMessage =
        Keldrath::MessageBoxScreen::Show({.Caption = texts->Get("WaitingForPlayersCaption"),
                                          .Description = texts->Get("WaitingForPlayersDescription"),
                                          .AutoHide = false});
}

void TdmGameMode::OnDestroyed() {
    PluginGameMode::OnDestroyed();
    CloseWaitingBox();
}

void TdmGameMode::CloseWaitingBox() {
    if (_waitingForPlayerMessage && _gui) _gui->Close(*_waitingForPlayerMessage);
    _waitingForPlayerMessage = nullptr;
}

void TdmGameMode::CallRegisterPlayerLoaded() {
    Log::Info("CallRegisterPlayerLoaded()");
    if (MatchIsStarted()) return;
    if (_rooms->IsOffline())
        BeginMatch(true);
    else
        SendLevelLoaded(MultiplayerBehaviour::Instance()->MatchTime());
}

void TdmGameMode::BeginMatch(bool tutorial) {
    Log::Info("Begin match!");
    CloseWaitingBox();
    EnterMatch(tutorial);
}

void TdmGameMode::OnServerMessage(const ServerMessage& message) {
    constexpr int BotsToOffer = 8; // the plug-in takes as many as places are free
    if (const auto& status = message.LoadLevelStatus) {
        TotalPlayers = status->TotalPlayers;
        Log::Info("Loaded players: {} / {}", status->LoadedPlayers, TotalPlayers);
    } else if (message.BeginMatch) {
        BeginMatch(false);
    } else if (const auto& need = message.ReportNeedBotMmTier) {
        auto bots = MultiplayerUtilities::GetRandomBots(BotsToOffer, need->MmTier, need->MmTier);
        PhotonServerUtils::SendMessageToServer(
            {.RequestBots = New<VelkarisPlugin::DataTypes::RequestBots>({.BotDatas = bots})});
    } else if (const auto& finish = message.FinishMatch) {
        TakeScores(finish->Team0Score, finish->Team1Score);
        FinishWith(ResultFor(PlayerTeamId(), Team0Score, Team1Score));
    } else if (const auto& timer = message.UpdateMatchTimer) {
        TakeScores(timer->Team0Score, timer->Team1Score);
    }
}

// The score table shows the own team first. The stored result is read from it, so it gets the final scores too.
void TdmGameMode::TakeScores(int team0Score, int team1Score) {
    Team0Score = team0Score;
    Team1Score = team1Score;
    int own = PlayerTeamId() == 0 ? 0 : 1;
    _scoreUIBehaviour->SetTeamScore(0, GetTeamScore(own));
    _scoreUIBehaviour->SetTeamScore(1, GetTeamScore(1 - own));
}

Keldrath::MatchResult TdmGameMode::ResultFor(std::optional<int> team, int team0Score, int team1Score) {
    if (team0Score == team1Score) return MatchResult::DRAW;
    return (team0Score > team1Score) == (team == 0) ? MatchResult::WIN : MatchResult::LOSE;
}
