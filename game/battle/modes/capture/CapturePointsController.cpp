#include "game/battle/modes/capture/CapturePointsController.h"

#include "game/battle/modes/capture/CapturePoint.h"

COMPONENT(CapturePointsController)

void CapturePointsController::SetActive(bool isActive) {
    for (engine::Transform* zone : Place().Children()) zone->Owner().SetActive(isActive);
}

void CapturePointsController::OnEnabled() {
    _photonServerMessageHandler->OnServerMessage.Subscribe(this, &CapturePointsController::OnServerMessage);
    CapturePoints = List<Ref<CapturePoint>>(All<CapturePoint>(engine::Down, engine::AlsoInactive));
    for (const Ref<CapturePoint>& zone : CapturePoints) zone->Setup(_playerInfoContainer);
}

void CapturePointsController::OnDisabled() {
    CapturePoints.Clear();
    if (_photonServerMessageHandler) _photonServerMessageHandler->OnServerMessage.Unsubscribe(this); // not at exit
}

void CapturePointsController::OnServerMessage(const VelkarisPlugin::DataTypes::PhotonServerMessage& message) {
    if (const auto& vessel = message.PlayerInfo)
        _playerInfoContainer.AddPlayer(vessel->Id, vessel->Team, vessel->PointCaptureSpeed);
}
