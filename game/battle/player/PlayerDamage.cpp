// Hits and deaths. The shooter's client decides a hit and tells everybody; each applies it to its own copy a frame
// later, and the client that simulates the vessel announces its death.
#include "engine/maths/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collision.h"
#include "engine/sound/Sound.h"
#include "game/analytics/BrawlStatsHolder.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/effects/Effects.h"
#include "game/battle/hud/frame/UIDeathInfoDisplay.h"
#include "game/battle/hud/frame/UIObserver.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/hud/ship/UIDamageEffect.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/sonar/PlayerVisibilityController.h"
#include "game/battle/sonar/RadialSonarController.h"
#include "game/battle/targeting/AttackSectorDisplay.h"
#include "game/battle/targeting/PlayerAttackerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipId.h"
#include "game/core/EventManager.h"

using namespace participants;

namespace {

// Amounts come from other clients, and end up as whole numbers. False also for what is no number.
bool IsSoundDamage(float amount) { return std::abs(amount) < 1e8f; }

} // namespace

// Runs on the client that saw the hit and sends two calls: DealDamage goes to the dealer's view
// for its score, Hit goes to this vessel's view for the damage itself. No health changes here.
// DealDamage receives originViewId as the target and enemyViewId as the source. A negative
// enemyViewId means there is no separate enemy, so the view is looked up by originViewId instead;
// if none is found, only Hit is sent.
void PlayerController::OnHit(float damageAmount, int16_t weaponId, int16_t projectileId, Vec3 damagePoint,
                             int originViewId, int enemyViewId, bool damageFromMainWeapon, bool isCritical,
                             bool isAOE) {
    if (Ref<NetworkView> dealer = _rooms->Find(enemyViewId < 0 ? originViewId : enemyViewId))
        dealer->Call("DealDamage", rooms::Receivers::All, damageAmount, originViewId, enemyViewId);
    _view->Call("Hit", rooms::Receivers::All, damageAmount, weaponId, projectileId, damagePoint, originViewId,
                enemyViewId, isCritical, isAOE);
    // Main weapon statistics are local, so they count only when the player of this client is the
    // one who dealt the hit.
    if (GlobalPlayer && GlobalPlayer->ViewId() == enemyViewId && GlobalPlayer->_brawlStatsHolder)
        GlobalPlayer->_brawlStatsHolder->OnProjectileHit(damageFromMainWeapon);
}

void PlayerController::OnEnemyHited(float) {
    if (IsMine() && _shipHud) _shipHud->OnHitTarget();
}

void PlayerController::DealDamage(float damageAmount, int targetViewId, int sourceViewId) {
    // The call reaches the dealer's copies on other clients too, but only the owner may add to the
    // score, or one hit would count several times. Damage to oneself earns nothing: target 12 and
    // source 12 return here.
    if (!IsMine() || targetViewId == sourceViewId || sourceViewId != ViewId() || !IsSoundDamage(damageAmount)) return;
    AddHashtableScore(CustomProperties::TOTAL_DAMAGE_DEALT, damageAmount);
    AddHashtableScore(CustomProperties::MISSLES_DAMAGE_COUNT, 1);
}

void PlayerController::Hit(float damageAmount, int16_t weaponId, int16_t projectileId, Vec3 damagePoint, int,
                           int enemyViewId, bool isCritical, bool isAOE) {
    // A bad amount or point is dropped before the routine starts, so it reaches neither the score
    // nor the health.
    if (!IsSoundDamage(damageAmount) || !rooms::Value(damagePoint).IsFinite()) return;
    StartRoutine(Hit_cr(damageAmount, weaponId, projectileId, damagePoint, enemyViewId, isCritical, isAOE));
}

engine::Routine PlayerController::Hit_cr(float damageAmount, int16_t weaponId, int16_t projectileId, Vec3 damagePoint,
                                         int enemyViewId, bool isCritical, bool isAOE) {
    co_await engine::NextFrame();
    // The sign is dropped and a highlighted vessel takes more: with a multiplier of 1.5, an amount
    // of -40 becomes 60.
    float amount = std::abs(damageAmount) * (isHighlighted ? _highligtDamageMultiplier : 1);
    // Counted before the damage is applied, so the killing hit still goes into the total in full,
    // while hits on a vessel already dead do not.
    if (IsMine() && !IsDead()) AddHashtableScore(CustomProperties::TOTAL_DAMAGE_TAKEN, amount);
    _lastAttackTime = engine::Time::Game;
    Ref<PlayerController> attacker = FindPlayerController(enemyViewId);
    if (attacker) _attackerController->AddAttacker(attacker);
    _visibilityController->NotifyDamageReceived();

    // A hit that arrives before the ship exists, or during a lost connection, waits here and is
    // applied later rather than lost. The score, the attacker list and the visibility were already
    // updated above.
    co_await engine::Until([this] { return _ship && !MultiplayerBehaviour::Instance()->disconnected; });
    ProjectileDamage damage(amount, weaponId, projectileId, attacker, 0, 1, enemyViewId, damagePoint);
    damage.IsCritical = isCritical; // the shooter has rolled
    damage.IsAOE = isAOE;
    // The health has to drop before DamageLocallyEffect, which asks IsDead() to decide whether
    // this hit was the last.
    _ship->Fireable()->DamageLocally(damage);
    DamageLocallyEffect(weaponId, projectileId, enemyViewId, false);
}

void PlayerController::DamageLocallyEffect(int16_t weaponId, int16_t projectileId, int enemyViewId, bool isReconnect) {
    // The cached ids name the latest hit and freeze once death has been triggered, so a late shot
    // can neither replace the killer nor run the sequence twice. OnDeathCr falls back on them when
    // this copy has not died by itself.
    if (!_isDeathTriggered) {
        weaponIdCached = weaponId;
        projectileIdCached = projectileId;
        enemyViewIdCached = enemyViewId;
        if (IsDead()) RunDeathSequence(weaponId, projectileId, enemyViewId, isReconnect);
    }
    if (!IsGlobalPlayer()) return;
    Utilities::ShakeCamera(1, Vec3(1.5f), Vec3(0.3f), 0.1f, 20, 0, 1);
    if (Ref<PlayerController> attacker = FindPlayerController(enemyViewId)) _damageHud->AddDamage(attacker, 1);
}

// Reached from a hit that leaves the vessel dead, or from OnDeathCr when the owner's announcement
// comes first. Both callers test _isDeathTriggered, which is set before anything else so that
// nothing called below can start a second death.
void PlayerController::RunDeathSequence(int16_t weaponId, int16_t projectileId, int enemyViewId, bool isReconnect) {
    _isDeathTriggered = true;
    _killerViewId = enemyViewId;
    OnPlayerDead();
    GlobalOnPlayerDead(this);
    // A death replayed on reconnect costs no further life.
    if (!isReconnect) _livesCount--;
    if (IsGlobalPlayer()) ShowKiller(FindPlayerController(enemyViewId), projectileId);
    _statusController->ClearAllStatuses();

    // Only the simulating client announces the death; other copies that reach this point by their
    // own count stay silent and wait for OnDeath.
    if (_isMyBot || IsGlobalPlayer() || IsOffline()) _view->Call("OnDeath", rooms::Receivers::All);
    // For bots and offline play this client hands out the rewards itself. An online player's own
    // client raises an event instead, and opens the observer at once if that was the last life,
    // for example when the count went from 1 to 0.
    if (_isMyBot || IsOffline()) {
        DispatchKillRewards(weaponId, enemyViewId, projectileId);
    } else if (IsMine()) {
        if (_livesCount == 0) OpenObserver(RespawnDelay);
        if (!isReconnect) RaiseDeathEvent(); // the master has credited what happened while the player was away
    }
}

void PlayerController::ShowKiller(const Ref<PlayerController>& attacker, int16_t projectileId) {
    auto observer = UIPanelsBehaviour::Instance->GetPanel("UIObserver")->panelGameObject->Find<UIObserver>();
    const Ref<UIDeathInfoDisplay>& card = observer->GetDeathInfoDisplay();
    card->Owner().SetActive(!!attacker); // a rock, or a bot that has left: the card still names the last killer
    if (!attacker) return;
    card->Setup(attacker->GetNickName(), attacker->GetShipName(), projectileId, attacker->GetRank(),
                attacker->GetSubmarineLevel(attacker->Captain()));
}

// Needs _killerViewId, which RunDeathSequence sets first. The slot details travel packed into a
// single long.
void PlayerController::RaiseDeathEvent() {
    SlotInfo death{.killerViewId = _killerViewId, .shipId = _ship->Find<ShipId>()->GetShipID(), .destroyed = true};
    RaiseEvent(Death, MultiplayerBehaviour::Instance()->killEventId, {{"si", death.ToLong()}});
}

void PlayerController::OnDeath() { StartRoutine(OnDeathCr()); }

engine::Routine PlayerController::OnDeathCr() {
    // Hit_cr also waits a frame, so a final hit that came just ahead of the announcement can still
    // be applied first. On the announcing client the sequence has already run, and the block below
    // is skipped.
    co_await engine::NextFrame();
    if (_ship && !_isDeathTriggered && !IsMine()) { // this copy had a little more health left than the real one
        _ship->Fireable()->SetHealth(0);
        RunDeathSequence(weaponIdCached, projectileIdCached, enemyViewIdCached, false);
    }
    if (IsGlobalPlayer()) {
        _radialSonar->SetVisible(false);
        _attackSectorDisplay->Owner().SetActive(false);
        Keldrath::GameStatistics::OnShipDestroyed(_submarineId);
    }
    _isSpawned = false;
    if (IsMine()) ReportDeathToPlugin();
    _shouldBotShipBeSpawned = true;
    if (IsGlobalPlayer()) {
        OpenObserver(RespawnDelay);
        _shipHud->ResetAimingState();
        if (!IsRound(S::RoundType::TQ_MISSION)) _services->statistics->AddStatisticValue("DEATHS", 1);
    } else if (_isMyBot && !IsOffline()) {
        // An online bot gets its next ship from the client that simulates it, after RespawnDelay.
        // Offline bots take no part in this and raise EnemyDestroyed instead.
        StartPendingSpawn(WaitAndSpawnNextBotShip(RespawnDelay));
    }
    if (IsBot() && IsOffline()) EventManager::TriggerEvent("EnemyDestroyed");

    // The wreck tumbles and sinks.
    _rigidbody->SetUseGravity(true);
    // The drag is set to zero right after, so a zero read here would be our own. With a drag of 2,
    // the first death saves 2 and a second one before it is restored leaves that 2 in place.
    if (_rigidbody->AngularDrag() != 0) angularDragSaved = _rigidbody->AngularDrag();
    _rigidbody->SetAngularDrag(0);
    _rigidbody->AddTorque(engine::Random::Shared().OnSphere() * 8, engine::Impulse);
    _spawnedShipsChanged();
}

void PlayerController::ReportDeathToPlugin() {
    SetLocalPlayerState();
    // The local player state is set in either case; the messages below go out only when the config
    // turns the plugin on.
    if (!_services->config->VelkarisUsePhotonPlugin) return;
    GlobalOnLocalDeathReport(this);
    PhotonServerUtils::Send(&PluginMessage::ReportDeath, {.PhotonViewId = ViewId(), .Team = GetTeam()});
    Ref<S::SubmarineDef> def = _services->definitions->SubmarineDefDict.GetOr(_submarineId, nullptr);
    // The team sent is that of the vessel that died. An unknown submarine id still sends the
    // message, with a score of 0.
    PhotonServerUtils::Send(&PluginMessage::ReportSubmarineKillScores,
                            {.Team = GetTeam(), .Scores = def ? def->SurvivalKillScore : 0});
}

void PlayerController::OnCollisionEnter(const engine::Collision& collision) {
    if (IsDead()) return; // the wreck that is seen is an effect, and lies elsewhere
    _visibilityController->NotifyCollision();
    _movement->OnCollision();
    // Two boats that meet both come here, and one crash is heard.
    auto other = collision.Object()->Find<PlayerController>();
    // The lower view id plays the sound: of boats 3 and 7, only 3 does. Anything that is not a
    // player has no such partner, so the sound plays without a comparison.
    if (!other || ViewId() < other->ViewId()) engine::Sound::PlayAt("submarine_collision", Place().Position());
}

void PlayerController::RegisterSplash(Vec3 position, float Intensity) {
    // One NaN or infinite value is enough to drop the splash.
    if (rooms::Value(position).IsFinite() && std::isfinite(Intensity)) Effects::Splash(position, Intensity, this);
}
