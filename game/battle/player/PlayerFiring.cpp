// A participant's work in each frame, and how it fires: whoever simulates it decides, and tells every copy of each shot
// that it has fired.
#include "engine/maths/Maths.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "game/analytics/BrawlStatsHolder.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/cameras/CameraControl.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/controls/UIPlayerControls.h"
#include "game/battle/hud/ship/UICompassBehaviour.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/navigation/GridBase.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/sonar/RadialSonarController.h"
#include "game/battle/subsystems/ShipSubsystemConsumableModule.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/subsystems/SubsystemAmmoStorage.h"
#include "game/battle/targeting/AttackSectorDisplay.h"
#include "game/battle/targeting/DefaultAimingSystem.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"
#include "game/battle/targeting/PlayerAttackerController.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/targeting/PlayerTargetingController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/switches/UiBotController.h"

using namespace participants;

// ---- Each frame

void PlayerController::OnFrame() {
    using engine::Time;
    _isMyBot = CheckIsMyBot();
    if (!_ship) return;
    Vec3 position = Place().Position();
    // 25 times the way of a frame, at 30 frames a second.
    if (Time::Delta > 0) _interceptDelta = Distance(position, _lastRealPosition) * 25 / (Time::Delta * 30);
    _lastRealPosition = position;

    bool isItsTurn = _botBehaviour->ShouldUpdate(), isSteeredHere = IsGlobalPlayer() || _isMyBot;
    bool visibilityDue = isItsTurn && Time::Game - _lastVisibilityUpdateTime > 0.25f;
    if (IsGlobalPlayer())
        UpdateGlobalPlayer();
    else if (isItsTurn && _healthBar)
        MinimapMarker->SetActive(_healthBar->IsShown() && _ship->VisualMesh->Owner().IsActiveInHierarchy());
    if (isItsTurn && !switchUpdate && !IsOffline()) UpdateAiSubsystems();
    if (isSteeredHere) _statusController->Update();

    if (isItsTurn && IsDead()) {
        _attackerController->Reset();
    } else if (isItsTurn) {
        if (isSteeredHere && switchUpdate && visibilityDue) UpdateVisibility();
        if (!IsBot() && !lastAutopilotState) UpdateClosestNode();
    }
    if (visibilityDue) switchUpdate = !switchUpdate;
}

void PlayerController::UpdateGlobalPlayer() {
    if (bool autopilot = _inputs->IsAutopilotActive(); autopilot != std::exchange(lastAutopilotState, autopilot)) {
        if (autopilot)
            _botBehaviour->ResetPath();
        else if (!_services->IsTrained())
            _movement->SetThrusterValue(0);
    }
    MinimapMarker->SetActive(true);
    if (_aimMode) {
        _aimActiveTime += engine::Time::Delta;
        int seconds = engine::RoundToInt(_aimActiveTime);
        if (seconds != std::exchange(_lastSendSeconds, seconds))
            _services->statistics->AddStatisticValue("AIM_TIME", 1);
    }
    if (!_brawlStatsHolder) return;
    _brawlStatsHolder->SetCurrentSpeed(_movement->GetNormalizedShipSpeed());
    float closest = IsDead() ? 0 : INFINITY;
    for (const Ref<PlayerController>& other : PlayerList)
        if (other->_isSpawned && other->GetTeam() != GetTeam())
            closest = std::min(closest, Distance(other->Place().Position(), Place().Position()));
    if (std::isfinite(closest)) _brawlStatsHolder->SetDistanceToClosestEnemy(closest);
}

void PlayerController::UpdateVisibility() {
    _visibilityofTargets.clear();
    for (const Ref<PlayerController>& other : PlayerList) {
        if (other.TryGet() == this || !other->_ship) continue;
        bool visible = IsTargetVisible(other->_ship);
        if (IsGlobalPlayer()) other->_ship->SetCastReciveShadowsState(visible);
        if (visible) _visibilityofTargets.push_back(other);
    }
    _lastVisibilityUpdateTime = engine::Time::Game;
}

bool PlayerController::IsTargetVisible(const Ref<ShipBase>& target) const {
    return target && !engine::Physics::Line(Place().Position(), target->Place().Position(), blockVisionLayers,
                                            engine::Triggers::Ignore);
}

bool PlayerController::CheckPlayerVisibility(const Ref<PlayerController>& player) const {
    return std::ranges::find(_visibilityofTargets, player) != _visibilityofTargets.end();
}

// Tells the navigation grid where a vessel is that no bot steers.
void PlayerController::UpdateClosestNode() {
    Ref<GridBase> grid = GridBase::GetInstance();
    if (!grid || engine::Time::Game - _lastUdpateNodesAccessibilityTime < 2) return;
    _lastUdpateNodesAccessibilityTime = engine::Time::Game;
    Node* node = grid->FindNodeByPosition(Place().Position());
    if (node == closestNode) return;
    grid->ChangeNodesPathAccessibility(closestNode, true);
    grid->ChangeNodesPathAccessibility(node, false);
    closestNode = node;
}

// ---- What follows the camera

void PlayerController::UpdateCameraBasedComponents() {
    if (!IsGlobalPlayer() || !_ship) return;
    _shipHud->SetIsDirectionValid(_ship->IsValidFiringDirection(_targetingController->GetDirection()));
    float cameraYaw = CameraControl::Instance->Camera->Place().Euler().y;
    if (!IsDead()) {
        _attackSectorDisplay->SetAiming(!_shipHud->IsAiming());
        _attackSectorDisplay->SetDirectionAngle(cameraYaw - Place().Euler().y);
        _attackSectorDisplay->SetFiringSectorRotation(_ship->GetFiringSectorRotation());
        UpdateFireAngleDisplay();
    }
    _attackSectorDisplay->Owner().SetActive(!IsDead());
    bool showsRing = !_shipHud->IsAiming() && !_isDeathTriggered;
    _radialSonar->Owner().SetActive(showsRing);
    _compass->Owner().SetActive(showsRing);
    _compass->SetRotation(cameraYaw);
    _targetingController->Update();
    _guidedWeaponAimingSystem->Update();
}

void PlayerController::UpdateFireAngleDisplay() {
    if (IsGlobalPlayer() && _ship) _attackSectorDisplay->SetFiringSectorAngle(_ship->GetFiringSectorAngle());
}

// ---- Aiming

void PlayerController::BeginAiming(int16_t subsystemId) {
    _aimingSubsystemId = subsystemId;
    _isAiming = true;
}

void PlayerController::StopAiming(bool isBurstShot) {
    if (!std::exchange(_isAiming, false)) return;
    OnUseTurret(_aimingSubsystemId, GetTargetPoint(), _guidedWeaponAimingSystem->GetAimingTimer(), isBurstShot);
}

Vec3 PlayerController::GetTargetPoint() const {
    return _guidedWeaponAimingSystem->ProcessTargetPoint(_targetingController->GetTargetPoint());
}

void PlayerController::SetAimingSpeedScale(float scale) {
    _aimingSystem->AimingSpeedScale = _guidedWeaponAimingSystem->AimingSpeedScale = scale;
}

void PlayerController::NotifyWeaponChanged(const Ref<ShipSubsystemBase>& subsystem) {
    if (!_shipHud) return; // only the local player aims
    _aimingSystem->OnWeaponChange();
    _guidedWeaponAimingSystem->OnWeaponChange();
    _aimingSystem->OnDisable();
    _guidedWeaponAimingSystem->OnEnable();
    _shipHud->SetTargetingHud(subsystem);
}

void PlayerController::NotifyTargetChanged() {
    _aimingSystem->OnTargetChange();
    _guidedWeaponAimingSystem->OnTargetChange();
}

void PlayerController::OnTriggerAiming(bool isAiming) {
    _aimMode = isAiming;
    if (_ship) _ship->SetVisualsVisible(!isAiming);
}

void PlayerController::SetAuxWeaponState(bool enabled) {
    if (!_services->IsTrained()) _auxWeaponsEnabled = enabled;
}

void PlayerController::SetHighlighted(float damageMult, int time) {
    _highligtDamageMultiplier = damageMult;
    isHighlighted = true;
    _highlightTimer.Stop();
    _highlightTimer = CallLater(static_cast<float>(time), [this] { isHighlighted = false; });
}

// ---- Firing

void PlayerController::OnUseTurret(int16_t subsystemId, Vec3 targetPoint, float aimTimeNormalized, bool isBurstShot) {
    if (!_ship) return;
    Ref<ShipHardpoint> hardpoint = _hardpointSystem->GetHardpointById(subsystemId);
    if (Ref<ShipTurret> turret = hardpoint ? hardpoint->GetCurrentSubsystem().As<ShipTurret>() : nullptr) {
        if (_brawlStatsHolder)
            _brawlStatsHolder->OnProjectileLaunch(turret->SubsystemType == SubSystemType::LONGRANGEWEAPON);
        const Ref<Weapon>& main = _ship->MainWeapon;
        if (isBurstShot || (main && main->Def->HandleType() == S::WeaponShootHandleType::BURST)) {
            BotLastFirePoint = targetPoint;
            turret->WeaponRef->ReadyToFire.Unsubscribe(this);
            turret->WeaponRef->ReadyToFire.Subscribe(this, &PlayerController::RepeatFire);
        }
    }
    StartRoutine(FireCr(subsystemId, targetPoint, aimTimeNormalized));
}

// The next shot of a burst.
void PlayerController::RepeatFire(const Ref<ShipSubsystemBase>& subsystem) {
    const Ref<Weapon>& weapon = subsystem.As<ShipTurret>()->WeaponRef;
    int subsystemId = _hardpointSystem->GetHardpointIdxBySubsystem(subsystem);
    if (!weapon->HasAmmoForShot() || IsDead() || !IsMine() || subsystemId < 0)
        return weapon->ReadyToFire.Unsubscribe(this);

    Vec3 target = BotLastFirePoint;
    float aimTime = 0;
    if (!_isMyBot && !UiBotController::EnableAiControlForPlayer) {
        target = GetTargetPoint();
        aimTime = _guidedWeaponAimingSystem->GetAimingTimer();
    } else if (subsystem->SubsystemType == SubSystemType::LONGRANGEWEAPON) {
        if (_searcher->BotTarget) target = _searcher->BotTarget->Place().Position();
        aimTime = 1;
    }
    StartRoutine(FireCr(static_cast<int16_t>(subsystemId), target, aimTime));
}

// Copies know neither the aim nor the perks that speed up loading, so they hear only of shots that left the tube.
engine::Routine PlayerController::FireCr(int16_t subsystemId, Vec3 targetPoint, float aimTimeNormalized) {
    co_await engine::NextFrame();
    Ref<ShipSubsystemBase> subsystem = RequireSubsystem(subsystemId);
    auto turret = subsystem.As<ShipTurret>();
    int before = turret ? turret->WeaponRef->ShotCount() : -1;
    int loaded = _hardpointSystem->GetHardpointIdxBySubsystem(subsystem->AttachedModule);
    UseAt(*subsystem, targetPoint, aimTimeNormalized);
    if (turret && turret->WeaponRef->ShotCount() == before) co_return;
    if (turret && turret->TakesModules()) _view->Call("LoadShot", rooms::Receivers::Others, loaded);
    _view->Call("OpenFire", rooms::Receivers::Others, subsystemId, targetPoint, aimTimeNormalized);
}

void PlayerController::UseAt(ShipSubsystemBase& subsystem, Vec3 targetPoint, float aimTimeNormalized) {
    if (auto* turret = dynamic_cast<ShipTurret*>(&subsystem))
        turret->SetTarget(_searcher->CurrentTarget ? _searcher->CurrentTarget->Vehicle : nullptr);
    subsystem.SetNormalizedAimingDuration(aimTimeNormalized);
    subsystem.SetTargetPoint(targetPoint);
    subsystem.UseSubsystemByHand();
}

// ---- Firing, as the others see it

// Comes right before each shot of the tubes, and counts for that alone. What a copy takes to be loaded may be another
// thing: the vessel may have changed hands with a shot on its way.
void PlayerController::LoadShot(int loaded) { _nextLoad = loaded; }

Ref<ShipSubsystemConsumableModule> PlayerController::ModuleAt(int subsystemId) const {
    Ref<ShipHardpoint> mount = subsystemId < 0 ? nullptr : _hardpointSystem->GetHardpointById(subsystemId);
    return mount ? mount->GetCurrentSubsystem().As<ShipSubsystemConsumableModule>() : nullptr;
}

void PlayerController::OpenFire(int16_t subsystemId, Vec3 targetPoint, float aimTimeNormalized) {
    if (!rooms::Value(targetPoint).IsFinite() || !std::isfinite(aimTimeNormalized)) return;
    StartRoutine(OpenFireCr(subsystemId, targetPoint, aimTimeNormalized, std::exchange(_nextLoad, {})));
}

engine::Routine PlayerController::OpenFireCr(int16_t subsystemId, Vec3 targetPoint, float aimTimeNormalized,
                                             std::optional<int> loaded) {
    co_await engine::NextFrame();
    if (!_hardpointSystem) co_return; // this client was away when the boat spawned
    Ref<ShipSubsystemBase> subsystem = RequireSubsystem(subsystemId);
    auto turret = subsystem.As<ShipTurret>();
    if (!turret) co_return UseAt(*subsystem, targetPoint, aimTimeNormalized);

    // Calls arrive unevenly. They keep the pause between two shots, but none is lost, and each fires what was loaded
    // when it came.
    constexpr float LongestPause = 1;
    Ref<ShipSubsystemConsumableModule> load = loaded ? ModuleAt(*loaded) : turret->AttachedModule;
    for (float end = engine::Time::Game + LongestPause; !turret->WeaponRef->IsReadyToFire();) {
        co_await engine::NextFrame();
        if (!turret) co_return;
        if (engine::Time::Game > end) break;
    }
    turret->WeaponRef->MakeReady();
    Ref<ShipSubsystemConsumableModule> next = turret->AttachedModule;
    turret->SetAttachedModule(load);
    if (load && load != next) {
        load->AmmoStorageBehaviour()->AmmoCount = std::max(load->CurrentAmmo(), 1);
        load->LoadTubes();
    }
    UseAt(*turret, targetPoint, aimTimeNormalized);
    if (next != load) turret->SetAttachedModule(next);
}

void PlayerController::DetachModuleById(int16_t subsystemId) {
    RequireSubsystem(subsystemId)->SetAttachedModule({});
    _view->Call("DetachModule", rooms::Receivers::Others, subsystemId);
}

void PlayerController::DetachModule(int16_t subsystemId) { StartRoutine(DetachModuleCr(subsystemId)); }

engine::Routine PlayerController::DetachModuleCr(int16_t subsystemId) {
    co_await engine::NextFrame(); // behind the shots that came before it
    if (_hardpointSystem) RequireSubsystem(subsystemId)->SetAttachedModule({});
}

// What is left of each module, and which one is in the tubes.
PlayerController::Load PlayerController::CurrentLoad() const {
    Load load{{}, -1};
    for (const Ref<ShipHardpoint>& mount : _hardpointSystem->Hardpoints()) {
        const Ref<ShipSubsystemBase>& subsystem = mount->GetCurrentSubsystem();
        auto module = subsystem.As<ShipSubsystemConsumableModule>();
        load.charges.Add(module ? module->CurrentAmmo() : 0);
        if (subsystem && subsystem->AttachedModule)
            load.loaded = _hardpointSystem->GetHardpointIdxBySubsystem(subsystem->AttachedModule);
    }
    return load;
}

// Calls are not repeated for who was away, so the others tell it once more.
void PlayerController::TellLoad() const {
    if (!IsMine() || !_hardpointSystem || IsDead()) return;
    auto [charges, loaded] = CurrentLoad();
    _view->Call("SetLoad", rooms::Receivers::Others, charges, loaded);
}

// Behind the shots that came before it. What this client saw loaded may have been fired while it was away, or the whole
// vessel be another one, which comes first, with full tubes.
engine::Routine PlayerController::TakeLoad(List<int32_t> charges, int loaded) {
    constexpr float LongestWait = 1;
    float end = engine::Time::Game + LongestWait;
    do {
        co_await engine::NextFrame();
        if (engine::Time::Game > end) co_return;
    } while (IsDead() || !_isAnnounced);
    const std::vector<Ref<ShipHardpoint>>& mounts = _hardpointSystem->Hardpoints();
    for (const Ref<ShipHardpoint>& mount : mounts)
        if (Ref<ShipSubsystemBase> subsystem = mount->GetCurrentSubsystem()) subsystem->SetAttachedModule({});
    for (int i = 0; i < std::min(charges.Count(), static_cast<int>(mounts.size())); i++) {
        auto module = mounts[static_cast<size_t>(i)]->GetCurrentSubsystem().As<ShipSubsystemConsumableModule>();
        if (!module) continue;
        if (Ref<SubsystemAmmoStorage> store = module->AmmoStorageBehaviour()) store->AmmoCount = charges[i];
        if (i == loaded) module->UseSubsystemByHand();
    }
}

void PlayerController::SetLoad(const List<int32_t>& charges, int loaded) {
    if (!IsMine() && charges) StartRoutine(TakeLoad(charges, loaded));
}

void PlayerController::OnTurretUsed() {
    if (IsMine()) AddHashtableScore(CustomProperties::TOTAL_MISSLES_COUNT, 1);
}

void PlayerController::UseSubsystemById(int16_t subsystemId) {
    _view->Call("UseSubsystem", rooms::Receivers::All, subsystemId);
}

void PlayerController::UseSubsystem(int16_t subsystemId) { StartRoutine(UseSubsystemCr(subsystemId)); }

engine::Routine PlayerController::UseSubsystemCr(int16_t subsystemId) {
    co_await engine::NextFrame();
    if (_hardpointSystem || IsMine()) RequireSubsystem(subsystemId)->UseSubsystemByHand();
}

Ref<ShipSubsystemBase> PlayerController::RequireSubsystem(int16_t subsystemId) const {
    if (!_hardpointSystem) throw Error("there are no HardpointSystem for player: " + Owner().Name().Std());
    Ref<ShipHardpoint> hardpoint = _hardpointSystem->GetHardpointById(subsystemId);
    if (!hardpoint) throw Error(fmt::format("cant find hardpoint by id: {}", subsystemId));
    if (!hardpoint->GetCurrentSubsystem()) throw Error(fmt::format("no subsystem on {}", subsystemId));
    return hardpoint->GetCurrentSubsystem();
}
