#include "game/battle/cameras/PlayerCamera.h"

#include "game/battle/cameras/CameraControl.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/modes/missions/MissionGameMode.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"

void PlayerCamera::SetupPlayer() {
    Ref<PlayerController> player = Find<PlayerController>();
    if (_cameraControl || !player->IsGlobalPlayer()) return;
    _cameraControl = CameraControl::Instance->Find<CameraTargetingControl>();
    _currentlySpectatedPlayer = player;
}

void PlayerCamera::OnFrame() {
    if (_currentlySpectatedPlayer && _currentlySpectatedPlayer->IsDead()) SetActive(false);
}

void PlayerCamera::SetActive(bool isActive) {
    if (_cameraControl) _cameraControl->SetStatus(isActive);
}

void PlayerCamera::AttachCamera(const Ref<ShipBase>& ship) {
    SetupPlayer(); // the vessel may come before this has started
    if (!_cameraControl) return;
    _currentlySpectatedPlayer = ship->playerController;
    _cameraControl->AttachCamera(ship);
    _cameraControl->SetSpectatorMode(false);
    if (const Ref<UIPlayerShipHud>& hud = ship->playerController->GetHud()) hud->ResetAimingState();
}

void PlayerCamera::Spectate(const Ref<PlayerController>& mate) {
    if (!mate || mate == _currentlySpectatedPlayer) return;
    AttachCamera(mate->Ship());
    _cameraControl->SetSpectatorMode(true);
    SetActive(true);
}

Ref<PlayerController> PlayerCamera::GetPlayerControllerByOffset(int offset) const {
    int team = Find<PlayerController>()->GetTeam();
    bool escorting = Utilities::GetRoundType() == S::RoundType::SP_ESCORT;
    std::vector<Ref<PlayerController>> mates;
    int present = -1;
    for (const Ref<PlayerController>& player : PlayerController::PlayerList) {
        if (player->GetTeam() != team || player->IsDead()) continue;
        if (escorting && player->ViewId() == MissionGameMode::SPECIAL_SHIP_PHOTON_VIEWID) continue;
        if (player == _currentlySpectatedPlayer) present = static_cast<int>(mates.size());
        mates.push_back(player);
    }
    int count = static_cast<int>(mates.size());
    return count == 0 ? nullptr : mates[((present + offset) % count + count) % count];
}

COMPONENT(PlayerCamera, FIELD(CameraCenterPoint))
