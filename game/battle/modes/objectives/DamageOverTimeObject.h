// A trigger volume that hurts the vessels inside at intervals, such as the plume of a vent. Each hit also brings the
// status effect of a projectile, and shows on sonars. Only the client that simulates a vessel hurts it, since every hit
// is sent to all.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;
namespace S {
struct ProjectileDef;
}

class DamageOverTimeObject : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnEnabled() override { _damaging = StartRoutine(GetDamageAllPlayersIntoObject()); }
    void OnDisabled() override { _damaging.Stop(); } // who is inside stays listed
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    struct PlayerDamageTime {
        Ref<PlayerController> player;
        float timerDamage; // seconds until its next hit
    };

    void UpdatePlayerList();
    void Forget(const Ref<PlayerController>& player);
    bool IsInside(const Ref<PlayerController>& player) const;
    engine::Routine GetDamageAllPlayersIntoObject();
    void DamageIntoObject(const Ref<PlayerController>& player);

    bool _masterTeamCanPick = true, _oppositeTeamCanPick = true; // whether teams 0 and 1 are hurt
    float _damage = 0;
    String _projectilId = "incendary_torpedo_1";
    Ref<engine::Object> _explosionSfx; // optional: a template of the pool "Particles"
    float _timeDamage = 5;             // seconds between two hits on a vessel
    float _timeUpdate = 0.2f;
    Ref<S::ProjectileDef> projectileDef; // none for an unknown id: hits bring no status then
    std::vector<PlayerDamageTime> playersIntoObject;
    engine::Running _damaging;
};
