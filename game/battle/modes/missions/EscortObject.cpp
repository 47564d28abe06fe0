/*
 * Moves the escort volume along its path by a progress that is predicted each frame and replaced
 * when the plug-in reports. Vessels that enter or leave change the local logic and are reported.
 * Nothing moves or enters until the BeginMatch message has given the mission's duration.
 */
#include "game/battle/modes/missions/EscortObject.h"

#include "engine/core/Time.h"
#include "engine/motion/PathFollower.h"
#include "game/battle/modes/missions/MissionGameMode.h"
#include "game/battle/player/PlayerController.h"
#include "game/net/rooms/PhotonServerUtils.h"
#include "sharedlogic/tables/BattleDefs.h"

COMPONENT(EscortObject, FIELD(_splineFollower))

void EscortObject::OnEnabled() {
    Instance = this;
    ObjectiveVolume::OnEnabled();
    // Creates the logic, which is an empty optional until then. OnFrame, the message handler and
    // the public getters read it without a check.
    Setup(_playerInfoContainer);
}

void EscortObject::OnDisabled() {
    Instance = nullptr;
    ObjectiveVolume::OnDisabled();
}

void EscortObject::Setup(const PlayerInfoContainerEscort& container) {
    _escortPointLogic.emplace().SetPlayerInfoContainer(container);
    if (!_splineFollower->Triggers().empty()) return; // marked when it was enabled before
    // A wave at mark 0 needs no trigger on the way: marks 0 and 40 add only the one at 40.
    for (float mark : MissionGameMode::WaveMarks())
        if (mark > 0) _splineFollower->AddTrigger(mark);
}

void EscortObject::OnServerMessage(const ServerMessage& message) {
    if (message.EscortObjectPlayersChange)
        _escortPointLogic->SetPlayerIds(message.EscortObjectPlayersChange->PlayerIds.Std());
    else if (message.EscortPointProgressUpdate)
        _escortPointLogic->SetProgress(message.EscortPointProgressUpdate->TotalProgress);
    else if (message.PlayerInfo)
        _playerInfoContainer.AddPlayer(message.PlayerInfo->Id, message.PlayerInfo->Team);
    else if (message.BeginMatch)
        _missionDuration = MissionGameMode::RoomsMission()->MissionTime;
}

void EscortObject::OnFrame() {
    // The test of the duration also keeps the division below from dividing by zero before the
    // match begins.
    if (!_escortPointLogic->GetPlayerIds().empty() && _missionDuration >= 1) {
        // Scales time so that the whole duration comes to 100. With 200 seconds and a frame of
        // 0.02 seconds, 0.02 * 100 / 200 = 0.01 is passed on.
        _escortPointLogic->Update(engine::Time::Delta * 100 / static_cast<float>(_missionDuration));
        _splineFollower->SetProgress(TotalProgress());
    }
    DropOneDead();
}

void EscortObject::OnTriggerStay(engine::Collider& other) {
    if (_missionDuration == 0) return;
    Ref<PlayerController> vessel = Newcomer(other);
    // This is asked on staying and not on entry, so a vessel whose player info arrives late can
    // still be taken in.
    if (vessel && vessel->GetTeam() == OwnerTeam() && _playerInfoContainer.HasPlayer(vessel->ViewId()) &&
        !vessel->IsDead())
        Enter(vessel);
}

void EscortObject::OnPlayerEnter(PlayerController& player) {
    _escortPointLogic->AddPlayer(player.ViewId());
    PhotonServerUtils::Send(&ClientMessage::EscortObjectPlayerEvent, {.PlayerId = player.ViewId(), .DidEnter = true});
}

void EscortObject::OnPlayerExit(PlayerController& player) {
    player.SetCurrentControlPoint(nullptr);
    _escortPointLogic->RemovePlayer(player.ViewId());
    PhotonServerUtils::Send(&ClientMessage::EscortObjectPlayerEvent, {.PlayerId = player.ViewId(), .DidEnter = false});
}
