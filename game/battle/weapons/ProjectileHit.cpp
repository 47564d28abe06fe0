// What a projectile does when it arrives.
#include "engine/maths/Maths.h"
#include "engine/maths/Random.h"
#include "game/battle/effects/TimeOutDestroy.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/battle/sonar/PlayerVisibilityController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/MathUtils.h"
#include "game/battle/weapons/Projectile.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

// One roll serves both the direct hit and the blast, so they are critical together. A vessel
// struck by sonar does not count as a direct hit: it is revealed and can still be caught in the
// blast.
void Projectile::Hit(const Ref<ShipBase>& ship, bool deckhouse) {
    if (_isKilled) return;
    ProjectileDamage damage = RollDamage();
    bool direct = ship && ShipCollisionBehaviour == CollisionBehaviour::Damage;
    if (direct)
        ApplyShipDamage(*ship, damage, deckhouse);
    else if (ship)
        ApplySonarHit(*ship);
    if (_def->ExplosiveRadius() >= 1 && (!direct || _def->DamagesEveryoneInExplRadius()))
        ProcessRadiusDamage(damage, direct ? ship : nullptr);
    // Has to come before KIll, because fragments start from the Place of this projectile, which
    // KIll gives back.
    if (!ship) ProcessSpewer();
    KIll();
}

// A detonation by distance or at the end of the range has no point of contact, so the position
// serves.
Vec3 Projectile::ImpactPoint() const { return _impactPoint.value_or(Place().Position()); }

// Weapon 20 and projectile 80 at a multiplier of 1.5 make 150, and a MainWeapon of 1.2 makes that
// 180 on the shooter's client. Elsewhere the upgrades are left out, and DealDamage returns at once
// there. Each call rolls anew for a critical hit.
ProjectileDamage Projectile::RollDamage() const {
    const RuzivevedOtats& stats = _shot.stats;
    float upgrades = !_shot.isMine ? 1 : _shot.fromGun ? stats.SecondWeapon : stats.MainWeapon;
    float value = upgrades * (_shot.damageMultiply * static_cast<float>(_shot.weaponDamage + _def->Damage()));
    return {value,
            _shot.weaponIndex,
            _pseudoDefinitions->GetProjectileIndex(_def->Id()),
            _shot.shooter,
            _def->CritChance() * stats.CritChanceBonus + _shot.addictiveCritChance,
            _def->CritMultiplier() * stats.CritMultiplierBonus,
            _shot.viewId,
            ImpactPoint()};
}

// ---- one vessel

void Projectile::ApplySonarHit(ShipBase& ship) const {
    if (ship.playerController) ship.playerController->VisibilityController()->NotifySonarHit();
}

void Projectile::ApplyShipDamage(ShipBase& ship, ProjectileDamage damage, bool deckhouse) {
    if (ship.IsDead()) return LeavePostEffect(ship);
    // Independent of the damage below: the status is decided on the victim's client, the damage to
    // a player on the shooter's.
    ApplyStatus(ship);
    // Each type except Light counts as heavy, and a vessel without a definition keeps the plain
    // value.
    if (Ref<SubmarineDef> design = Service<Definitions>()->SubmarineDefDict.GetOr(ship.ShipID, nullptr))
        damage.Value *=
            design->BoatType == SubmarineType::Light ? _def->WeaponDmgMulLightBoats() : _def->WeaponDmgMulHeavyBoats();
    damage.Value = engine::Round(damage.Value);
    const Ref<PlayerController>& victim = ship.playerController;
    // The factor is added, so only a negative one reduces: -0.25 turns 100 into 75. It follows the
    // rounding, so fractions can return.
    if (victim) damage.Value += damage.Value * victim->ModuleBuff()->UltimateIncomingDamageReduce;

    engine::Object& object = ship.Owner();
    if (object.HasTag("CapturePoint") || object.HasTag("Ghost") || object.HasTag("Projectile")) return;
    if (!object.HasTag("Ship"))
        object.Send("Damage", damage);
    else if (victim)
        DealDamage(*victim, damage, deckhouse);
    LeavePostEffect(ship);
}

void Projectile::ApplyStatus(ShipBase& ship) const {
    // An override replaces the status and its chance, while duration and value still come from the
    // projectile.
    bool overridden = _shot.shooter && !_shot.statusOverride.IsNullOrEmpty();
    const String& status = overridden ? _shot.statusOverride : _def->StatusId();
    const Ref<PlayerController>& victim = ship.playerController;
    if (status.IsNullOrEmpty() || !victim || !victim->IsMine() || !victim->PlayerStatusController()) return;
    float chance = overridden ? _shot.statusOverrideChance : _def->StatusChance();
    victim->PlayerStatusController()->TryApplyStatus(status, _def->StatusDuration(), chance, _def->StatusValue(),
                                                     _shot.shooter);
}

void Projectile::LeavePostEffect(ShipBase& ship) const {
    if (!hasPostSfx || !postEffectSfx) return;
    Ref<engine::Object> effect =
        postEffectSfx->Copy({.parent = &ship.Owner(), .position = ImpactPoint(), .rotation = Place().Rotation()});
    // This copy did not come from a pool, so its timer must not hand it to one.
    if (Ref<TimeOutDestroy> timer = effect->Find<TimeOutDestroy>()) timer->SetPooling(false);
    Log::Info("Post fireSfx");
}

void Projectile::DealDamage(PlayerController& target, const ProjectileDamage& damage, bool deckhouse) {
    // Every client but the shooter's stops here, so a hit that each of them sees hurts once.
    if (!_shot.isMine || target.IsInvulnerable() || target.GetTeam() == _shot.team || target.IsDead()) return;
    target.Ship()->Fireable()->Damage(damage, false, _shot.fromMainWeapon);
    if (_shot.shooter) _shot.shooter->OnEnemyHited(damage.Value);
    // Damage counts even without a shooter, but achievements and rewards are for the local player
    // alone.
    if (!_shot.shooter || !_shot.shooter->IsGlobalPlayer()) return;
    // The first match wins, so the blast of a torpedo still counts as a torpedo hit.
    MiniAchievementsController::GiveAchievement(_def->IsTorpedo() ? MiniAchivements::main_torpedo_hit
                                                : damage.IsAOE    ? MiniAchivements::aux_torpedo_hit_explosive
                                                : deckhouse       ? MiniAchivements::aux_torpedo_hit_head
                                                                  : MiniAchivements::aux_torpedo_hit_body);
    if (RewardTracker::instance) RewardTracker::instance->AddTotalDamage(static_cast<int>(damage.Value));
}

// ---- all around

void Projectile::ProcessRadiusDamage(const ProjectileDamage& damage, const Ref<ShipBase>& skipped) {
    if (!_shot.isMine) return;
    bool curved = !_explosionDamageCurve.IsEmpty() && _def->DamagesEveryoneInExplRadius();
    for (const Ref<PlayerController>& player : PlayerController::PlayerList) {
        if (!player || player->IsDead() || player->Ship() == skipped || player->GetTeam() == _shot.team) continue;
        // Runs from 0 at the hull to 1 at the rim. A distance of 20 in a radius of 50 gives 0.4,
        // so without a curve 100 damage becomes 60.
        float outwards = player->Ship()->MinDistanceToShip(ImpactPoint()) / static_cast<float>(_def->ExplosiveRadius());
        if (outwards > 1) continue;
        // Each player gets a fresh copy, or one player's share would shrink the next one's.
        ProjectileDamage share = damage;
        share.IsAOE = true;
        share.Value *= curved ? _explosionDamageCurve(outwards) : 1 - outwards;
        ApplyShipDamage(*player->Ship(), share, false);
    }
}

// Fragments inherit the Shot, so they hurt on behalf of the same shooter and weapon. One whose own
// definition has a SpewerAmount can break up again.
void Projectile::ProcessSpewer() {
    if (_def->SpewerAmount() < 1 || !_shot.shooter) return;
    Ref<ProjectileDef> def = _pseudoDefinitions->GetProjectileDef(_def->SpewerProjectileDefId());
    if (!def) return Log::Error("There is no def for projectile: {}", _def->SpewerProjectileDefId());
    Vec3 position = Place().Position();
    for (Vec3 direction : SpewerDirections()) {
        Ref<Projectile> fragment = Spawn(def->PrefabId(), _poolProjectile, position, engine::LookRotation(direction));
        if (!fragment) return;
        // Set after Spawn, which has just put the template's value back.
        fragment->ShipCollisionBehaviour = ShipCollisionBehaviour;
        // The target point lies straight ahead of the fragment, so the launch phase has nothing to
        // turn.
        fragment->Launch(_shot, def, nullptr, position + direction * def->FireRange(), 1);
        // Must follow Launch, which switches guidance on. It also gives fragments the wide search
        // of SweepAlongStep.
        fragment->ForceDisableGuidance();
    }
}

std::vector<Vec3> Projectile::SpewerDirections() const {
    engine::Random& random = engine::Random::Shared();
    int count = _def->SpewerAmount();
    auto cone = [&](float degrees) {
        // A random roll about the line of flight varies where the rings begin and leaves the axis
        // alone.
        Quat axes = Place().Rotation() * Quat::About(Vec3::Forward(), static_cast<float>(random.Range(0, 360)));
        return MathUtils::SampleUniformlyWithinCone(degrees * Radians, count, axes * Vec3::Up(), axes * Vec3::Forward(),
                                                    axes * Vec3::Right());
    };
    switch (_def->SpewerSpawnDistr()) {
    // ProcessSpewer has ruled out counts below 1; a negative one would become a huge size here.
    case SpewerSpawnDistribution::Linear: return std::vector(static_cast<size_t>(count), Place().Forward());
    // The angle is measured from the axis, so 15 opens a cone 30 degrees wide.
    case SpewerSpawnDistribution::ConeNarrow: return cone(15);
    case SpewerSpawnDistribution::ConeMiddle: return cone(30);
    case SpewerSpawnDistribution::ConeWide: return cone(60);
    case SpewerSpawnDistribution::Spherical:
        Quat axes = random.Rotation();
        return MathUtils::SampleUniformlyWithinConeSpherical(count, axes * Vec3::Up(), axes * Vec3::Forward(),
                                                             axes * Vec3::Right());
    }
    return {};
}
