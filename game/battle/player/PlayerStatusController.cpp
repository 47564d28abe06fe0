/*
 * Keeps an array of timed statuses, indexed by StatusType, in which a status is active while its
 * remaining time is above zero. TryApplyStatus decides whether a hit inflicts one, SetStatusActive
 * stores it, and Update counts it down and clears it at zero. SetEffect is the one place that
 * switches effects and icons on the simulating client, in both directions. WriteState and
 * ReadState carry the times to the copies and have to agree on the order of the values.
 */
#include "game/battle/player/PlayerStatusController.h"

#include "engine/maths/Random.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/bars/HealthBar.h"

void PlayerStatusController::TryApplyStatus(const String& statusId, float duration, float chance, float statusValue,
                                            const Ref<PlayerController>& damager) {
    if (_playerController->IsInvulnerable() || _playerController->IsDead()) return;
    _statusSourcePlayerController = damager;
    std::optional<StatusType> type = EnumFrom<StatusType>(statusId);
    if (!type || EnumText(*type).empty()) return Log::Error("There is no status \"{}\"", statusId);
    if (duration <= 0) return;

    engine::Random& random = engine::Random::Shared();
    // Random is only a request and becomes a concrete status before resistance and credit are
    // looked at. The cast relies on the numbering of StatusType, so reordering the enum changes
    // what can come up.
    if (type == StatusType::Random) type = static_cast<StatusType>(random.Range(0, 3));
    float roll = random.Value();
    // One roll has to clear both bounds, so the stricter one decides. With chance 0.9, resistance
    // 0.5 and MinStatusChance 0.4 the bounds are 0.1 and 0.2, and a roll of 0.15 fails.
    if (roll < 1 - chance || roll < ResistanceTo(*type) * _playerController->Ship()->ShipDef->MinStatusChance()) return;
    if (damager) damager->CreditStatus(*type);
    SetStatusActive(*type, duration, statusValue);
}

float PlayerStatusController::ResistanceTo(StatusType type) const {
    const S::RuzivevedOtats& stats = _playerController->Ship()->Stats();
    switch (type) {
    case StatusType::Depressurization: return stats.DepressurizationResistance;
    case StatusType::Fire: return stats.FireResistance;
    case StatusType::TurbineMalfunction: return stats.TurbineMalfunctionResistance;
    default: return 1;
    }
}

void PlayerStatusController::SetStatusActive(StatusType type, float duration, float statusValue) {
    if (type == StatusType::Random) throw Error("statusType");
    if (duration <= 0) return;
    bool wasActive = IsActive(type);
    Of(type) = {.remaining = duration, .value = statusValue};
    // The value is stored before this call because SetEffect reads it. A renewed status does not
    // start again, so repeated hits do not put off the next burn.
    if (!wasActive) OnStatusStart(type);
}

void PlayerStatusController::OnStatusModuleUsed(StatusType type) {
    if (!IsActive(type)) return;
    if (_playerController->IsGlobalPlayer()) _playerController->IncrementStatusQuest(type, false);
    ClearStatus(type);
}

// The entry is zeroed and the effect switched off even if the status was not active, so this also
// works as a reset.
void PlayerStatusController::ClearStatus(StatusType type) {
    Of(type) = {};
    OnStatusEnd(type);
}

void PlayerStatusController::ClearAllStatuses() {
    using enum ::StatusType;
    // Random is left out because SetEffect throws on it.
    for (StatusType type : {Depressurization, Fire, TurbineMalfunction, Invulnerability}) ClearStatus(type);
}

void PlayerStatusController::SetEffect(StatusType type, bool on) {
    PlayerController& player = *_playerController;
    switch (type) {
    case StatusType::Depressurization: player.SetAimingSpeedScale(on ? Of(type).value : 1); break;
    // Fire starts its clock here, so the first damage comes a second after ignition.
    case StatusType::Fire: _lastFireUpdate = engine::Time::Game; break;
    case StatusType::TurbineMalfunction: player.Movement()->SetActive(!on); break;
    case StatusType::Invulnerability: player.SetInvulnerable(on); break;
    default: throw Error("statusType");
    }
    if (player.GetHud()) player.GetHud()->SetStatusIconActive(type, on);
    if (player.HealthBar()) player.HealthBar()->SetPlayerStatusActive(type, on);
}

void PlayerStatusController::Update() {
    _hasStatus = false;
    for (int i = 0; i < _statusTypeCount; i++) {
        auto type = static_cast<StatusType>(i);
        if (!IsActive(type)) continue;
        Of(type).remaining -= engine::Time::Delta;
        Of(type).lifetime += engine::Time::Delta;
        if (type == StatusType::Fire) Burn();
        // Asked again because the time has just been reduced; a status that ran out this frame
        // ends at once.
        if (IsActive(type))
            _hasStatus = true;
        else
            ClearStatus(type);
    }
}

// It takes a share of what is left, so a fire alone sinks nobody.
void PlayerStatusController::Burn() {
    const Ref<PlayerController>& source = _statusSourcePlayerController;
    if (!source || engine::Time::Game - _lastFireUpdate < 1) return;
    _lastFireUpdate = engine::Time::Game;
    PlayerController& player = *_playerController;
    // With value 0.1 and health 1000 the first burn asks for 100 damage; at health 900 the next
    // asks for 90.
    float damage = Of(StatusType::Fire).value * static_cast<float>(player.GetHealth());
    player.Ship()->Fireable()->DamageLocally(StatusDamage(damage, source, StatusType::Fire, source->ViewId()));
    if (player.IsMyBot() && !player.IsDead()) player.AddHashtableScore(CustomProperties::TOTAL_DAMAGE_TAKEN, damage);
}

void PlayerStatusController::WriteState(rooms::StreamWriter& state) const {
    for (const Status& status : _statuses) state.Write(status.remaining);
    for (const Status& status : _statuses) state.Write(status.lifetime);
}

void PlayerStatusController::ReadState(rooms::StreamReader& state) {
    for (int i = 0; i < _statusTypeCount; i++) {
        auto type = static_cast<StatusType>(i);
        bool wasActive = IsActive(type);
        // The value is read even for Random, which is then ignored; skipping the read would shift
        // all that follow.
        float remaining = state.Read<float>();
        if (type == StatusType::Random) continue;
        Of(type).remaining = remaining;
        if (wasActive == IsActive(type)) continue;
        if (wasActive) // its effect may be on, from a time when this client had the vessel
            OnStatusEnd(type);
        else if (_playerController->HealthBar())
            _playerController->HealthBar()->SetPlayerStatusActive(type, true);
    }
    // The lifetimes come after all the remaining times, as WriteState puts them.
    for (Status& status : _statuses) status.lifetime = state.Read<float>();
}
