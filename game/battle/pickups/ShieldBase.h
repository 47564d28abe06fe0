// A barrier with a hull of its own: it goes off when that is destroyed, and comes back after a while.
#pragma once

#include "engine/core/Behaviour.h"

class FireableBase;
class Forcefield;
struct ProjectileDamage;
namespace engine {
class SoundClip;
}

class ShieldBase : public engine::Behaviour {
public:
    bool Recharging = true;
    float RechargingTime = 5;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool on);
    Ref<FireableBase> Fireable() const;
    Ref<::Forcefield> Forcefield() const; // or none
    bool RechargingProcess() const { return !_recharge.Done(); }

    void Damage(const ProjectileDamage& damage); // sent by the projectile that hit it
    // Sent by its hull.
    void OnDeathEvent();
    void OnDamageEvent(float damage);

protected:
    void OnStarted() override { SetIsOn(true); }

private:
    engine::Routine Recharge();

    Ref<engine::Object> ShieldVisualMesh;
    Ref<engine::SoundClip> ShieldDownSound, ShieldUpSound;

    bool isOn = false;
    engine::Running _recharge;
};
