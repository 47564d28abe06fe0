/*
 * Keeps the health of a hull and passes each change of it through `SetHealth`, which updates the
 * share, then the fires, and last reports a loss. `Damage` only raises `OnHit`, while
 * `DamageLocally` takes the points off and books them to the shooter. Regeneration also goes
 * through `SetHealth` and then reduces what the shooters are credited with. Once `_isDead` is set,
 * health stays at 0 until `ResetHealth` or `SetIsDead` clears the flag.
 */
#include "game/battle/vessels/FireableBase.h"

#include "engine/maths/Maths.h"
#include "engine/render/ParticleSystem.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/net/rooms/RoomClient.h"
#include "sharedlogic/modules/TutorialModule.h"

COMPONENT(FireableBase, FIELD(CriticalSfxObject, "criticalSfxObject"), FIELD(HealthMax, "healthMax"),
          FIELD(CriticalStateProcent, "criticalStateProcent"), FIELD(ResetOnStart, "resetOnStart"),
          FIELD(RegenerationEnable, "regenerationEnable"), FIELD(RegenerationTime, "regenerationTime"),
          FIELD(RegenerationProcTime, "regenerationProcTime"), HANDLER(DbgPrintDamagers))

void FireableBase::OnEnabled() {
    if (RegenerationEnable) StartRegeneration();
}

void FireableBase::OnStarted() {
    if (ResetOnStart && !_isDead) ResetHealth(); // a hit may have come before the first frame
    // The reset above found no fires yet. Collecting them sets each one by the health as it is
    // now.
    CollectFires();
    _damageDealers.clear();
}

void FireableBase::SetPlayerController(const Ref<PlayerController>& player) {
    _playerController = player;
    // The player must have its ship by now. Its stats change the maximum, not the present health.
    player->Ship()->OnStatsSet.Subscribe(this, &FireableBase::OnStatsSet);
    bool learning = Service<RoomClient>()->IsOffline() && player->IsGlobalPlayer() &&
                    !_tutorialModule->IsTutorialCompleted(TutorialType::battle);
    // Heals an offline learner even where `RegenerationEnable` is off. If the routine already
    // runs, no second one starts.
    if (learning) StartRegeneration();
}

void FireableBase::OnStatsSet(const RuzivevedOtats& stats) { HealthMax = engine::RoundToInt(stats.Health); }

Ref<ShipBase> FireableBase::ShipRef() const { return Find<ShipBase>(); }

// ---- health

void FireableBase::SetHealth(int value) {
    // Taken before the clamp: with 30 points left and 50 taken off, the loss is 50 though health
    // stops at 0. Floats keep the difference of two large integers from overflowing.
    float loss = static_cast<float>(_realHealth) - static_cast<float>(value);
    // At least 1, because the share is divided by it and the clamp needs an upper end that is not
    // below 0.
    int most = std::max(HealthMax, 1);
    _realHealth = std::clamp(value, 0, _isDead ? 0 : most);
    CurrHPNormalized = static_cast<float>(_realHealth) / static_cast<float>(most);
    UpdateFires();
    // Comes last, so that listeners see the new health. Healing makes the loss negative and
    // reports nothing.
    if (loss > 0) OnDamage(loss);
}

void FireableBase::OnDamage(float dmg) {
    OnDamageEvent(dmg);
    Ref<ShipBase> ship = ShipRef();
    if (_realHealth > 0) {
        CheckCriticalState();
        ship ? ship->Damage_OnDamage(dmg) : void(Owner().Send("OnDamageEvent", dmg));
    } else if (!_isDead) {
        // Further fatal hits find the flag set and do not report the death again. A hull without a
        // ship sends a message to its own object instead.
        ship ? OnDeath() : void(Owner().Send("OnDeathEvent"));
        _isDead = true;
    }
}

void FireableBase::ResetHealth() {
    // Has to come before `SetHealth`, which would hold a dead hull at 0.
    _isDead = false;
    SetHealth(HealthMax);
    _damageDealers.clear();
    CheckCriticalState();
    ResetFires();
}

float FireableBase::ForecastedHealthPercent() const {
    // With 12000 of 20000 points and 4000 still to heal, the forecast is 0.8.
    return engine::Clamp01((HealthToHeal + static_cast<float>(_realHealth)) / static_cast<float>(HealthMax));
}

// ---- hits

void FireableBase::Damage(const ProjectileDamage& dmg, bool isForce, bool damageFromMainWeapon) {
    // Force lifts only the check for allies. A hull without a player ignores the hit even so, and
    // the shooter must be known.
    if (!_playerController || (!isForce && _playerController->IsAllyForViewId(dmg.SourceViewId))) return;
    if (!dmg.SourcePlayerController) return Log::Warning("TODO: Handle null damage dealer");
    OnHit(dmg.Value, dmg.WeaponIndex, dmg.ProjectileIndex, dmg.DamagePoint, _playerController->ViewId(),
          dmg.SourceViewId, damageFromMainWeapon, dmg.IsCritical, dmg.IsAOE);
}

void FireableBase::DamageLocally(const DamageBase& dmg) {
    constexpr float Most = 1e9f; // the value may come from another client, and must fit an integer
    // Clamped before the cast, since converting a float that does not fit an integer is undefined.
    int points = static_cast<int>(std::clamp(dmg.Value, -Most, Most));
    SetHealth(_realHealth - points);
    UpdateDamageDealersInfo(dmg.SourceViewId, points);
    // Raised last, when both the health and the list of dealers include this hit.
    ShipDamage(_playerController, dmg);
}

void FireableBase::UpdateDamageDealersInfo(int sourceViewId, int dmgValue) {
    // Each shooter has one entry that adds up all hits. A negative id never gets one.
    auto dealer = std::ranges::find(_damageDealers, sourceViewId, &DamageDealer::OwnerId);
    if (dealer != _damageDealers.end())
        dealer->DamageDone += static_cast<float>(dmgValue);
    else if (sourceViewId >= 0)
        _damageDealers.push_back({static_cast<float>(dmgValue), sourceViewId});
}

std::vector<DamageDealerData> FireableBase::GetDamageDealersData() const {
    std::vector<DamageDealerData> dealers;
    // 3000 points of a hull with 20000 give a share of 0.15.
    for (const DamageDealer& dealer : _damageDealers)
        dealers.push_back({dealer.OwnerId, dealer.DamageDone, dealer.DamageDone / static_cast<float>(HealthMax)});
    return dealers;
}

void FireableBase::DbgPrintDamagers() const {
    if (_damageDealers.empty()) Log::Info("No damage dealers");
}

// ---- fires

void FireableBase::CollectFires() {
    if (!CriticalSfxObject) return;
    CriticalSfxObject->SetActive(true);
    for (engine::Transform* child : CriticalSfxObject->Place().Children())
        if (Ref<engine::ParticleSystem> fire = child->Find<engine::ParticleSystem>()) {
            fire->Stop();
            fire->Clear();
            _fireParticles.push_back(fire);
        }
    UpdateFires();
}

// Of N fires, the first burns below one Nth of the hull, the last after any loss.
void FireableBase::UpdateFires() {
    // With four fires the limits are 0.25, 0.5, 0.75 and 1, so at a share of 0.6 the last two
    // burn. At exactly 1 none does.
    auto count = static_cast<float>(_fireParticles.size());
    float number = 0;
    for (const Ref<engine::ParticleSystem>& fire : _fireParticles)
        CurrHPNormalized < ++number / count && !_isDead ? fire->Play() : fire->Stop();
}

void FireableBase::ResetFires() {
    for (const Ref<engine::ParticleSystem>& fire : _fireParticles) fire->Stop();
}

// ---- regeneration

void FireableBase::StartRegeneration() {
    if (_regeneration.Done()) _regeneration = StartRoutine(Regenerate());
}

engine::Routine FireableBase::Regenerate() {
    while (true) {
        // The wait stands first, so that a dead or full hull, which skips the rest, still waits in
        // each round.
        co_await engine::Seconds(RegenerationTime);
        if (_isDead || _realHealth >= HealthMax) continue;
        // At the defaults a step is 0.05 of 20000, so 1000 points. `SetHealth` cuts what goes
        // beyond the maximum, but the dealers are charged the whole step.
        int healed = static_cast<int>(RegenerationProcTime * static_cast<float>(HealthMax));
        SetHealth(_realHealth + healed);
        AgeDamageDealers(healed);
    }
}

// Damage that has healed earns no assist.
void FireableBase::AgeDamageDealers(int healed) {
    // Also guards the division by the number of dealers.
    if (_damageDealers.empty()) return;
    // Whole points: 1000 healed among three dealers takes 333 from each. One who had done 300
    // drops out, and the 33 left over are not charged to the others.
    int share = healed / static_cast<int>(_damageDealers.size());
    for (DamageDealer& dealer : _damageDealers) dealer.DamageDone -= static_cast<float>(share);
    std::erase_if(_damageDealers, [](const DamageDealer& dealer) { return dealer.DamageDone <= 0; });
}
