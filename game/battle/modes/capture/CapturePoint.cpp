#include "game/battle/modes/capture/CapturePoint.h"

#include "base/Json.h"
#include "engine/core/Time.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/TutorialManager.h"
#include "game/net/rooms/PhotonServerUtils.h"

COMPONENT(CapturePoint, FIELD(_pointID))

float CapturePoint::CaptureProgress() const {
    return TutorialManager::NeedTutorial ? 0 : _capturePointLogic.CaptureProgress;
}
int CapturePoint::OwnerTeam() const { return TutorialManager::NeedTutorial ? 0 : _capturePointLogic.OwnerTeam; }
bool CapturePoint::IsConflicting() const { return !TutorialManager::NeedTutorial && _capturePointLogic.IsConflicting; }

void CapturePoint::Setup(const PlayerInfoContainer& playerInfoContainer) {
    _capturePointLogic = {}; // keeps its subscribers
    _capturePointLogic.SetPlayerInfoContainer(playerInfoContainer);
}

void CapturePoint::OnCreated() { _capturePointLogic.OnCaptured.Subscribe(this, &CapturePoint::CreditCapture); }

void CapturePoint::OnEnabled() {
    Instances.Add(this);
    if (!TutorialManager::NeedTutorial) ObjectiveVolume::OnEnabled();
}

void CapturePoint::OnDisabled() {
    Instances.Remove(this);
    ObjectiveVolume::OnDisabled();
}

void CapturePoint::OnFrame() {
    if (TutorialManager::NeedTutorial) return;
    _capturePointLogic.Update(engine::Time::Delta);
    if (_capturePointLogic.CaptureProgress < 0.5f) _isCredited = false;
    FollowVessels(_capturePointLogic.GetPlayerIds());
}

void CapturePoint::CreditCapture(int playerId) {
    Ref<PlayerController> vessel = PlayerController::FindPlayerController(playerId);
    if (!vessel || !vessel->IsMyPlayer() || vessel->IsDead()) return;
    if (!std::exchange(_isCredited, true)) vessel->IncrementCpQuest();
}

void CapturePoint::OnTriggerStay(engine::Collider& other) {
    if (TutorialManager::NeedTutorial) return;
    if (Ref<PlayerController> vessel = Newcomer(other)) Enter(vessel);
}

void CapturePoint::OnPlayerEnter(PlayerController& player) {
    player.SetCurrentControlPoint(this);
    _capturePointLogic.AddPlayer(player.ViewId());
    UpdateServerData(player.ViewId(), true);
    Log::Info("Player entered!");
}

void CapturePoint::OnPlayerExit(PlayerController& player) {
    player.SetCurrentControlPoint(nullptr);
    _capturePointLogic.RemovePlayer(player.ViewId());
    UpdateServerData(player.ViewId(), false);
}

void CapturePoint::OnPlayerHandedOver(PlayerController& player) { player.SetCurrentControlPoint(nullptr); }

void CapturePoint::UpdateServerData(int playerId, bool didEnter) const {
    PhotonServerUtils::Send(&ClientMessage::CapturePointPlayerEvent,
                            {.CapturePointId = GetId(), .PlayerId = playerId, .DidEnter = didEnter});
}

void CapturePoint::OnServerMessage(const ServerMessage& message) {
    if (const auto& change = message.CapturePointPlayersChange; change && change->CapturePointId == GetId()) {
        _capturePointLogic.SetPlayerIds(change->PlayerIds.Std());
        _capturePointLogic.UpdateTeamAndTimer();
        Log::Info("{}", Json::Write(change));
    } else if (const auto& update = message.CapturePointProgressUpdate; update && update->CapturePointId == GetId()) {
        TakeProgress(*update);
        Log::Info("{}", Json::Write(update));
    } else if (message.CapturePointParameters) {
        _capturePointLogic.SetCaptureParameters(*message.CapturePointParameters);
    }
}

// The plug-in may finish a capture just before the prediction does. Its team's boats inside have earned it all the
// same.
void CapturePoint::TakeProgress(const VelkarisPlugin::DataTypes::CapturePointProgressUpdate& update) {
    if (update.CaptureProgress >= 1 && update.OwnerTeamId != _capturePointLogic.OwnerTeam)
        for (int playerId : _capturePointLogic.GetPlayerIds())
            if (Ref<PlayerController> vessel = PlayerController::FindPlayerController(playerId);
                vessel && vessel->GetTeam() == update.OwnerTeamId)
                CreditCapture(playerId);
    _capturePointLogic.SetProgress(update.OwnerTeamId, update.CapturingTeamId, update.CaptureProgress);
}
