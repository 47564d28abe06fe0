/*
 * Holds the barrier's on/off state and keeps collider, mesh and sound in step with it. Hits reach
 * the hull while the barrier is on. The hull's death event switches it off and, if recharging is
 * allowed, starts a routine that waits, restores the hull and switches the barrier on again.
 */
#include "game/battle/pickups/ShieldBase.h"

#include "engine/physics/Collider.h"
#include "engine/sound/AudioSource.h"
#include "game/battle/pickups/Forcefield.h"
#include "game/battle/vessels/FireableBase.h"

Ref<FireableBase> ShieldBase::Fireable() const { return Find<FireableBase>(); }
Ref<Forcefield> ShieldBase::Forcefield() const {
    return ShieldVisualMesh ? ShieldVisualMesh->Find<::Forcefield>() : nullptr;
}

void ShieldBase::SetIsOn(bool on) {
    // The exchange stores the new state and yields the old one, so a repeated call stops here
    // without replaying the sound.
    if (std::exchange(isOn, on) == on) return;
    if (Ref<engine::Collider> collider = Find<engine::Collider>()) collider->SetEnabled(on);
    if (ShieldVisualMesh) ShieldVisualMesh->SetActive(on);
    if (Ref<engine::AudioSource> speaker = Find<engine::AudioSource>())
        speaker->PlayOnce(on ? ShieldUpSound : ShieldDownSound);
}

void ShieldBase::Damage(const ProjectileDamage& damage) {
    if (isOn) Fireable()->DamageLocally(damage);
}

void ShieldBase::OnDamageEvent(float) {
    if (Ref<::Forcefield> glow = Forcefield()) glow->OnHit(Vec3::Up());
}

void ShieldBase::OnDeathEvent() {
    SetIsOn(false);
    if (Recharging && !RechargingProcess()) _recharge = StartRoutine(Recharge());
}

engine::Routine ShieldBase::Recharge() {
    co_await engine::Seconds(RechargingTime);
    // Health comes back first, since hits count again as soon as the barrier is on.
    Fireable()->ResetHealth();
    SetIsOn(true);
}

COMPONENT(ShieldBase, FIELD(Recharging), FIELD(RechargingTime), FIELD(ShieldVisualMesh), FIELD(ShieldDownSound),
          FIELD(ShieldUpSound), HANDLER(Damage), HANDLER(OnDeathEvent), HANDLER(OnDamageEvent))
