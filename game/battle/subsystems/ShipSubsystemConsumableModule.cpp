#include "game/battle/subsystems/ShipSubsystemConsumableModule.h"

#include "engine/core/Time.h"
#include "engine/sound/Sound.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/effects/Effects.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/subsystems/SubsystemAmmoStorage.h"
#include "game/battle/subsystems/SubsystemDuration.h"
#include "game/battle/subsystems/SubsystemReloader.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/weapons/Weapon.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/kit/widgets/SubmarineSprites.h"
#include "sharedlogic/modules/QuestTypes.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

COMPONENT(ShipSubsystemConsumableModule, BASE(ShipSubsystemBase), FIELD(_onUseSubsystemFX))

// ---- installing

void ShipSubsystemConsumableModule::OnCreated() {
    DurationBehaviour = Find<SubsystemDuration>();
    ReloaderBehaviour = Find<SubsystemReloader>();
}

void ShipSubsystemConsumableModule::OnInitialize() {
    if (!Ship) return Log::Error("Ship is null");
    if (SubsystemType == SubSystemType::OTHERSUBSYSTEM) Ship->ShipSubsystems.emplace_back(this);
}

void ShipSubsystemConsumableModule::OnDestroyed() {
    if (Ship) std::erase(Ship->ShipSubsystems, Ref<ShipSubsystemBase>(this));
}

void ShipSubsystemConsumableModule::SetItemId(const String& itemId) {
    ItemId = itemId;
    _def = Service<ConsumableModule>()->GetDef(itemId);
    if (!_def) return Log::Error("There is no def for gadget: {}", itemId);
    const auto& buffs = Service<Definitions>()->ConsumableModuleBuffDefs;
    auto buff = std::ranges::find_if(buffs, [&](const auto& row) { return row->ModuleId == _def->Id; });
    _buffDef = buff == buffs.end() ? nullptr : *buff;
    ReloaderBehaviour->reloadTimeMax = _def->Cooldown;
    DurationBehaviour->Duration = _def->Time;
    if (PlayerController->IsGlobalPlayer()) SusbsystemIcon = Service<SpritesDatabase>()->GetSprite(IconName());
    if (_def->Type == ConsumableModuleType::Emblem) SubsystemControlType = SubSystemControlType::AUTO;
}

String ShipSubsystemConsumableModule::IconName() const {
    if (_def->Type != ConsumableModuleType::Ultimate) return PictureOf(_def->Id, ConsumableModule::GetSlotType(_def));
    return "ult_" + (_def->MechanicTag == "increase_status_chance" && _buffDef ? _buffDef->Param : _def->MechanicTag);
}

// A module that was used up in an earlier life comes back with a store of capacity 0, like the ultimate's.
bool ShipSubsystemConsumableModule::IsReadyToUseByOtherSystems() {
    bool hasCharge = CurrentAmmo() > 0 || GetConsumableModuleType() == ConsumableModuleType::Ultimate;
    return hasCharge && ReloaderBehaviour->IsReloadCompleted();
}

float ShipSubsystemConsumableModule::GetTotalReloadTimeNormalized() { return ReloaderBehaviour->GetReloadProcent(); }

// ---- one use

void ShipSubsystemConsumableModule::UseSubsystemByHand() {
    if (_def && Owner().IsActiveInHierarchy()) StartRoutine(RunAbility());
}

engine::Routine ShipSubsystemConsumableModule::RunAbility() {
    AmmoStorageBehaviour()->SetConsumableModuleDef(_def);
    if (!IsTorpedo() && _def->Type != ConsumableModuleType::Emblem) {
        if (_def->Type != ConsumableModuleType::Ultimate) SpendCharge();
        if (PlayerController->IsGlobalPlayer()) Keldrath::GameStatistics::OnModuleUsedInBattle(_def->Id, CurrentAmmo());
    }
    DurationBehaviour->StartDuration();
    _runningAbilities++;
    OnStartAbility();
    ReloaderBehaviour->StartReload();
    for (float time = 0; time < DurationBehaviour->Duration && !Ship->IsDead();) {
        time += engine::Time::Delta;
        OnUpdateAbility();
        co_await engine::NextFrame();
    }
    _runningAbilities--;
    OnEndAbility();
}

// The buffs belong to the participant, and would outlive the vessel.
void ShipSubsystemConsumableModule::CutOff() {
    StopRoutines();
    if (std::exchange(_runningAbilities, 0) > 0 && PlayerController && Ship) OnEndAbility();
}

bool ShipSubsystemConsumableModule::HasAbility() const {
    return _def->Type == ConsumableModuleType::Active || _def->Type == ConsumableModuleType::Ultimate;
}

void ShipSubsystemConsumableModule::OnStartAbility() {
    if (IsTorpedo()) LoadTubes();
    if (HasAbility()) {
        SetAbility(true);
        RunOnce();
        BeginRepair();
    }
    ShowEffect();
}

void ShipSubsystemConsumableModule::OnUpdateAbility() {
    if (_healthPerSecond <= 0) return;
    FireableBase& hull = *Ship->Fireable();
    _healthDue += _healthPerSecond * engine::Time::Delta;
    float healed = std::floor(std::min(_healthDue, _healthToGive));
    _healthDue -= healed;
    _healthToGive -= healed;
    hull.HealthToHeal -= healed;
    hull.SetHealth(hull.Health() + static_cast<int>(healed));
}

void ShipSubsystemConsumableModule::OnEndAbility() {
    if (HasAbility()) SetAbility(false);
    if (Ship->Fireable()) Ship->Fireable()->HealthToHeal -= std::exchange(_healthToGive, 0.f);
    _spawnedFX.Return();
}

void ShipSubsystemConsumableModule::ShowEffect() {
    _spawnedFX.Return();
    _spawnedFX = Effects::SpawnOn(_onUseSubsystemFX, Ship->Place());
}

void ShipSubsystemConsumableModule::LoadTubes() {
    AmmoStorageBehaviour()->SetProjectileDef(Service<PseudoDefinitions>()->GetProjectileDef(_def->MechanicTag));
    for (const Ref<ShipTurret>& turret : Ship->ShipTurrets)
        if (turret->TakesModules()) return turret->SetAttachedModule(this);
}

float ShipSubsystemConsumableModule::TorpedoRange() const {
    Ref<ProjectileDef> torpedo = Service<PseudoDefinitions>()->GetProjectileDef(_def->MechanicTag);
    return torpedo ? torpedo->FireRange() * PlayerController->ModuleBuff()->UltimateRangeMultiplier : 0;
}

void ShipSubsystemConsumableModule::BeginRepair() {
    if (!BuffIs("hp_percent") || _def->Time <= 0) return;
    FireableBase& hull = *Ship->Fireable();
    _healthToGive = std::round(_buffDef->Value * static_cast<float>(hull.HealthMax));
    hull.HealthToHeal += _healthToGive;
    _healthPerSecond = _healthToGive / _def->Time;
    _healthDue = 0.5f; // so that the sum is rounded, not cut
}

// ---- what the abilities do

// Those that act at once, and leave nothing to undo.
void ShipSubsystemConsumableModule::RunOnce() {
    const String& tag = _def->MechanicTag;
    PlayerStatusController& statuses = *PlayerController->PlayerStatusController();
    std::optional<StatusType> cured = tag == "fire"      ? StatusType::Fire
                                      : tag == "sealant" ? StatusType::Depressurization
                                      : tag == "engine"  ? StatusType::TurbineMalfunction
                                                         : std::optional<StatusType>();
    if (cured) statuses.OnStatusModuleUsed(*cured);
    if (cured || tag == "repair") engine::Sound::PlayOn("repair", &Ship->Owner());
    if ((cured || tag == "repair") && PlayerController->IsGlobalPlayer())
        PlayerController->IncrementQuestPool(SubmarineQuestType::REPAIR_BOAT_HP, 1);
    if (tag == "clear_statuses") statuses.ClearAllStatuses();
    if (tag == "invul") statuses.TryApplyStatus("Invulnerability", _def->Time, 1, 1, PlayerController);
    if (tag == "instant_reload")
        for (const Ref<ShipTurret>& turret : Ship->ShipTurrets) turret->WeaponRef->InstantReload();
}

// Those that last.
void ShipSubsystemConsumableModule::SetAbility(bool on) {
    const String& tag = _def->MechanicTag;
    ConsumableModuleBuff& buff = *PlayerController->ModuleBuff();
    if (tag == "reload_time") return SetReloadBuff(on);
    if (tag == "increase_status_chance") return SetStatusChance(on);
    if (tag == "fireangle_main" && BuffIs("fireangle_main"))
        return buff.SetFireSectorAngleOverride_Main(on ? _buffDef->Value : -1);
    if (tag == "sec_projectile_id" && (on ? !!_buffDef : BuffIs("sec_projectile_id")))
        buff.SecondaryProjectileIdOverride = on ? _buffDef->StrValue : String("");
    SetBuff(on);
}

void ShipSubsystemConsumableModule::SetBuff(bool on) {
    using Buff = ConsumableModuleBuff;
    static constexpr struct {
        std::string_view tag, param;
        float Buff::*value;
        float neutral;
        bool endsWhateverTheRow = false;
    } Rules[] = {
        {"firerange", "firerange", &Buff::UltimateRangeMultiplier, 1, true},
        {"increase_damage", "damage_main", &Buff::UltimateDamageMultiplier, 0, true},
        {"speed_up", "speed", &Buff::UltimateSpeedMultipler, 0},
        {"noise_reduction", "noise_reduction", &Buff::UltimateNoiseMultiplier, 1},
        {"increase_crit_chance", "crit_chance", &Buff::UltimateCritChanceAdd, 0},
        {"armor", "reduce_damage", &Buff::UltimateIncomingDamageReduce, 0},
        {"fireangle_secondary", "fireangle_secondary", &Buff::FireSectorAngleOverride_Secondary, -1},
    };
    for (const auto& rule : Rules)
        if (_def->MechanicTag == rule.tag && (BuffIs(rule.param) || (!on && rule.endsWhateverTheRow)))
            (*PlayerController->ModuleBuff()).*rule.value = StrongestThatRuns(rule.param, rule.neutral);
}

// Among this module and those of its kind on the same vessel, such as a booster and the ultimate.
float ShipSubsystemConsumableModule::StrongestThatRuns(std::string_view param, float neutral) const {
    float strongest = neutral;
    const Ref<ShipHardpointSystem>& mounts = PlayerController->HardpointSystem();
    if (!mounts) return neutral;
    for (const Ref<ShipHardpoint>& mount : mounts->Hardpoints()) {
        auto module = mount ? mount->GetCurrentSubsystem().As<ShipSubsystemConsumableModule>() : nullptr;
        if (!module || module->_runningAbilities == 0 || module->_def->MechanicTag != _def->MechanicTag) continue;
        if (!module->BuffIs(param)) continue;
        float value = module->_buffDef->Value;
        if (std::abs(value - neutral) > std::abs(strongest - neutral)) strongest = value;
    }
    return strongest;
}

// Each weapon stays as far loaded as it is, while the time for a full load changes.
void ShipSubsystemConsumableModule::SetReloadBuff(bool on) {
    if (!BuffIs("reload_main")) return;
    std::vector<std::pair<Ref<Weapon>, std::span<const float>>> progress;
    for (const Ref<ShipTurret>& turret : Ship->ShipTurrets) {
        if (!turret || !turret->WeaponRef) continue; // the vessel is being taken apart
        if (on)
            turret->WeaponRef->ReduceReloadTime(_buffDef->Value);
        else
            progress.emplace_back(turret->WeaponRef, turret->WeaponRef->GetCurrentAmmoReloadTimesNormalized());
    }
    PlayerController->ModuleBuff()->UltimateReloadSpeedMultiplier = on ? _buffDef->Value : 0;
    for (const auto& [weapon, shares] : progress) weapon->SetReloadTimeByNormalizedValue(shares);
}

void ShipSubsystemConsumableModule::SetStatusChance(bool on) {
    const char* status = BuffIs("immobilize_chance")      ? "TurbineMalfunction"
                         : BuffIs("fire_chance")          ? "Fire"
                         : BuffIs("decompression_chance") ? "Depressurization"
                                                          : nullptr;
    ConsumableModuleBuff& buff = *PlayerController->ModuleBuff();
    if (on ? !!_buffDef : !!status) buff.UltimateStatusChanceOverride = on ? _buffDef->Value : 0;
    if (status) buff.UltimateProjectileStatusOverride = on ? status : "";
}
