// A torpedo or shell in flight. It steers itself, looks for a hit in every third frame, and turns that into damage.
// Every client flies its own copy; only the shooter's hurts, and only the victim's rolls for a status. Flight lies in
// Projectile.cpp, what a hit does in ProjectileHit.cpp.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Layers.h"
#include "engine/maths/Curve.h"
#include "engine/physics/Hit.h"
#include "game/battle/weapons/DamageBase.h"
#include "sharedlogic/tables/BattleTables.h"
#include "sharedlogic/tables/RuzivevedOtats.h"

class AdvancedMissile;
class PseudoDefinitions;
class ShipBase;
class Weapon;

ENUM_HERE(ProjectileMoveBehaviour, SIMPLE, NONE, ADVANCEDMISSILE)
ENUM_HERE(ProjectileFlyBehaviour, FORWARD, VERTICALLY)
ENUM_HERE(ProjectileCollisionBehaviour, Damage, Sonar) // the second only reveals whom it hits

class Projectile : public engine::Behaviour {
public:
    using CollisionBehaviour = ProjectileCollisionBehaviour;
    static constexpr float MaximumTimeToLive = 20;

    static inline Event<Ref<ShipBase>> GlobalPlayerTorpedoTargetChanged; // the local player launched one at it

    // Set in the template.
    ProjectileMoveBehaviour MovementBehaviour = ProjectileMoveBehaviour::SIMPLE;
    ProjectileFlyBehaviour FlyBehaviour = ProjectileFlyBehaviour::FORWARD;
    CollisionBehaviour ShipCollisionBehaviour = CollisionBehaviour::Damage;
    engine::LayerSet SearchCollisionMask, GroundSearchCollisionMask;
    bool useSpiral = false;
    float sripalRamp = 2, sripalDest = 100;
    int health = 50;
    Ref<engine::Object> BaseTrail;     // a copy of it follows each flight and outlives it; or none
    String ExplosionSfx = "";          // in the pool of particles
    Ref<engine::Object> postEffectSfx; // a copy stays on the vessel that was hit
    bool hasPostSfx = false;

    // Of that template, from the pool or as a copy; none for an unknown name.
    static Ref<Projectile> Spawn(const String& prefabId, bool pooled, Vec3 position, Quat rotation);
    void Setup(const Ref<Weapon>& weapon, Ref<S::ProjectileDef> def, Ref<ShipBase> target, Vec3 targetPoint,
               Ref<PlayerController> shooter, float damageMultiplier, float rangeMultiplier);
    void ForceDisableGuidance() { _guidanceEnabled = false; }
    bool IsGuided() const { return _guidanceEnabled && _target; }
    const Ref<S::ProjectileDef>& Def() const { return _def; }
    const Ref<PlayerController>& Shooter() const { return _shot.shooter; }

    void Hit(const Ref<ShipBase>& ship, bool deckhouse = false); // without a vessel it bursts in the water
    void Damage(int damage);
    void KIll();

    // Where to aim so that a shot meets a moving target; a factor below 1 takes only that share of the lead.
    static Vec3 FirstOrderIntercept(Vec3 shooterPosition, Vec3 shooterVelocity, float shotSpeed, Vec3 targetPosition,
                                    Vec3 targetVelocity, float interceptFactor);
    static float FirstOrderInterceptTime(float shotSpeed, Vec3 targetRelativePosition, Vec3 targetRelativeVelocity);
    static Vec3 NearestPointOnLine(Vec3 linePoint, Vec3 lineDirection, Vec3 point);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    // What a hit needs of shooter and weapon. Kept from the launch on: both may be gone when it arrives.
    struct Shot {
        Ref<PlayerController> shooter;
        S::RuzivevedOtats stats;
        int team = -1, viewId = -1;
        bool isMine = false; // this client decides its hits
        int16_t weaponIndex = 0;
        int weaponDamage = 0;
        bool fromGun = false, fromMainWeapon = false;
        float damageMultiply = 1, addictiveCritChance = 0;
        String statusOverride = "";
        float statusOverrideChance = 0;
    };
    struct Contact {
        Ref<engine::Collider> collider;
        Vec3 point;
        bool swept = false; // only near it
    };

    // Flight
    void Launch(Shot shot, Ref<S::ProjectileDef> def, Ref<ShipBase> target, Vec3 targetPoint, float rangeMultiplier);
    void ResetProjectile();
    void AttachTrail();
    void CalculateDistanceForVerticallyWeapon();
    void Fly();
    float LaunchProgress() const;
    Vec3 CalculateDirection() const;
    Vec3 CalculateStartDirection() const;
    void UpdateProjectile();
    void DoSimpleMove();
    void SearchRay();
    std::optional<Contact> CastAlongStep() const;
    std::optional<Contact> SweepAlongStep() const;
    std::optional<Contact> FindOverlap() const;
    bool CanStrike(engine::Collider& collider) const;
    void DestroyProjectile();

    // Hits
    Vec3 ImpactPoint() const;
    ProjectileDamage RollDamage() const;
    void ApplySonarHit(ShipBase& ship) const;
    void ApplyShipDamage(ShipBase& ship, ProjectileDamage damage, bool deckhouse);
    void ApplyStatus(ShipBase& ship) const;
    void LeavePostEffect(ShipBase& ship) const;
    void DealDamage(PlayerController& target, const ProjectileDamage& damage, bool deckhouse);
    void ProcessRadiusDamage(const ProjectileDamage& damage, const Ref<ShipBase>& skipped);
    void ProcessSpewer();
    std::vector<Vec3> SpewerDirections() const;

    // Set in the template.
    engine::Curve _launchGuidanceAngularSpeedCurve, _explosionDamageCurve;
    bool _randomizableSpeed = false;
    bool _bulletAutodetonate = false; // bursts near things instead of on them
    Ref<engine::Object> _camera;      // with the `TorpedoCam`, or none

    Service<PseudoDefinitions> _pseudoDefinitions;
    Ref<AdvancedMissile> _advancedMissile;
    Ref<S::ProjectileDef> _def;
    Shot _shot;
    Ref<ShipBase> _target;
    Ref<engine::Object> _trail;
    const engine::Curve* _startSpeedCurve = nullptr;
    Vec3 _targetPoint, _startPoint, _lastRaycastPosition, _direction, _lastDirection;
    std::optional<Vec3> _impactPoint;
    float _fireRange = 0, _actualSpeed = 0, _lifeTime = 0, _guidanceAngularSpeed = 0, _verticallyDelay = 1;
    int _updateGroup = 0;
    bool _poolProjectile = true, _guidanceEnabled = true, _needCalculateDirection = false, _isKilled = false;
};
