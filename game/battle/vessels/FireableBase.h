// The health of a hull, with the fires that show it and the list of who took how much of it. A hit enters through
// `Damage` on the shooter's client, which only announces it; the participant relays it, and every client then calls
// `DamageLocally`.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/battle/weapons/DamageBase.h"
#include "sharedlogic/tables/RuzivevedOtats.h"

class ShipBase;
class TutorialModule;
namespace engine {
class ParticleSystem;
}

struct DamageDealerData {
    int ViewID = 0;
    float DamageDone = 0;
    float RelativeDamage = 0; // share of the hull's maximum
};

class FireableBase : public engine::Behaviour {
public:
    // Power, weapon, projectile, point, the hull's view, the shooter's view, from the main weapon, critical, area.
    using EventHit = Event<float, int16_t, int16_t, Vec3, int, int, bool, bool, bool>;

    static inline Event<Ref<PlayerController>, const DamageBase&> ShipDamage; // after every `DamageLocally`
    EventHit OnHit;
    Event<float> OnDamageEvent; // every loss, an overkill in full
    Event<> OnDeath;            // of a vessel; `IsDead` is still false

    Ref<engine::Object> CriticalSfxObject; // its children are the fires, the gravest first
    int HealthMax = 20000;
    float CriticalStateProcent = 0.3f;
    float CurrHPNormalized = 0; // only for reading
    float HealthToHeal = 0;     // what a running repair is still going to add
    bool ResetOnStart = true;
    bool RegenerationEnable = false;
    float RegenerationTime = 1, RegenerationProcTime = 0.05f; // seconds between steps, share of the maximum a step

    int Health() const { return _realHealth; }
    void SetHealth(int value); // a dead hull stays at 0
    bool IsDead() const { return _isDead; }
    void SetIsDead(bool dead) { _isDead = dead; }
    bool CriticalState() const { return _criticalState; }
    float ForecastedHealthPercent() const;
    Ref<ShipBase> ShipRef() const; // none for hulls of other things
    void ResetHealth();            // full and alive
    void ResetFires();

    void Damage(const ProjectileDamage& dmg, bool isForce, bool damageFromMainWeapon); // by force also from allies
    void DamageLocally(const DamageBase& dmg);
    void UpdateDamageDealersInfo(int sourceViewId, int dmgValue);
    std::vector<DamageDealerData> GetDamageDealersData() const;

    void SetPlayerController(const Ref<PlayerController>& player);
    void OnStatsSet(const S::RuzivevedOtats& stats);

protected:
    void OnEnabled() override;
    void OnDisabled() override { StopRegeneration(); }
    void OnStarted() override;

private:
    struct DamageDealer {
        float DamageDone;
        int OwnerId;
    };

    void OnDamage(float dmg);
    void CheckCriticalState() { _criticalState = CurrHPNormalized <= CriticalStateProcent; }
    void CollectFires();
    void UpdateFires();
    void StartRegeneration();
    void StopRegeneration() { _regeneration.Stop(); }
    engine::Routine Regenerate();
    void AgeDamageDealers(int healed);
    void DbgPrintDamagers() const;

    Service<TutorialModule> _tutorialModule;
    Ref<PlayerController> _playerController;
    std::vector<Ref<engine::ParticleSystem>> _fireParticles;
    std::vector<DamageDealer> _damageDealers;
    engine::Running _regeneration;
    int _realHealth = 0;
    bool _isDead = false, _criticalState = false;
};
