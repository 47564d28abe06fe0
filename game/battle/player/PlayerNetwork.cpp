// What a participant's owner streams, and how its vessel changes hands: the master steers it while its player is away,
// and the player takes it back after rejoining.
#include "engine/physics/Body.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/frame/UIObserver.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerEquipment.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/vessels/ShipBase.h"

using namespace participants;
using VelkarisPlugin::DataTypes::PlayerState;

namespace {

String PlayerStateKey(int viewId) { return Format("{}{}", CustomPropertiesStrings::PlayerStatePrefix, viewId); }

// Who becomes the master after the present one.
const rooms::Player* Successor(const rooms::Room& room) {
    const rooms::Player* lowest = nullptr;
    for (const rooms::Player& player : room.Players()) {
        if (!player.IsActive()) continue;
        if (player.Actor() > room.Master().Actor()) return &player;
        if (!lowest) lowest = &player;
    }
    return lowest;
}

} // namespace

// ---- The stream

void PlayerController::WriteState(rooms::StreamWriter& state) {
    if (destroyed) return;
    state.Write(GetHealth());
    state.Write(_movement->GetMovementCoef());
    state.Write(_isInvulnerable);
    _statusController->WriteState(state);
    if (_moduleBuff) _moduleBuff->WriteState(state);
}

void PlayerController::ReadState(rooms::StreamReader& state) {
    if (destroyed) return;
    int health = state.Read<int>();
    if (std::exchange(_mayHaveMissedCalls, false)) {
        CatchUp(health);
    } else if (HasSunkHereAlone(health)) {
        auto [charges, loaded] = CurrentLoad();
        CatchUp(health);
        SetLoad(charges, loaded);
    }
    if (_ship) {
        _ship->Fireable()->HealthMax = std::max(_ship->Fireable()->HealthMax, health);
        _ship->Fireable()->SetHealth(health);
    }
    _movement->SetMovementCoef(state.Read<float>());
    SetInvulnerable(state.Read<bool>());
    _statusController->ReadState(state);
    if (_moduleBuff) _moduleBuff->ReadState(state);

    // Word of the own vessel means that another client steers it, also when this one never noticed being away.
    if (!IsGlobalPlayer()) return;
    SyncPlayerStates();
    RevokeViewOwnership(true);
}

// A hit may sink this copy and not the vessel itself, as when it comes late and the hull has been repaired. Whoever
// simulates the vessel would announce its death at once.
bool PlayerController::HasSunkHereAlone(int streamedHealth) {
    constexpr float Patience = 1;
    bool isDoubtful = streamedHealth > 0 && _isDeathTriggered && _isSpawned;
    if (!isDoubtful || _doubtfulSince == 0) _doubtfulSince = isDoubtful ? engine::Time::Game : 0;
    if (!isDoubtful || engine::Time::Game - _doubtfulSince < Patience) return false;
    _doubtfulSince = 0;
    return true;
}

// Calls are not repeated for who was away: another's vessel may have sunk or spawned meanwhile.
void PlayerController::CatchUp(int streamedHealth) {
    if (streamedHealth > 0 && IsDead()) {
        AdoptPublishedLives();
        SpawnPlayer();
    } else if (streamedHealth <= 0 && _ship && !_isDeathTriggered) {
        _ship->Fireable()->SetHealth(0);
        DamageLocallyEffect(weaponIdCached, projectileIdCached, enemyViewIdCached, true);
        OnDeath();
    }
}

// ---- Owner and lives, as the room keeps them

void PlayerController::SetLocalPlayerState() {
    _playerStateCached.Owner = _owner;
    _playerStateCached.Lives = _livesCount;
    if (Room()) Room()->SetProperties({{PlayerStateKey(ViewId()), _playerStateCached}});
}

PlayerState PlayerController::GetPlayerState(int viewId) {
    if (const rooms::Value* state = Room()->Properties().Find(PlayerStateKey(viewId)))
        return state->Or(_playerStateCached);
    Log::Error("no player state with id: {}, using cached version", ViewId());
    SetLocalPlayerState();
    return _playerStateCached;
}

void PlayerController::SyncLocalPlayerState() {
    _playerStateCached = GetPlayerState(ViewId());
    _owner = _playerStateCached.Owner;
    _livesCount = _playerStateCached.Lives;
}

void PlayerController::SyncPlayerStates() {
    for (const Ref<PlayerController>& player : PlayerList) player->AdoptPublishedLives();
}

// A copy only guesses the lives, by the local player's premium. Before the match nothing is published.
void PlayerController::AdoptPublishedLives() {
    if (Room()->Properties().Has(PlayerStateKey(ViewId()))) SyncLocalPlayerState();
}

// ---- The local player is away, and comes back

void PlayerController::TransferView(int actor) {
    if (Room()) Room()->SetOwner(ViewId(), actor);
}

void PlayerController::OnDisconnected() {
    if (!IsGlobalPlayer()) return;
    Ref<MultiplayerBehaviour> battle = MultiplayerBehaviour::Instance();
    battle->disconnected = true;
    battle->shipPositionOnDisconnect = Place().Position();
    battle->shipRotationOnDisconnect = Place().Rotation();
    battle->shipHealthOnDisconnect = GetHealth();
    battle->shipVelocityOnDiscconnect = _movement->GetApproximateVelocity();
    battle->shipThrusterOnDisconnect = _movement->GetNormalizedShipSpeed();
    Ref<UIGamePanel> observer = UIPanelsBehaviour::Instance->GetPanel("UIObserver");
    battle->observerTicksTimer = observer->present ? observer->panelGameObject->Find<UIObserver>()->ticksTimer() : -1;
    if (const rooms::Player* me = MultiplayerUtilities::LocalPlayer()) me->Properties().Clear();
}

void PlayerController::LooseViewOwnership() {
    Log::Info("Loose ownership of {} from {} to {}", ViewId(), _view->OwnerId(), 0);
    TransferView(0);
    _waitingForReconnect = true;
}

void PlayerController::RevokeViewOwnership(bool regainControl) {
    int me = MultiplayerUtilities::LocalPlayer()->Actor();
    Log::Info("Revoking ownership of {} from {} to {}", ViewId(), _view->OwnerId(), me);
    _ownerTransfered = _waitingForReconnect = false;
    TransferView(me);
    _view->Call("SyncBoat", rooms::Receivers::All);
    if (!regainControl) return;
    for (const Ref<PlayerController>& other : PlayerList) {
        other->_mayHaveMissedCalls = !other->IsMine();
        if (other->IsBot()) other->TransferView(IsMaster() ? me : 0);
    }
}

void PlayerController::SyncBoat() {
    if (!isFirstFinishInitialization || !_ship) return;
    if (GetHealthProcent() <= 0) _ship->Fireable()->SetIsDead(true);
    if (IsDead()) DamageLocallyEffect(weaponIdCached, projectileIdCached, enemyViewIdCached, !IsMaster());
}

void PlayerController::SpawnShipAfterDisconnect(Vec3 position, Quat rotation) {
    if (!rooms::Value(position).IsFinite() || !rooms::Value(rotation).IsFinite()) return;
    StartPendingSpawn(SpawnShipAfterDisconnectCr(position, rotation));
}

engine::Routine PlayerController::SpawnShipAfterDisconnectCr(Vec3 position, Quat rotation) {
    co_await engine::NextFrame();
    co_await engine::Until([this] { return startCrCalled; });
    while (!MultiplayerUtilities::RoomIsReady()) co_await engine::EndOfFrame();
    if (!_equipment->InstantiateEquipment()) co_return;
    _rigidbody->Teleport(position, rotation);
    _ship->Fireable()->ResetOnStart = false;
    if (!IsMine()) co_return;
    Ref<MultiplayerBehaviour> battle = MultiplayerBehaviour::Instance();
    _ship->Fireable()->SetHealth(battle->shipHealthOnDisconnect);
    Vec3 velocity = battle->shipVelocityOnDiscconnect;
    _movement->SetVelocity(velocity.x, velocity.y, velocity.z);
    _movement->SetThrusterValue(battle->shipThrusterOnDisconnect, true);
}

// ---- Others are away

void PlayerController::OnOwnerChanged(rooms::View& view, int now, int) {
    const rooms::Player* me = MultiplayerUtilities::LocalPlayer();
    if (view.Id() != ViewId() || !me) return;
    if (now == me->Actor()) {
        if (_waitingForReconnect) return RevokeViewOwnership(false); // back before anybody took it
        _owner = now;
        SetLocalPlayerState();
    } else {
        _ownerTransfered = false;
    }
    _isMyBot = CheckIsMyBot();
    if (_ship && !IsBot()) _rigidbody->SetKinematic(!IsMine());
}

// The room tells that the master is away before it names the next one, so the next one acts already now.
void PlayerController::OnActivityChanged(rooms::Player& player) {
    if (player.IsActive()) return TellLoad();
    if (_view->OwnerId() != player.Actor() || IsGlobalPlayer()) return;
    const rooms::Player* successor = player == Room()->Master() ? Successor(*Room()) : nullptr;
    if (IsMaster() || (successor && *successor == Room()->Me())) TakeOver();
}

void PlayerController::TakeOver() {
    // Its owner fell silent before the killing hit: nobody has counted this death or reported it.
    bool diedUnheard = _isSpawned && _isDeathTriggered;
    AdoptPublishedLives();
    if (diedUnheard) _livesCount--;
    _ownerTransfered = !IsBot();
    TransferView(IsBot() ? 0 : Room()->Me().Actor()); // the room's views outlast a master that leaves
    if (diedUnheard) {
        RaiseDeathEvent();
        _view->Call("OnDeath", rooms::Receivers::All);
    } else if (_shouldBotShipBeSpawned) {
        StartPendingSpawn(WaitAndSpawnNextBotShip(RespawnDelay));
    }
}

void PlayerController::OnMasterChanged(rooms::Player&) {
    Log::Info("OnMasterClientSwitched {}", Owner().Name());
    _isMyBot = CheckIsMyBot();
    if (!IsMaster()) return;
    if (IsGlobalPlayer()) {
        for (const auto& [victim, deaths] : unprocessedKills)
            for (SlotInfo death : deaths) ProcessKill(victim, death);
    } else if (IsBot()) {
        Log::Info("Spawning bot on master switch");
        SyncEquipment(); // only the last master knew its preset
        TakeOver();
    } else if (DisconnectedPlayer() && !_ownerTransfered) {
        TakeOver();
    }
}
