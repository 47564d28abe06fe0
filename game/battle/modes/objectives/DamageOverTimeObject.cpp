/*
 * Keeps a list of the vessels inside, each with its own countdown, and hits those whose countdown
 * has run out. The trigger events add and remove entries, a vessel's death removes its entry too,
 * and a routine that runs while the object is enabled counts down and deals the hits. Each entry
 * goes with one subscription to the vessel's death, so entries should be removed through Forget.
 */
#include "game/battle/modes/objectives/DamageOverTimeObject.h"

#include "engine/physics/Collider.h"
#include "game/battle/effects/Effects.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/vessels/ShipBase.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

COMPONENT(DamageOverTimeObject, FIELD(_masterTeamCanPick), FIELD(_oppositeTeamCanPick), FIELD(_damage),
          FIELD(_projectilId), FIELD(_explosionSfx), FIELD(_timeDamage), FIELD(_timeUpdate))

namespace {
Ref<PlayerController> VesselOfHull(const engine::Collider& hull) {
    // A collider without a ship yields none, and both trigger events then ignore it.
    Ref<ShipBase> ship = hull.Find<ShipBase>();
    return ship ? ship->playerController : nullptr;
}
} // namespace

void DamageOverTimeObject::OnStarted() { projectileDef = Service<PseudoDefinitions>()->GetProjectileDef(_projectilId); }

bool DamageOverTimeObject::IsInside(const Ref<PlayerController>& player) const {
    return std::ranges::find(playersIntoObject, player, &PlayerDamageTime::player) != playersIntoObject.end();
}

void DamageOverTimeObject::OnTriggerEnter(engine::Collider& other) {
    Ref<PlayerController> player = VesselOfHull(other);
    if (!player) return;
    int team = player->GetTeam();
    // A team other than 0 and 1 is never hurt, whatever the flags say.
    if (!(team == 0 && _masterTeamCanPick) && !(team == 1 && _oppositeTeamCanPick)) return;
    if (IsInside(player)) return Log::Info("This is player allredy registration on DamageOverTimeObject");
    // The first hit comes after a full interval, not on entry.
    playersIntoObject.push_back({player, _timeDamage});
    player->OnPlayerDead.Subscribe(this, &DamageOverTimeObject::UpdatePlayerList);
}

void DamageOverTimeObject::OnTriggerExit(engine::Collider& other) {
    Ref<PlayerController> player = VesselOfHull(other);
    if (!player) return;
    // Also reached by a vessel that was never listed because its team is spared, or that was
    // dropped when it died.
    if (!IsInside(player)) return Log::Info("This is player not exist on DamageOverTimeObject");
    Forget(player);
}

void DamageOverTimeObject::Forget(const Ref<PlayerController>& player) {
    if (player) player->OnPlayerDead.Unsubscribe(this);
    // With a null player this removes the entries whose vessel is gone.
    std::erase_if(playersIntoObject, [&](const PlayerDamageTime& entry) { return entry.player == player; });
}

void DamageOverTimeObject::UpdatePlayerList() {
    // Walks over a copy, because Forget erases from the list itself.
    for (const PlayerDamageTime& entry : std::vector(playersIntoObject))
        if (!entry.player || entry.player->IsDead()) Forget(entry.player);
}

// Works in two passes: the first only counts down and collects, the second deals the hits, so no
// hit can change the list while it is being walked. The loop has no end of its own and runs until
// OnDisabled stops it.
engine::Routine DamageOverTimeObject::GetDamageAllPlayersIntoObject() {
    std::vector<Ref<PlayerController>> due; // a hit can sink its vessel, which changes the list
    for (;;) {
        co_await engine::Seconds(_timeUpdate);
        due.clear();
        for (PlayerDamageTime& entry : playersIntoObject) {
            entry.timerDamage -= _timeUpdate;
            if (entry.timerDamage > 0) continue;
            // The countdown starts afresh and drops what it overshot, so hits fall on whole steps.
            // With 0.5 seconds between hits and steps of 0.2, it runs 0.3, 0.1, -0.1 and hits
            // after 0.6.
            entry.timerDamage = _timeDamage;
            due.push_back(entry.player);
        }
        for (const Ref<PlayerController>& player : due)
            if (player && !player->IsDead()) DamageIntoObject(player);
    }
}

void DamageOverTimeObject::DamageIntoObject(const Ref<PlayerController>& player) {
    constexpr float Noise = 50;
    if (player->IsMine()) {
        ProjectileDamage damage(_damage, 0, 0, player, 0, 0, -1, player->Place().Position());
        player->Ship()->Fireable()->Damage(damage, false, true);
        if (projectileDef)
            player->PlayerStatusController()->TryApplyStatus(projectileDef->StatusId(), projectileDef->SwitchDuration(),
                                                             projectileDef->StatusChance(),
                                                             projectileDef->StatusValue(), player);
    }
    // Outside the IsMine test, so each client shows the effect and the noise for itself, at the
    // volume's place and not the vessel's.
    if (_explosionSfx) Effects::Spawn(_explosionSfx->Name(), Place().Position(), Place().Rotation());
    Effects::Splash(Place().Position(), Noise, player);
}
