/*
 * Takes a vessel through its life in a battle and its quieter one in the hangar.
 * SetPlayerController ties the participant's spawn and death events to Respawn and Death, and
 * Initialize then readies health bar, weapon meshes and fires. Each frame sways the model and,
 * once there is a participant, looks for watchers and feeds the visuals. In the main menu,
 * enabling the boat instead follows module changes and dresses it. The hardpoint system is found
 * only outside the main menu, so the code here tests it before use.
 */
#include "game/battle/vessels/ShipBase.h"

#include "engine/core/Time.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/effects/Effects.h"
#include "game/battle/effects/TavrinMeshCombiner.h"
#include "game/battle/level/ZYV_Scene.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/vessels/BoatCustomizationBattleCtx.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/battle/vessels/visuals/ShipAnimation.h"
#include "game/battle/vessels/visuals/ShipBurningDeath.h"
#include "game/battle/vessels/visuals/ShipDeathEffect.h"
#include "game/battle/vessels/visuals/ShipEngine.h"
#include "game/battle/vessels/visuals/ShipVisibility.h"
#include "game/battle/vessels/visuals/ShipVisualController.h"
#include "game/battle/weapons/Projectile.h"
#include "game/core/Utilities.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

COMPONENT(ShipBase, FIELD(ShipID, "shipID"), FIELD(ShipClass, "shipClass"),
          FIELD(ShipBattleMovement, "shipBattleMovement"), FIELD(VisualMesh, "visualMesh"), FIELD(ShipHull, "shipHull"),
          FIELD(EmblemMesh, "emblemMesh"), FIELD(optimizeCollider), FIELD(ShipAnimation, "shipAnimation"),
          FIELD(ShipEngine, "shipEngine"), FIELD(ShipVisibility, "shipVisibility"), FIELD(Chunk, "chunk"),
          FIELD(DeathSfx, "deathSfx"), FIELD(ShipDreifSensivity, "shipDreifSensivity"),
          FIELD(MovementXBodyRotationAngleMax, "movementXBodyRotationAngleMax"),
          FIELD(MovementXBodyRotationSmooth, "movementXBodyRotationSmooth"), FIELD(CheckAllDamages, "checkAllDamages"),
          FIELD(ChackAllDamagesSystemTime, "chackAllDamagesSystemTime"), FIELD(_deckhouseColliders),
          FIELD(_torpedoCamMesh), FIELD(_torpedoCamMesh_tail), FIELD(_visualController),
          FIELD(_primaryWeaponFirePointsRoot), FIELD(_secondaryWeaponFirePointsRoot), HANDLER(SetVisible))

// ---- identity and stats

const String& ShipBase::DisplayName() {
    // Looked up once and then kept. Without a localization service the cache stays empty, and the
    // next call tries again.
    if (_cachedDisplayName.IsNullOrEmpty())
        if (Service<ILocalization> texts; texts) _cachedDisplayName = texts->Get("Ships/" + ShipID);
    return _cachedDisplayName;
}

// Needs a participant, for which it does not test, so a boat in the hangar must not be asked.
int ShipBase::TeamId() const { return playerController->GetTeam(); }

void ShipBase::SetStats(const RuzivevedOtats& stats) {
    _stats = stats;
    // Stats() already gives the new values when the handlers run, while MaxSpeed() still answers
    // from the old pair.
    OnStatsSet(_stats);
    MaxHorizontalSpeed = _stats.Speed;
    MaxVerticalSpeed = _stats.VerticalSpeed;
}

const Ref<FireableBase>& ShipBase::Fireable() const {
    // Searched for on first use, hence the mutable field. A search that finds nothing is repeated
    // at the next call.
    if (!_fireable) _fireable = Find<FireableBase>();
    return _fireable;
}

std::vector<String> ShipBase::GetDefaultEquimpent() {
    // SetPlayerController leaves the row unread in the main menu, so it is fetched here when still
    // absent.
    if (!ShipDef) ShipDef = _defs->GetShipDef(ShipID);
    return ShipDef->TurretWeaponIds();
}

float ShipBase::GetSpeed() const {
    // The movement gives a share of the top speed: 0.5 with a top speed of 20 makes 10.
    return playerController ? playerController->Movement()->GetNormalizedShipSpeed() * MaxHorizontalSpeed : 0;
}

float ShipBase::GetInterceptSpeed() const {
    // The condition covers both halves of the "or": no participant, or the global player, leads to
    // GetSpeed, which turns a missing participant into 0. GetInterceptDelta is therefore reached
    // only with a participant at hand.
    return !playerController || playerController->IsGlobalPlayer() ? GetSpeed() : playerController->GetInterceptDelta();
}

void ShipBase::Movement_SetShipPosition(Vec3 position) { Place().SetPosition(position); }

static float SizeReachAt(std::initializer_list<float> table, auto kind) {
    // A negative kind becomes a huge index through the cast, so it gets 1 just like a kind beyond
    // the end of the table.
    auto index = static_cast<size_t>(kind);
    return index < table.size() ? table.begin()[index] : 1;
}

float ShipBase::CalculateSizeReach() {
    // The entries follow the order of ShipBattleMovementType, not size: FIGHTER 0.5, CAPITAL 0.01,
    // CORVETE 0.8, FRIGATE 0.05. A new enumerator in the middle would shift them.
    return _sizeReachMultiplier = SizeReachAt({0.5f, 0.01f, 0.8f, 0.05f}, ShipBattleMovement);
}

float ShipBase::CalculateSizeReachByDisplayClass() {
    // Overwrites the multiplier that CalculateSizeReach sets, so the later call of the two wins.
    // Initialize uses the other one.
    return _sizeReachMultiplier = SizeReachAt({0.8f, 0.8f, 0.6f, 0.6f, 0.4f, 0.3f, 0.4f}, _shipDisplayClass);
}

// ---- life

void ShipBase::OnCreated() {
    SetShipEmblem("");
    if (Ref<engine::Body> body = Find<engine::Body>()) body->Destroy(); // the participant has the one that counts
    SetShipColliders(false);
    if (!Utilities::IsMainMenu) StartRoutine(DressOwnBoat());
}

void ShipBase::OnEnabled() {
    Projectile::GlobalPlayerTorpedoTargetChanged.Subscribe(this, &ShipBase::OnGlobalPlayerTorpedoTargetChanged);
    if (!Utilities::IsMainMenu) {
        SearchTargetsRepeating();
        // OnDisabled stops a colouring that still waits for the teams, so it starts anew here. A
        // vessel enabled before it has a participant gets its colours through
        // InstantiateStatusBar.
        if (playerController) StartRoutine(UpdateStatusBarColor());
        // The direct call above covers the time until the timer first fires. The handle is kept
        // for OnDisabled to stop it.
        _targetSearch = CallLater(
            TargetSearchingDelay, [this] { SearchTargetsRepeating(); }, TargetSearchingDelay);
        return;
    }
    // Reached only in the main menu, because of the return above. A consumed module counts as one
    // taken off.
    if (_consumableModule) {
        _consumableModule->OnModuleEquiped.Subscribe(this, &ShipBase::OnModuleEquiped);
        _consumableModule->OnModuleUnequiped.Subscribe(this, &ShipBase::OnModuleGone);
        _consumableModule->OnModuleConsumed.Subscribe(this, &ShipBase::OnModuleGone);
    }
    Dress();
    FollowCustomization();
}

void ShipBase::OnDisabled() {
    // Ends all routines of this vessel, not only those that OnEnabled started.
    StopRoutines();
    _targetSearch.Stop();
    Projectile::GlobalPlayerTorpedoTargetChanged.Unsubscribe(this);
    if (_consumableModule) {
        _consumableModule->OnModuleEquiped.Unsubscribe(this);
        _consumableModule->OnModuleUnequiped.Unsubscribe(this);
        _consumableModule->OnModuleConsumed.Unsubscribe(this);
    }
}

void ShipBase::OnDestroyed() {
    // The death effect is on loan from a pool, so it is handed back.
    _deathSfxReference.Return();
    RemoveStatusBar();
    RemoveAllTurrets();
}

void ShipBase::SetPlayerController(const Ref<PlayerController>& player) {
    // ShipID must already name a row, as ShipDef is used straight after the lookup. Run this
    // before Initialize, which combines weapon meshes only when both participant and hardpoint
    // system are set.
    if (!Utilities::IsMainMenu) {
        _hardpointSystem = Find<ShipHardpointSystem>();
        ShipDef = _defs->GetShipDef(ShipID);
        _shipDisplayClass = ShipDef->Type();
        _movementOrientEnginePowerMax = ShipDef->MovementOrientEnginePowerMax();
    }
    playerController = player;
    player->OnPlayerSpawn.Subscribe(this, &ShipBase::Respawn);
    player->OnPlayerDead.Subscribe(this, &ShipBase::Damage_OnDeath);
}

void ShipBase::Initialize() {
    CalculateSizeReach();
    InstantiateStatusBar();
    TryToCombineWeapons();
    StartRoutine(PutOutFires());
}

engine::Routine ShipBase::PutOutFires() {
    // Waits for the end of the frame, so that fires lit during the setup in this frame are cleared
    // too.
    co_await engine::EndOfFrame();
    Fireable()->ResetFires();
}

// For weapons with meshes of their own. Those of the shipped boats are part of the hull.
void ShipBase::TryToCombineWeapons() {
    if (playerController && _hardpointSystem && _hardpointSystem->HardpointsRoot())
        _hardpointSystem->HardpointsRoot()->Owner().Add<TavrinMeshCombiner>();
}

void ShipBase::OnFrame() {
    // Comes before the test because boats in the hangar sway as well. The two calls after it use
    // the participant without asking.
    Drift();
    if (!playerController) return;
    NoticeWatchers();
    DriveVisuals();
}

void ShipBase::Damage_OnDamage(float) {
    constexpr float AlarmBelow = 0.3f;
    // Lets through one hit per interval: with the default of 10, after a hit at 12 s the next to
    // count comes later than 22 s. The time is noted whatever the state of the hull.
    if (!CheckAllDamages || engine::Time::Game - _lastDamageCheck <= ChackAllDamagesSystemTime) return;
    _lastDamageCheck = engine::Time::Game;
    if (playerController && playerController->IsGlobalPlayer() && Fireable()->CurrHPNormalized <= AlarmBelow)
        engine::Sound::Play("low_hp_alarm");
}

void ShipBase::Death() {
    // The exchange sets the flag and returns its former value, so a second report of the same
    // death ends here.
    if (std::exchange(IsDeath, true)) return;
    Vec3 position = Place().Position();
    Quat rotation = Place().Rotation();
    engine::Sound::PlayAt("submarine_death", position);
    ShowWreck();
    SetStatusBarVisible(false, 0);
    if (Chunk) Chunk->Copy({.position = position, .rotation = rotation});
    Fireable()->ResetFires();
    if (ShipEngine) ShipEngine->ResetEngines();
    SetEmblemVisible(false);
    _deathSfxReference = Effects::Spawn(DeathSfx, position, rotation);
    // Switches off the model and not the vessel, which must still hear the spawn event. Respawn
    // turns the model on again.
    VisualMesh->Owner().SetActive(false);
}

void ShipBase::ShowWreck() {
    if (Ref<ShipBurningDeath> burning = Find<ShipBurningDeath>()) burning->LaunchBurn();
    Ref<ShipDeathEffect> effect = Find<ShipDeathEffect>();
    if (!effect) return;
    Ref<BoatCustomizationBattleCtx> boat = Find<BoatCustomizationBattleCtx>();
    // SetDecal switches the layer off when there is no picture, so an active layer means that the
    // wreck needs the decal's material. Otherwise the effect starts with null.
    bool hasDecal = boat && boat->CustomizationLOD0->Owner().IsActive();
    effect->StartDeath(hasDecal ? boat->CustomizationLOD0->SharedMaterial : nullptr);
}

void ShipBase::Respawn() {
    // Arms Death for the new life. Left true, the next death would show nothing.
    IsDeath = false;
    Fireable()->SetIsDead(false);
    SetTurretsVisible(true);
    SetEmblemVisible(true);
    ReloadAllSubsystems();
    if (ShipEngine) ShipEngine->ResetEngines();
    if (Ref<ShipBurningDeath> burning = Find<ShipBurningDeath>()) burning->ResetBurn();
    VisualMesh->Owner().SetActive(true);
}

void ShipBase::ReloadAllSubsystems() {
    if (!_hardpointSystem) return;
    for (const Ref<ShipHardpoint>& hardpoint : _hardpointSystem->Hardpoints())
        if (Ref<ShipSubsystemBase> subsystem = hardpoint->GetCurrentSubsystem()) {
            // Empty mounts are passed over. Ammunition is reloaded before OnSpawn, so the
            // subsystem is told of its spawn after the reload.
            subsystem->ReloadAmmoSubsytem();
            subsystem->OnSpawn();
        }
}

// ---- health bar, and who sees the vessel

void ShipBase::InstantiateStatusBar() {
    if (!_shipHealthBar) _shipHealthBar = Find<HealthBar>();
    if (!_shipHealthBar) return;
    // In any scene but a battle, or with no scene object at all, the bar is destroyed instead of
    // bound to the hull.
    if (!ZYV_Scene::instance || ZYV_Scene::instance->Scene != ZYV_SceneType::BATTLE)
        return _shipHealthBar->DestroyNow();
    _shipHealthBar->fireable = Fireable();
    _shipHealthBar->SetDefaultHealth(Fireable()->HealthMax);
    StartRoutine(UpdateStatusBarColor());
}

void ShipBase::SetStatusBarVisible(bool show, float showBarTime) {
    if (_shipHealthBar) _shipHealthBar->SetVisible(show, showBarTime);
}

void ShipBase::SetForceHealthBar(bool force) {
    if (_shipHealthBar) _shipHealthBar->SetForceHealthBar(force);
}

void ShipBase::RemoveStatusBar() {
    if (_shipHealthBar) _shipHealthBar->RemoveHealthBar();
}

// A vessel that leaves the picture keeps its bar for a while, whose arrow tells where it went.
void ShipBase::SetVisible(bool visible) {
    // The exchange yields the former state, so only the change from visible to hidden shows the
    // bar, for 5. Repeated reports of false do nothing.
    if (std::exchange(_IsVisible, visible) && !visible) SetStatusBarVisible(true, 5);
}

void ShipBase::NoticeWatchers() {
    // This method only turns the flag on, and SetVisible(false) clears it. Asking the participants
    // is spared while the flag is set and whenever the bot behaviour does not want an update.
    if (_IsVisible || !playerController->CurrentBotBehaviour()->ShouldUpdate()) return;
    _IsVisible = PlayerController::PlayerList.Any(
        [this](const Ref<PlayerController>& other) { return other && other->CheckPlayerVisibility(playerController); });
}
