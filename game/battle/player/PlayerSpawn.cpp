// How a participant gets its vessel, life after life. The client that simulates it picks the place and tells the
// others, and each builds its own copy from what was published.
#include "engine/maths/Maths.h"
#include "engine/maths/Random.h"
#include "engine/physics/Body.h"
#include "engine/ui/widgets/Image.h"
#include "game/analytics/BrawlStatsHolder.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/cameras/CameraControl.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/cameras/JX_GameSceneInitial.h"
#include "game/battle/cameras/PlayerCamera.h"
#include "game/battle/controls/NetworkRigidbody.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/effects/Effects.h"
#include "game/battle/hud/controls/UIPlayerControls.h"
#include "game/battle/hud/frame/UIObserver.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/hud/ship/UICompassBehaviour.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/FatigueBuff.h"
#include "game/battle/player/PlayerEquipment.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/sonar/RadialSonarController.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/battle/targeting/AttackSectorDisplay.h"
#include "game/battle/targeting/DefaultAimingSystem.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/vessels/ShipId.h"
#include "game/battle/vessels/ZYV_ShipConstructor.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/battle/vessels/visuals/ShipBurningDeath.h"

using namespace participants;

// ---- The vessel

void PlayerController::SetPlayerShip(const String& submarineId, int shipId, const Map<String, int>& moduleItems) {
    // The awaited boat is here, so a new master must not start another wait for it in TakeOver.
    _shouldBotShipBeSpawned = false;
    CreateModuleBuff(moduleItems);
    if (_ship) {
        // The old hull must stop reporting hits to this participant before it goes.
        _ship->Fireable()->OnHit.Unsubscribe(this);
        _ship->Owner().Destroy();
    }

    Ref<engine::Object> vessel = ContainerHolder::Get().Resolve<ZYV_ShipConstructor>()->GetShipInstance(submarineId);
    vessel->Place().SetPositionAndRotation(Place().Position(), Place().Rotation());
    vessel->Place().SetParent(&Place());
    vessel->Find<ShipId>()->SetShipID(shipId);
    _ship = vessel->Find<ShipBase>();
    _hardpointSystem = vessel->Find<ShipHardpointSystem>();
    _healthBar = vessel->Find<::HealthBar>();
    _submarineId = submarineId;

    // Reads _ship->ShipID, so _ship must already point to the new vessel.
    S::RuzivevedOtats stats = StatsOfVessel();
    // The module's bonus goes in before SetStats, so the announced hit points include it: 1000
    // with a multiplier of 1.1 become 1100.
    stats.Health = engine::Round(stats.Health * _moduleBuff->MaxHpMultiplier);
    SetStats(stats);
    _ship->SetPlayerController(this);
    const Ref<FireableBase>& hull = _ship->Fireable();
    // Hit points grow back just where the vessel is simulated; the other copies get them through
    // ReadState. A hull that has regeneration switched off keeps it off.
    hull->RegenerationEnable &= IsMine();
    hull->SetPlayerController(this);
    hull->OnHit.Subscribe(this, &PlayerController::OnHit);
    if (IsOffline() && _isMyBot) hull->ResetOnStart = false; // the tutorial gives its bots less
    _movement->OnShipLoaded();
    _ship->Initialize();

    SetUpAiming();
    StartRoutine(OnShipInstantiated());
    if (auto def = _services->definitions->SubmarineDefDict.GetOr(_ship->ShipID, nullptr))
        _minimapMarkerBoatTypeSprite->SetSprite(
            _services->sprites->GetSprite(Format("hud_map_BoatType_{}", EnumText(def->BoatType))));
    _radialSonar->SetPlayer(this);
}

// Other players' upgrades are not known here; their own client sends what matters of them.
S::RuzivevedOtats PlayerController::StatsOfVessel() const {
    // The local player's stats come from the fleet module; everyone else's start from the
    // definition's base values.
    if (IsGlobalPlayer()) return _services->fleet->GetStats(_services->fleet->GetActiveSubmarine());
    Ref<S::SubmarineDef> def = _services->definitions->SubmarineDefDict.GetOr(_ship->ShipID, nullptr);
    if (!def) {
        Log::Warning("No ship with ID :{}  in SubmarineDef", _ship->ShipID);
        // Empty stats still make a vessel, since ApplyHp gives it at least 1 hit point.
        return {};
    }
    S::RuzivevedOtats stats = *def;
    if (!_botPresetDef) return stats;
    // Upgrade levels are looked up by their number as text. A level without a definition counts as
    // 1 and changes nothing.
    auto factor = [this](int level, float S::SubmarineUpgradesDef::*part) {
        auto upgrade = _services->definitions->SubmarineUpgradesDefDict.GetOr(Format("{}", level), nullptr);
        return upgrade ? *upgrade.*part : 1.f;
    };
    // With a Hull factor of 1.2, a base of 1000 becomes 1200.
    stats.Health *= factor(_botPresetDef->hull_upg, &S::SubmarineUpgradesDef::Hull);
    stats.Speed *= factor(_botPresetDef->spd_upg, &S::SubmarineUpgradesDef::Engine);
    stats.MainWeapon *= factor(_botPresetDef->main_upg, &S::SubmarineUpgradesDef::MainWeapon);
    stats.SecondWeapon *= factor(_botPresetDef->aux_upg, &S::SubmarineUpgradesDef::SecondWeapon);
    return stats;
}

void PlayerController::SetUpAiming() {
    if (IsGlobalPlayer()) _camera->AttachCamera(_ship);
    _aimingSystem->Setup(_ship, _shipHud, _targetingController, _movement, _searcher, _aimingHelper);
    _guidedWeaponAimingSystem->Setup(_ship, _shipHud);
    // The targeting HUD, throttle and attack sector below belong to the local player's screen
    // alone.
    if (!IsGlobalPlayer()) return _attackSectorDisplay->Owner().SetActive(false);

    _shipHud->GetDefaultTargetingHud()->OnSetPlayerShip(_ship);
    _shipHud->GetGuidedWeaponTargetingHud()->OnSetPlayerShip(_ship);
    _shipHud->OnShipLoaded(_services->sprites->GetSprite(_services->fleet->GetSubmarineDef(_ship->ShipID)->Icon));
    _inputs->SetThrottleStyle(_ship->ShipDef->ThrottleStyle());
    _attackSectorDisplay->UpdateAvatar(_ship->ShipDef->Prefab);
}

engine::Routine PlayerController::OnShipInstantiated() {
    co_await engine::NextFrame();
    if (IsMine() && !IsBot()) _ship->SetStatusBarVisible(IsOffline(), 0);
    if (HasSonar()) {
        const S::ShipDef& def = *_ship->ShipDef;
        const S::RuzivevedOtats& stats = _ship->Stats();
        // The definition gives the base and the stats a factor: a radius of 200 with a factor of
        // 1.5 reaches 300. The visual radius below takes no factor, so upgrades do not change the
        // drawn size.
        _radialSonar->SetWorkingRadiusAndSensivity(def.SonarRadius * stats.SonarRadius,
                                                   def.SonarSensitivity * stats.SonarSensitivity);
        _radialSonar->Place().SetLocalScale(Vec3(def.SonarVisualRadius));
        _attackSectorDisplay->Place().SetLocalScale(Vec3(def.SonarVisualRadius));
        _compass->SetSidesPosition(def.SonarVisualRadius);
    }
    PhotonServerUtils::Send(&PluginMessage::PlayerInfo,
                            {.Id = ViewId(), .Team = GetTeam(), .PointCaptureSpeed = _ship->Stats().PointCaptureSpeed});
}

// ---- Hit points

void PlayerController::SetStats(const S::RuzivevedOtats& stats) {
    _ship->SetStats(stats);
    // _isMyBot alone is not enough here: when the vessel is no bot's, its upgrades are unknown to
    // this client.
    bool knowsUpgrades = IsOffline() || IsGlobalPlayer() || (_isMyBot && IsBot());
    // 0 means that nothing has been announced yet. If the owner has announced 1320 and this copy
    // works out 1000, 1320 stands; without an announcement the copy's own number serves.
    if (knowsUpgrades || _announcedHp == 0) _announcedHp = engine::RoundToInt(stats.Health);
    ApplyHp(_announcedHp);
    if (!IsOffline() && (IsGlobalPlayer() || _isMyBot)) _view->Call("SetHp", rooms::Receivers::Others, _announcedHp);
}

// It comes before the call that spawns the next vessel, and must not revive the wreck of the last.
void PlayerController::SetHp(int hpValue) {
    // 0 is the mark for "not announced", so it must not be stored as a value.
    if (hpValue <= 0) return;
    // Kept even while the vessel is dead: SetStats applies it when the next one is built.
    _announcedHp = hpValue;
    if (!IsDead()) ApplyHp(hpValue);
}

void PlayerController::ApplyHp(int hpValue) {
    _ship->Fireable()->HealthMax = std::max(hpValue, 1);
    // Fills the hull up to the new maximum, so any damage taken before is gone.
    _ship->Fireable()->ResetHealth();
    if (_healthBar) _healthBar->SetDefaultHealth(_ship->Fireable()->HealthMax);
}

void PlayerController::SetStartHealth(int healthValue) {
    // Online the simulating client sends a call that reaches itself too, and SetStartHp then
    // changes the current health alone. In the other case SetHp sets the maximum as well.
    if (!IsOffline() && (IsGlobalPlayer() || _isMyBot))
        return _view->Call("SetStartHp", rooms::Receivers::All, healthValue);
    StartRoutine(OnceBuilt(&PlayerController::SetHp, healthValue));
}

void PlayerController::SetStartHp(int hpValue) {
    // The call may arrive before this client has built its copy; then it is repeated once the
    // vessel exists.
    if (_ship)
        _ship->Fireable()->SetHealth(hpValue);
    else
        StartRoutine(OnceBuilt(&PlayerController::SetStartHp, hpValue));
}

// Takes its arguments by value, so the routine holds its own copies for as long as it waits.
engine::Routine PlayerController::OnceBuilt(void (PlayerController::*set)(int), int hpValue) {
    while (!_ship) co_await engine::EndOfFrame();
    (this->*set)(hpValue);
}

// ---- Looks

void PlayerController::SetCustomization(const String& colorId, const String& decalId) {
    _customizationLoaded = true;
    if (IsGlobalPlayer()) return;
    // An empty id leaves the present choice alone.
    if (!colorId.IsNullOrEmpty()) _colorId = colorId;
    if (!decalId.IsNullOrEmpty()) _decalId = decalId;
    if (!IsBot()) return;

    CustomizationModule& shop = *_services->customization;
    // The first listed name found inside the object's name decides which preset applies.
    auto listed = std::ranges::find_if(shop.BotsCustomizationPresetsIds,
                                       [this](const auto& bot) { return Owner().Name().Contains(bot.first); });
    if (listed == shop.BotsCustomizationPresetsIds.end()) return;
    Ref<S::BotPresetDef> preset = _services->definitions->BotPresetDefsDict.GetOr(listed->second, nullptr);
    if (!preset) return;

    // Seeded by its name, a bot keeps its paint from life to life.
    engine::Random random(static_cast<int32_t>(std::hash<String>()(Owner().Name())));
    // With a chance of 0.3, a draw of 0.25 picks and one of 0.3 does not. A second number is drawn
    // only after a hit, so the order of the picks matters: swapping colour and decal would repaint
    // the bots.
    auto pick = [&random](String& id, float chance, const auto& choices) {
        if (random.Value() < chance && !choices.IsNullOrEmpty()) id = choices[random.Range(0, choices.Count())]->Id;
    };
    using Rarity = S::ConsumableModuleRarity;
    pick(_colorId, preset->color_chance, shop.GetRandomColorListByRarity(Rarity{preset->color_rarity}));
    pick(_decalId, preset->decal_chance,
         shop.GetRandomDecalListByRarity(Rarity{static_cast<int>(preset->decal_rarity)}));
}

void PlayerController::SetInvulnerable(bool invulnerable) {
    _isInvulnerable = invulnerable;
    // ReadState calls this with every streamed state, so a repeated true must not spawn a second
    // effect.
    if (!invulnerable)
        _invulVFX.Return();
    else if (!_invulVFX)
        _invulVFX = Effects::SpawnOn(InvulVFX, Place());
}

// ---- Spawning

void PlayerController::SpawnPlayer() { StartPendingSpawn(SpawnPlayerCr()); }

// Runs on each client. The one that simulates the vessel chooses the place and calls SpawnPlayer
// on the others, whose own run then skips that part and just builds the copy.
engine::Routine PlayerController::SpawnPlayerCr() {
    co_await engine::NextFrame();
    // A client that is away must first learn which vessels are still its own. One that hears nothing may be cut off, and
    // nobody would see the new boat.
    constexpr float Silence = 700; // ms; the room speaks at least every 500
    auto isAway = [] {
        return GlobalPlayer && (GlobalPlayer->_waitingForReconnect || GlobalPlayer->DisconnectedPlayer() ||
                                MultiplayerBehaviour::PingToPhoton() > Silence);
    };
    while (((IsBot() || IsGlobalPlayer()) && isAway()) || !MultiplayerUtilities::RoomIsReady())
        co_await engine::EndOfFrame();

    // On failure the flags below stay as they were, so the participant does not count as spawned.
    if (!_equipment->InstantiateEquipment()) co_return;
    _isSpawned = true;
    _isDeathTriggered = _isAnnounced = false;
    _botWeapons = nullptr;
    // Asked after the waits, since the vessel may have changed hands meanwhile.
    if (IsMine()) {
        PlaceAtSpawnPoint();
        if (IsGlobalPlayer()) EnterPlayAsGlobalPlayer();
        // Sent after the placing, which throws when there is no spawn point; then nobody hears of
        // a spawn.
        _view->Call("SpawnPlayer", rooms::Receivers::Others);
        _statusController->ClearAllStatuses();
    }
    StartRoutine(AnnounceSpawn());

    _rigidbody->SetUseGravity(false);
    // 0 means that no drag has been saved, so the body keeps its own.
    if (angularDragSaved != 0) _rigidbody->SetAngularDrag(angularDragSaved);
    _rigidbody->SetVelocity({});
    _rigidbody->SetAngularVelocity({});
    if (HasSonar()) _radialSonar->SetVisible(true);
    // As long as there is no local participant, nobody counts as an ally.
    bool isAlly = GlobalPlayer && GetTeam() == GlobalPlayer->GetTeam();
    _minimapMarkerBoatTypeSprite->SetColour(IsGlobalPlayer() ? Colour(1, 1, 1)
                                            : isAlly         ? Colour::Hex(0x62DB84)
                                                             : Colour::Hex(0xE5484D));
    _botBehaviour->ResetPath();
}

void PlayerController::PlaceAtSpawnPoint() {
    int listIndex = _services->gameMode->GetCurrentSpawnPointsListIndex();
    Ref<engine::Transform> spawnPoint;
    // The assigned point holds for the first life; after one death the choice falls to the
    // branches below.
    if (GetDeaths() == 0 && initialSpawnPoint != -1)
        spawnPoint = SpawnSystem()->GetSpawnPointById(GetTeam(), initialSpawnPoint, listIndex);
    else if (IsGlobalPlayer())
        spawnPoint = SpawnSystem()->GetSelectedOrRandomSpawnPoint(GetTeam(), listIndex);
    else if (_isMyBot)
        spawnPoint = IsTutorialVessel() ? &Place() : SpawnSystem()->GetRandomSpawnPoint(GetTeam(), listIndex);
    // Also reached when this client simulates the vessel but none of the branches applies to it.
    if (!spawnPoint) throw Error("No spawn points available!");
    _spawnPoint = spawnPoint;
    _rigidbody->Teleport(spawnPoint->Position(), spawnPoint->Rotation());
    // Read after the teleport, or it would still hold the place of the last life.
    _lastRealPosition = Place().Position();
    Find<NetworkRigidbody>()->Teleport();
}

void PlayerController::EnterPlayAsGlobalPlayer() {
    // Made at the first spawn and kept for the later lives.
    if (!_brawlStatsHolder) _brawlStatsHolder = New<::BrawlStatsHolder>();
    MultiplayerBehaviour::Instance()->spawnedShips.Add(PropertyOf(Captain(), CustomProperties::SHIPUNIEUQECODE).Or(0));
    // Must follow PlaceAtSpawnPoint, which still reads the point the player selected.
    SpawnSystem()->Reset();
    _camera->SetActive(true);
    JX_GameSceneInitial::Instance->StopObserve();
    _ship->Fireable()->ResetHealth();
    _movement->ResetMovement();
    _shipHud->ResetHud();
    CameraControl::Instance->Find<CameraTargetingControl>()->Reset(Place().Euler().y);
    UIPanelsBehaviour::Instance->OpenPanel("Player");
    // Read, changed and written back, so the slot's other fields survive. UpdateSlotInfo needs a
    // captain here.
    SlotInfo slot = GetCurrentSlotInfo();
    slot.spawned = true;
    MultiplayerUtilities::UpdateSlotInfo(*Captain(), slot);
    Keldrath::GameStatistics::OnShipSpawn();
}

// Listeners and the status icon need the health bar, which is ready a frame after the vessel.
engine::Routine PlayerController::AnnounceSpawn() {
    co_await engine::Until(
        [this] { return _healthBar && _healthBar->IsInitialized() && _healthBar->HealthbarInstance; });
    if (_isDeathTriggered) co_return; // it sank at once, and would rise again
    // The protection starts here and not when the vessel is built, so the wait for the health bar
    // does not use it up.
    if (IsMine() && !IsTutorialVessel()) _statusController->SetInvulStatus(_services->settings->InvulnerabilityTime());
    // Set before the listeners run, so they already find the vessel announced.
    _isAnnounced = true;
    OnPlayerSpawn();
    GlobalOnPlayerSpawn(this);
}

void PlayerController::OnPlayerSpawned() {
    // _fatigueReward doubles as the mark of the first spawn: fatigue and emblem are charged once,
    // not with each life.
    if (!IsGlobalPlayer() || _fatigueReward) return;
    _fatigueReward = New<FatigueBuff>();
    _services->gameMode->AddFatigueAndSpendEmblem();
}

// ---- Between two lives

void PlayerController::StartPendingSpawn(engine::Routine wait) {
    // One spawn at most is pending. A newer request replaces the older, whether it came from a
    // respawn timer, a network call or a bot's wait, so two of them cannot both build a vessel.
    _pendingSpawn.Stop();
    _pendingSpawn = StartRoutine(std::move(wait));
}

void PlayerController::OpenObserver(float timer) {
    // Marks the participant as between lives even if nothing has sunk, which lets ForceRespawn
    // work from the observer.
    _isDeathTriggered = true;
    StartPendingSpawn(Respawn(timer));
    _camera->SetActive(false);
    auto observer = UIPanelsBehaviour::Instance->OpenPanel("UIObserver")->panelGameObject->Find<UIObserver>();
    observer->Show();
    if (timer != RespawnDelay) observer->SetPlayerRespawnTimer(timer);
}

void PlayerController::ForceRespawn() {
    // Replaces the running timer with one of 0 s; the conditions of IsReadyToSpawn still hold it
    // back.
    if (_isDeathTriggered) StartPendingSpawn(Respawn(0));
}

bool PlayerController::IsReadyToSpawn() const {
    // Online the next ship must have been published, as the other clients build their copies from
    // that property.
    return _livesCount > 0 && (IsOffline() || !PropertyOf(Captain(), CustomProperties::SHIP).IsNull());
}

engine::Routine PlayerController::Respawn(float delay) {
    // The delay comes first and the readiness after it: with 10 s, a ship chosen after 4 s still
    // appears at 10, and one chosen after 15 s appears at 15.
    co_await engine::Seconds(IsTutorialVessel() ? 0 : delay);
    co_await engine::Until([this] { return IsReadyToSpawn(); });
    Log::Info("Respawn player");
    co_await SpawnPlayerCr();
}

void PlayerController::ShouldBotShipBeSpawned(bool value) {
    // Sent to all when it changes, because whoever becomes master next reads the flag in TakeOver
    // to resume the wait.
    if (value != _shouldBotShipBeSpawned) _view->Call("SetShouldBotShipBeSpawned", rooms::Receivers::All, value);
}

void PlayerController::SetShouldBotShipBeSpawned(bool value) { _shouldBotShipBeSpawned = value; }

engine::Routine PlayerController::WaitAndSpawnNextBotShip(float time) {
    bool isMission =
        !MultiplayerBehaviour::Instance()->campaignMissionId.IsNullOrEmpty() && !IsRound(S::RoundType::MP_GRABPOINTS);
    // Bots that come in waves follow without a delay; MP_GRABPOINTS keeps the delay even within a
    // mission.
    bool comesInWaves = isMission || IsRound(S::RoundType::TQ_SURVIVAL);
    co_await engine::Seconds(IsTutorialVessel() || comesInWaves ? 0 : time);
    // The new boat waits until the wreck has burnt out. The wreck may be destroyed during the
    // wait, hence the null check on every pass.
    if (Ref<ShipBurningDeath> wreck = _ship ? _ship->Find<ShipBurningDeath>() : nullptr)
        co_await engine::Until([&] { return !wreck || !wreck->IsLaunched() || wreck->BurninProcent >= 1; });
    // Checked after the waits, because another client may have taken the bot over by then.
    if (_isMyBot) SpawnBotShip();
}

void PlayerController::SpawnBotShip() {
    // A bot with lives left spawns again; one without leaves the battle below.
    if (_livesCount > 0) return SpawnPlayer();
    if (IsOffline() || !IsBot()) return; // a lost player's wreck stays, for that player to come back to
    // The bot leaves the room's table first, then its view goes, and the listeners hear of it
    // last.
    MultiplayerUtilities::RemoveBot(ViewId());
    if (OfflineViewID == 0) Room()->DestroyView(ViewId());
    GlobalOnPlayerDestroy(this);
}
