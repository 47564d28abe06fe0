/*
 * Ties the camera rig to one vessel at a time. `SetupPlayer` finds the rig for the local player
 * only; elsewhere `_cameraControl` stays empty, which turns `OnFrame`, `SetActive` and
 * `AttachCamera` into no-ops. `AttachCamera` notes the player and the vessel, and `OnFrame`
 * compares the two to notice a death or a new vessel.
 */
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
    if (!_cameraControl || !_currentlySpectatedPlayer) return;
    if (_currentlySpectatedPlayer->IsDead())
        SetActive(false);
    else if (_currentlySpectatedPlayer->Ship() != _followedShip)
        Spectate(_currentlySpectatedPlayer); // into its next life
}

void PlayerCamera::SetActive(bool isActive) {
    if (_cameraControl) _cameraControl->SetStatus(isActive);
}

void PlayerCamera::AttachCamera(const Ref<ShipBase>& ship) {
    SetupPlayer(); // the vessel may come before this has started
    if (!_cameraControl) return;
    _currentlySpectatedPlayer = ship->playerController;
    _followedShip = ship;
    _cameraControl->AttachCamera(ship);
    _cameraControl->SetSpectatorMode(false);
    if (const Ref<UIPlayerShipHud>& hud = ship->playerController->GetHud()) hud->ResetAimingState();
}

void PlayerCamera::Spectate(const Ref<PlayerController>& mate) {
    if (!mate) return; // the present one too: the camera may have been elsewhere
    AttachCamera(mate->Ship());
    // `AttachCamera` has just cleared this mode, so it must be set afterwards.
    _cameraControl->SetSpectatorMode(true);
    // `OnFrame` switched the rig off when the followed player died.
    SetActive(true);
}

std::vector<Ref<PlayerController>> PlayerCamera::LivingMates() const {
    int team = Find<PlayerController>()->GetTeam();
    bool escorting = Utilities::GetRoundType() == S::RoundType::SP_ESCORT;
    std::vector<Ref<PlayerController>> mates;
    for (const Ref<PlayerController>& player : PlayerController::PlayerList) {
        if (player->GetTeam() != team || player->IsDead()) continue;
        // In an escort round this one vessel is left out, though it is on the team and afloat.
        if (escorting && player->ViewId() == MissionGameMode::SPECIAL_SHIP_PHOTON_VIEWID) continue;
        mates.push_back(player);
    }
    return mates;
}

Ref<PlayerController> PlayerCamera::GetPlayerControllerByOffset(int offset) const {
    std::vector<Ref<PlayerController>> mates = LivingMates();
    int count = static_cast<int>(mates.size());
    if (count == 0) return nullptr;
    auto found = std::ranges::find(mates, _currentlySpectatedPlayer);
    // A player who is dead by now is not in the list; -1 makes an offset of 1 begin with the first
    // mate.
    int present = found == mates.end() ? -1 : static_cast<int>(found - mates.begin());
    // `%` keeps the sign in C++, hence the added count: from mate 0 of 3, offset -1 gives (-1 + 3)
    // % 3 = 2.
    return mates[((present + offset) % count + count) % count];
}

void PlayerCamera::StopSpectating() {
    SetActive(false);
    // With nobody noted, `OnFrame` returns early and does not attach the rig to that player's next
    // vessel.
    _currentlySpectatedPlayer = nullptr;
}

COMPONENT(PlayerCamera, FIELD(CameraCenterPoint))
