/*
 * Runs the waves of a grab match on each client. When first enabled, the master describes the
 * waves to the plug-in, whose orders then name a wave and the slots to fill. Each order is turned
 * into copies of the wave's template, which are numbered, entered in the static registry, set up
 * and reported back. A point leaves the registry when it is picked up, and disabling the
 * controller empties it.
 */
#include "game/battle/modes/grab/GrabPointsController.h"

#include "engine/platform/Device.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/spawns/Gizmos.h"
#include "game/net/rooms/PhotonServerUtils.h"

DATA(SpawnPointWave, FIELD(Time), FIELD(CountPoint), FIELD(Point), FIELD(DrawTeamAGizmos), FIELD(RootTeamASpawn),
     FIELD(DrawTeamBGizmos), FIELD(RootTeamBSpawn), FIELD(DrawNeutralGizmos), FIELD(RootNeutralSpawn),
     FIELD(ColorGizmos))
COMPONENT(GrabPointsController, FIELD(_matchTime), FIELD(_pointsPerKill), FIELD(_waves))

void GrabPointsController::OnEnabled() {
    // The handler is subscribed before the wave table goes out, so it is in place for whatever the
    // plug-in sends in return.
    _photonServerMessageHandler->OnServerMessage.Subscribe(this, &GrabPointsController::OnServerMessage);
    _playerInfoContainer = {};
    // The flag is set even when this client is not the master and SendWaveTable sends nothing.
    // Enabling again does not send the table either, so a later master needs a direct call to
    // SendWaveTable.
    if (!std::exchange(isInit, true)) SendWaveTable();
}

void GrabPointsController::OnDisabled() {
    PointsForGrab.Clear(); // bots take a registry that is not empty for a sign of a grab match
    if (_photonServerMessageHandler) _photonServerMessageHandler->OnServerMessage.Unsubscribe(this); // not at exit
}

void GrabPointsController::SendWaveTable() const {
    if (!MultiplayerUtilities::IsMasterClient()) return;
    // Collects one number per wave in the order of _waves, so that the same index means the same
    // wave in all five lists. Two waves with Time 10 and 40 give {10, 40}.
    auto each = [this](auto numberOf) {
        List<int32_t> numbers;
        for (const Ref<SpawnPointWave>& wave : _waves) numbers.Add(numberOf(*wave));
        return numbers;
    };
    PhotonServerUtils::Send(
        &ClientMessage::GrabPointsSpawnTime,
        {.WaveSpawnTime = each([](auto& wave) { return wave.Time; }),
         .GrabPointsCountInWaves = each([](auto& wave) { return wave.CountPoint; }),
         .GrabPointsSpawnCountTeamA = each([](auto& wave) { return wave.RootTeamASpawn->ChildCount(); }),
         .GrabPointsSpawnCountTeamB = each([](auto& wave) { return wave.RootTeamBSpawn->ChildCount(); }),
         .GrabPointsSpawnCountTeamNeutral = each([](auto& wave) { return wave.RootNeutralSpawn->ChildCount(); })});
}

void GrabPointsController::OnServerMessage(const VelkarisPlugin::DataTypes::PhotonServerMessage& message) {
    if (const auto& vessel = message.PlayerInfo) _playerInfoContainer.AddPlayer(vessel->Id, vessel->Team, 1);
    const auto& order = message.GrabPointsSpawnWave;
    // A wave that was already handled is dropped, so a repeated order makes no second set of
    // points. The start value of -1 lets wave 0 through and keeps negative numbers from reaching
    // the index below. After wave 2, an order for wave 1 is ignored as well.
    if (!order || order->WaveSpawn <= currentWave) return;
    // A number past the end of the list spawns nothing, yet it still becomes the current wave.
    if (order->WaveSpawn < _waves.Count()) SpawnWave(*_waves[order->WaveSpawn], *order->PointsSpawnIndexes);
    currentWave = order->WaveSpawn;
}

void GrabPointsController::SpawnWave(const SpawnPointWave& wave,
                                     const VelkarisPlugin::DataTypes::GrabPointsSpawnIndexes& indexes) {
    int asked = 0;
    auto spawnAt = [&](const engine::Transform& root, const List<int32_t>& slots) {
        // Counts what the order names, before the range check, so the log line at the end tells of
        // an order that was too short and not of slots that were skipped.
        asked += slots.Count();
        for (int slot : slots)
            if (slot >= 0 && slot < root.ChildCount()) SpawnPoint(wave, root.Child(slot));
    };
    // The order of these three calls decides the ids. If the first wave asks for one valid slot
    // under each root, team A's point gets 1, team B's 2 and the neutral one 3.
    spawnAt(*wave.RootTeamASpawn, indexes.PointSpawnTeamA);
    spawnAt(*wave.RootTeamBSpawn, indexes.PointSpawnTeamB);
    spawnAt(*wave.RootNeutralSpawn, indexes.PointSpawnTeamNeutral);
    if (asked < wave.CountPoint) Log::Info("Not all points spawn");
}

void GrabPointsController::SpawnPoint(const SpawnPointWave& wave, engine::Transform& slot) {
    int id = ++currentCountPoint;
    Log::Info("Point: {}", id);
    engine::Spawn place{.parent = &slot.Owner(), .position = slot.Position(), .rotation = Quat()};
    Ref<PointForGrab> point = wave.Point->Owner().Copy(place)->Find<PointForGrab>();
    PointsForGrab.Set(point, id);
    point->Setup(_playerInfoContainer, id);
    if (!point->SetupAppearance(ConnectAndJoinRandom::GameModeDefId)) point->SetupAppearance(""); // the plain look
    // Sent after Setup, because the time and the worth are read from the logic that Setup fills.
    PhotonServerUtils::Send(&ClientMessage::GrabPointObjectAdd,
                            {.GrabPointId = id, .TimeGrab = point->TimeGrab(), .PointsCount = point->PointsCount()});
}

// The entry goes whoever grabbed the point, but the effect plays only when this client's own
// player is inside.
void GrabPointsController::ObjectPickedUp(const Ref<PointForGrab>& point) {
    PointsForGrab.Remove(point);
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    if (player && point->IsPlayerInside(player)) player->PlayGrabEffect(point->PointsCount());
}

void GrabPointsController::OnOverlay() {
    if (!engine::Device::IsEditor) return;
    for (const Ref<SpawnPointWave>& wave : _waves) {
        if (wave->DrawTeamAGizmos) Gizmos::Slots(*wave->RootTeamASpawn, wave->ColorGizmos);
        if (wave->DrawTeamBGizmos) Gizmos::Slots(*wave->RootTeamBSpawn, wave->ColorGizmos);
        if (wave->DrawNeutralGizmos) Gizmos::Slots(*wave->RootNeutralSpawn, wave->ColorGizmos);
    }
}
