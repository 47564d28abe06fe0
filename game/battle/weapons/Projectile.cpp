/*
 * Launches a projectile, steers it and searches its path for something to strike. Spawn comes
 * first, then Setup or Launch, which overwrite what an earlier flight left behind. From then on
 * Fly moves it in each frame, while UpdateProjectile and SearchRay run in every third, with
 * _lastRaycastPosition joining one search to the next. A contact leads to Hit or straight to KIll;
 * Hit ends in KIll as well, and that gives the object back through DestroyProjectile. The static
 * functions at the end only calculate.
 */
#include "game/battle/weapons/Projectile.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/battle/effects/Effects.h"
#include "game/battle/effects/TrailDestroyer.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/AdvancedMissile.h"
#include "game/battle/weapons/TriggerForProjectile.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/ProjectileSpeedCurvesHolder.h"
#include "game/core/ResourceList.h"
#include "game/core/Utilities.h"

COMPONENT(Projectile, FIELD(MovementBehaviour, "movementBehaviour"), FIELD(FlyBehaviour, "flyBehaviour"),
          FIELD(ShipCollisionBehaviour, "shipCollisionBehaviour"), FIELD(SearchCollisionMask, "searchCollisionMask"),
          FIELD(GroundSearchCollisionMask, "groundSearchCollisionMask"), FIELD(useSpiral), FIELD(sripalRamp),
          FIELD(sripalDest), FIELD(health), FIELD(BaseTrail, "baseTrail"), FIELD(ExplosionSfx, "explosionSfx"),
          FIELD(postEffectSfx), FIELD(hasPostSfx), FIELD(_launchGuidanceAngularSpeedCurve),
          FIELD(_explosionDamageCurve), FIELD(_randomizableSpeed), FIELD(_bulletAutodetonate), FIELD(_camera),
          HANDLER(Damage))

// ---- launch

Ref<Projectile> Projectile::Spawn(const String& prefabId, bool pooled, Vec3 position, Quat rotation) {
    Ref<Projectile> prefab = ResourceList<Projectile>::Instance().GetAssetByName(prefabId);
    if (!prefab) return nullptr;
    const engine::Spawn place{.position = position, .rotation = rotation};
    Ref<engine::Object> made =
        pooled ? engine::Pool::Of("Projectiles").Take(prefabId, place).TryGet() : prefab->Owner().Copy(place);
    if (!made) return nullptr;
    Ref<Projectile> projectile = made->Find<Projectile>();
    projectile->_poolProjectile = pooled;
    projectile->ShipCollisionBehaviour = prefab->ShipCollisionBehaviour; // whatever its last flight made of these
    projectile->health = prefab->health;
    return projectile;
}

void Projectile::OnCreated() {
    if (MovementBehaviour == ProjectileMoveBehaviour::ADVANCEDMISSILE) _advancedMissile = Find<AdvancedMissile>();
    // Spreads the searches over three frames, so that projectiles launched together need not all
    // search at once.
    _updateGroup = Id() % 3;
    ResetProjectile();
}

void Projectile::ResetProjectile() {
    _isKilled = false;
    // Without this the first cast would reach from the end of the last flight to the new start and
    // strike whatever lies between.
    _lastRaycastPosition = Place().Position();
    _impactPoint.reset();
    if (_advancedMissile) _advancedMissile->DoReset();
    if (_camera) _camera->SetActive(false);
}

// Copies what a later hit needs, so the shooter must have its ship and module buff at this moment.
// Fragments skip this step: they take over their parent's Shot and go straight to Launch.
void Projectile::Setup(const Ref<Weapon>& weapon, Ref<ProjectileDef> def, Ref<ShipBase> target, Vec3 targetPoint,
                       Ref<PlayerController> shooter, float damageMultiplier, float rangeMultiplier) {
    const ConsumableModuleBuff& buff = *shooter->ModuleBuff();
    Launch({.shooter = shooter,
            .stats = shooter->Ship()->Stats(),
            .team = shooter->GetTeam(),
            .viewId = shooter->ViewId(),
            .isMine = shooter->IsMine(),
            .weaponIndex = weapon->UId,
            .weaponDamage = weapon->Def->Damage(),
            .fromGun = weapon->Def->UseSecondaryFirePoints(),
            .fromMainWeapon = weapon->SlotType() == Weapon::SlotTypes::Main,
            .damageMultiply = damageMultiplier,
            .addictiveCritChance = buff.UltimateCritChanceAdd,
            .statusOverride = buff.UltimateProjectileStatusOverride,
            .statusOverrideChance = buff.UltimateStatusChanceOverride},
           std::move(def), std::move(target), targetPoint, rangeMultiplier);
}

// The object must already stand at its start and point the right way, as start point and direction
// are read from its Place. Speed and target have to be set before the delay of a vertical flight
// is worked out.
void Projectile::Launch(Shot shot, Ref<ProjectileDef> def, Ref<ShipBase> target, Vec3 targetPoint,
                        float rangeMultiplier) {
    _shot = std::move(shot);
    _def = std::move(def);
    _target = std::move(target);
    _targetPoint = targetPoint;
    _startPoint = Place().Position();
    _direction = Place().Forward();
    // No real direction equals zero, so the first Fly sees a change and begins to turn towards the
    // aim.
    _lastDirection = {};
    _lifeTime = 0;
    _guidanceEnabled = _needCalculateDirection = true;
    _fireRange = _def->FireRange() * rangeMultiplier;
    _guidanceAngularSpeed = _def->GuidanceAngularSpeed();
    _startSpeedCurve = ProjectileSpeedCurvesHolder::GetSpeedCurveById(_def->StartSpeedCurveID());
    _actualSpeed = _def->Speed() * (_randomizableSpeed ? Utilities::GetRandomFloat(0.7f, 1.4f) : 1);
    if (_def->IsTorpedo()) _actualSpeed *= _shot.stats.TorpedoSpeedBonus;

    // Clears _isKilled, without which OnFrame would ignore a reused projectile. It also switches
    // the camera off, so it must come before the camera is switched on below.
    ResetProjectile();
    if (_advancedMissile) _advancedMissile->SetEnabled(false);
    MovementBehaviour = ProjectileMoveBehaviour::SIMPLE;
    AttachTrail();
    if (FlyBehaviour == ProjectileFlyBehaviour::VERTICALLY) CalculateDistanceForVerticallyWeapon();
    if (_camera && _def->IsTorpedo() && _shot.shooter->IsGlobalPlayer()) {
        GlobalPlayerTorpedoTargetChanged(_target);
        _camera->SetActive(true);
    }
}

void Projectile::AttachTrail() {
    if (_trail) _trail->Destroy(); // of a flight that the end of a battle cut short
    if (!BaseTrail) return;
    BaseTrail->SetActive(false);
    _trail = BaseTrail->Copy({.parent = &Owner()});
    _trail->SetActive(true);
}

// It climbs for a third of the time that the way would take.
void Projectile::CalculateDistanceForVerticallyWeapon() {
    std::optional<Vec3> goal;
    if (_target) goal = _target->Place().Position();
    for (engine::LayerSet layers : {SearchCollisionMask, GroundSearchCollisionMask}) {
        if (goal) break;
        if (auto hit = engine::Physics::Ray(_startPoint, _direction, engine::Physics::Far, layers)) goal = hit->point;
    }
    // A goal 600 away at speed 100 takes 6 seconds, which gives 2. Without a goal or speed it is
    // 1, and nothing is divided by zero.
    _verticallyDelay = goal && _actualSpeed > 0 ? Distance(*goal, _startPoint) / _actualSpeed / 3 : 1;
}

// ---- flight

void Projectile::OnFrame() {
    if (!_def || _isKilled) return;
    _lifeTime += engine::Time::Delta;
    if (MovementBehaviour == ProjectileMoveBehaviour::SIMPLE) Fly();
    if (engine::Time::FrameNumber % 3 != _updateGroup) return;

    // The last stretch is searched before it is given up, or a hit at the very end of the range would be lost.
    bool spent = _lifeTime >= MaximumTimeToLive || Distance(Place().Position(), _startPoint) >= _fireRange;
    if (!spent) UpdateProjectile();
    if (!_isKilled) SearchRay();
    // If the search has just ended the flight, both calls return at once because _isKilled is set.
    if (spent) _def->DetonateRadius() > 0 ? Hit(nullptr) : KIll();
}

void Projectile::Fly() {
    constexpr float TerminalRange = 100; // within it a torpedo turns ever harder
    Vec3 position = Place().Position();
    // The formula gives the plain rate at 100, 51 times as much at 50 and 101 times at 0.
    if (_target && !_target->IsDead())
        if (float distance = Distance(position, _target->Place().Position()); distance < TerminalRange)
            _guidanceAngularSpeed = _def->GuidanceAngularSpeed() * (1 + (1 - distance / TerminalRange) * 100);

    bool launching = _lifeTime < _def->LaunchGuidanceAngularTime();
    Vec3 wanted = launching ? CalculateStartDirection() : CalculateDirection();
    // An unguided shot turns towards its target point during the launch time, until a frame brings
    // no change. Then the flag is cleared for the rest of the flight and it goes straight.
    bool turnsToAim = _needCalculateDirection && launching && !engine::Same(wanted, _lastDirection);
    // Past the launch time only a guided shot reaches the last branch, so _target is set there.
    // Once that target is dead, the heading stays as it was.
    if (!IsGuided() && !turnsToAim)
        _needCalculateDirection = false;
    else if (launching || !_target->IsDead())
        _direction = wanted;
    _lastDirection = wanted;

    float speed = _actualSpeed * (_startSpeedCurve ? _startSpeedCurve->At(LaunchProgress()) : 1);
    Vec3 step = _direction.Normalized() * (speed * engine::Time::Delta);
    if (step != Vec3()) Place().SetPositionAndRotation(position + step, engine::LookRotation(_direction));
}

// Runs from 0 to 1 over the launch time: 0.5 of 2 seconds is 0.25. A launch time of 0 gives 1
// without dividing.
float Projectile::LaunchProgress() const {
    return _lifeTime < _def->LaunchGuidanceAngularTime() ? _lifeTime / _def->LaunchGuidanceAngularTime() : 1;
}

// Yields one frame's turn, not the full bearing: a rate of 30 and a frame of 0.02 seconds allow
// 0.6 at most. Unguided shots use the launch rate and the fixed point.
Vec3 Projectile::CalculateDirection() const {
    Vec3 goal = IsGuided() ? _target->Place().Position() : _targetPoint;
    float rate = IsGuided() ? _guidanceAngularSpeed : _def->LaunchGuidanceAngularSpeed();
    return engine::RotateTowards(Place().Forward(), (goal - Place().Position()).Normalized(),
                                 rate * engine::Time::Delta);
}

// Turns towards the result of CalculateDirection, which is limited itself, so the tighter of the
// two limits holds. An unguided shot therefore gains nothing from a curve value above 1.
Vec3 Projectile::CalculateStartDirection() const {
    float share = _launchGuidanceAngularSpeedCurve.IsEmpty() ? 1 : _launchGuidanceAngularSpeedCurve(LaunchProgress());
    return engine::RotateTowards(Place().Forward(), CalculateDirection(),
                                 share * _def->LaunchGuidanceAngularSpeed() * engine::Time::Delta);
}

void Projectile::UpdateProjectile() {
    if (MovementBehaviour == ProjectileMoveBehaviour::ADVANCEDMISSILE) _advancedMissile->DoUpdate();
    if (MovementBehaviour == ProjectileMoveBehaviour::SIMPLE) DoSimpleMove();
    // Measured between the two Places, not to the hull. It works for an unguided shot too, if that
    // has a target.
    if (_target && Distance(Place().Position(), _target->Place().Position()) <= _def->DetonateRadius())
        Hit(_def->DamageTargetInDetonateRadius() ? _target : nullptr);
}

void Projectile::DoSimpleMove() {
    float seconds = engine::Time::Delta;
    if (IsGuided() && FlyBehaviour == ProjectileFlyBehaviour::VERTICALLY && _verticallyDelay > 0) {
        _verticallyDelay -= seconds;
        Place().Turn({-45 * seconds, 0, 0});
    } else if (IsGuided()) {
        _direction = Place().Forward();
    }
    // The swing bends the path only while Fly steers from the nose; a shot whose _direction is
    // settled gets turned back to it.
    if (useSpiral) Place().Turn({0, std::sin(engine::Time::Game * sripalRamp) * seconds * sripalDest, 0});
}

// ---- looking for a hit

static Ref<ShipBase> VesselOf(const engine::Collider& collider) { return collider.Find<ShipBase>(); }

// Leaves out what belongs to the shooter, so that a shot can get clear of its own vessel. A
// trigger passes only with a TriggerForProjectile, and SearchRay relies on that when it calls the
// component.
bool Projectile::CanStrike(engine::Collider& collider) const {
    if (_shot.shooter && collider.Place().IsBelow(_shot.shooter->Place())) return false;
    if (collider.IsTrigger() && !collider.Find<TriggerForProjectile>()) return false;
    return !collider.Owner().HasTag("Ghost") && !collider.Owner().HasTag("Projectile");
}

void Projectile::SearchRay() {
    std::optional<Contact> contact = CastAlongStep();
    if (!contact) contact = FindOverlap();
    // Replaced only after the searches, because CastAlongStep measures its stretch from the old
    // position.
    Vec3 from = std::exchange(_lastRaycastPosition, Place().Position());
    if (!contact) return;

    engine::Collider& collider = *contact->collider;
    if (collider.IsTrigger()) collider.Find<TriggerForProjectile>()->externallCollision();
    _impactPoint =
        contact->swept ? NearestPointOnLine(from, Place().Position() - from, contact->point) : contact->point;
    if (collider.Owner().HasTag("Ground")) return KIll();
    // A burst near something names no vessel, so Hit leaves the harm to the explosive radius.
    Ref<ShipBase> ship = contact->swept ? nullptr : VesselOf(collider);
    if (!ship && !contact->swept) collider.Owner().Send("Damage", RollDamage()); // a shield, for one
    Hit(ship, ship && ship->ColliderIsDeckhouse(contact->collider));
}

// An unguided shot is given some width, unless something lies squarely ahead.
std::optional<Projectile::Contact> Projectile::CastAlongStep() const {
    auto lineTo = [this](Vec3 end) {
        return engine::Physics::Line(_lastRaycastPosition, end, SearchCollisionMask | GroundSearchCollisionMask,
                                     engine::Triggers::Hit, [this](engine::Collider& c) { return CanStrike(c); });
    };
    Vec3 position = Place().Position();
    // Looks ahead by the way of five frames: 10 units at speed 100 and 0.02 seconds a frame. If
    // something lies there, the thin line alone decides. The test is _guidanceEnabled, not
    // IsGuided, so a shot that merely lacks a target is not widened.
    if (!_guidanceEnabled && !lineTo(position + Place().Forward() * (_actualSpeed * 5 * engine::Time::Delta)))
        return SweepAlongStep();
    std::optional<engine::Hit> hit = lineTo(position);
    return hit ? std::optional(Contact{hit->collider, hit->point}) : std::nullopt;
}

// Depth is hard to judge on a screen, so such a shot hits a living vessel above or below it too.
std::optional<Projectile::Contact> Projectile::SweepAlongStep() const {
    constexpr Vec3 HalfColumn(0, 2000, 0);
    // The cast begins at the present position and looks as far ahead as the shot flew since the
    // last search.
    Vec3 position = Place().Position(), step = position - _lastRaycastPosition;
    float radius = _def->ProjectileRadius(), length = step.Length();
    if (radius <= 0 || length <= 0) return std::nullopt;
    auto alive = [this](engine::Collider& collider) {
        Ref<ShipBase> ship = VesselOf(collider);
        return CanStrike(collider) && !(ship && ship->IsDead());
    };
    // A burst needs real nearness, so a sphere replaces the tall column. Sonar is left out because
    // a burst reaches Hit without a vessel, and nobody would be revealed.
    bool bursts = _bulletAutodetonate && ShipCollisionBehaviour != CollisionBehaviour::Sonar;
    std::optional<engine::Hit> hit =
        bursts ? engine::Physics::Sphere(position, radius, step / length, length, SearchCollisionMask,
                                         engine::Triggers::Ignore, alive)
               : engine::Physics::Capsule(position + HalfColumn, position - HalfColumn, radius, step / length, length,
                                          SearchCollisionMask, engine::Triggers::Ignore, alive);
    return hit ? std::optional(Contact{hit->collider, hit->point, bursts}) : std::nullopt;
}

// Casts miss a hull that they begin in.
std::optional<Projectile::Contact> Projectile::FindOverlap() const {
    // Only enemy vessels with a player count, so an ally's hull around the projectile does not set
    // it off.
    std::vector<Ref<engine::Collider>> enemies = engine::Physics::Box(
        Place().Position(), Vec3(0.5f), {}, SearchCollisionMask, engine::Triggers::Ignore,
        [this](engine::Collider& collider) {
            Ref<ShipBase> ship = VesselOf(collider);
            return ship && ship->playerController && ship->TeamId() != _shot.team && CanStrike(collider);
        });
    if (enemies.empty()) return std::nullopt;
    return Contact{enemies.back(), enemies.back()->Place().Position()};
}

// ---- the end

void Projectile::Damage(int damage) {
    // At exactly 0 it still flies: 50 health outlast 50 damage, but not 51. It ends without Hit,
    // so one that is shot down hurts nobody.
    health -= damage;
    if (health < 0) KIll();
}

void Projectile::KIll() {
    constexpr float Loudness = 10;
    // Several paths lead here, and only the first call counts; otherwise the object would go back
    // to the pool twice.
    if (std::exchange(_isKilled, true)) return;
    Effects::Splash(Place().Position(), Loudness, _shot.shooter);
    Effects::Spawn(ExplosionSfx, ImpactPoint(), Place().Rotation());
    DestroyProjectile();
}

void Projectile::DestroyProjectile() {
    // Cut loose before the projectile goes, so that the trail outlasts it. With _trail empty, the
    // next AttachTrail cannot destroy it.
    if (Ref<engine::Object> trail = std::exchange(_trail, nullptr)) {
        trail->Place().SetParent(nullptr);
        trail->Find<TrailDestroyer>()->SetEnabled(true);
    }
    if (_camera) _camera->SetActive(false);
    _poolProjectile ? engine::Pool::Of("Projectiles").Return(&Owner()) : Owner().Destroy();
}

// ---- leading a target

Vec3 Projectile::FirstOrderIntercept(Vec3 shooterPosition, Vec3 shooterVelocity, float shotSpeed, Vec3 targetPosition,
                                     Vec3 targetVelocity, float interceptFactor) {
    // A target 80 away that crosses at 3 is met by a shot of speed 5 after 20 seconds: it has
    // moved 60, the shot 100. A factor of 0.5 aims 30 ahead instead.
    Vec3 velocity = targetVelocity - shooterVelocity;
    float time = FirstOrderInterceptTime(shotSpeed, targetPosition - shooterPosition, velocity);
    return targetPosition + velocity * (time * interceptFactor);
}

// The earliest time at which the shot has flown as far as the target is away; 0 when there is none.
float Projectile::FirstOrderInterceptTime(float shotSpeed, Vec3 targetRelativePosition, Vec3 targetRelativeVelocity) {
    float squaredSpeed = targetRelativeVelocity.LengthSquared();
    if (squaredSpeed < 0.001f) return 0;
    float a = squaredSpeed - shotSpeed * shotSpeed, b = 2 * Dot(targetRelativeVelocity, targetRelativePosition),
          c = targetRelativePosition.LengthSquared();
    // At equal speeds the square term vanishes, and the rest has a solution only if the target
    // comes closer, which b < 0 tells.
    if (std::abs(a) < 0.001f) return b < 0 ? -c / b : 0;
    float discriminant = b * b - 4 * a * c;
    if (discriminant < 0) return 0;
    float root = std::sqrt(discriminant), one = (-b + root) / (2 * a), other = (-b - root) / (2 * a);
    // A target faster than the shot can give two meetings, and the earlier counts. With one root
    // in the past the other is taken; with both, 0.
    return one > 0 && other > 0 ? std::min(one, other) : std::max({one, other, 0.f});
}

// The line has no ends, so the result can lie beyond the given stretch. For the x axis, (3, 4, 0)
// gives (3, 0, 0).
Vec3 Projectile::NearestPointOnLine(Vec3 linePoint, Vec3 lineDirection, Vec3 point) {
    Vec3 along = lineDirection.Normalized();
    return linePoint + along * Dot(point - linePoint, along);
}
