// When a bot uses its modules, and when and where it fires. It goes through the same calls as a player.
#include "engine/maths/Random.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/bots/BotTargetSelectBehaviour.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/subsystems/ShipSubsystemConsumableModule.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/targeting/AimingHelper.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/switches/UiBotController.h"

// Made anew for each vessel.
class PlayerController::BotWeapons {
public:
    explicit BotWeapons(PlayerController& bot) : _bot(bot) {}
    void Update();

private:
    // A hardpoint and the earliest game time at which the bot may use it again. The subsystem is
    // fetched from the hardpoint at each use instead of being kept here.
    struct Mount {
        Ref<ShipHardpoint> hardpoint;
        // Starting at 0 makes a mount due from the first update.
        float nextUseTime = 0;

        int16_t Id() const { return static_cast<int16_t>(hardpoint->GetSubsystemId()); }
        bool IsDue() const { return nextUseTime <= engine::Time::Game; }
    };

    void Collect(std::vector<Mount>& mounts, std::initializer_list<SubSystemType> types); // unless it has some
    bool UseModules(); // true when the weapons were reloaded at once
    bool IsWorthUsing(const String& mechanic) const;
    bool IsReloading(SubSystemType type) const;
    void UseWeapon(Mount& mount, bool justReloaded);
    float NextShotTime(ShipSubsystemBase& weapon) const;
    Vec3 LeadTarget(const Weapon& gun) const;

    PlayerController& _bot;
    std::vector<Mount> _modulesCached, _weaponsCached;
    bool botWaitBeforeShoot = true; // a target that has just come into sight gets a moment
};

// While the list is empty, every call scans the hardpoints again, so a vessel whose subsystems are
// mounted late is still picked up. Once there is one entry, nothing more is added.
void PlayerController::BotWeapons::Collect(std::vector<Mount>& mounts, std::initializer_list<SubSystemType> types) {
    if (!mounts.empty()) return;
    for (const Ref<ShipHardpoint>& hardpoint : _bot._hardpointSystem->Hardpoints()) {
        Ref<ShipSubsystemBase> subsystem = hardpoint->GetCurrentSubsystem();
        if (subsystem && std::ranges::count(types, subsystem->SubsystemType)) mounts.push_back({hardpoint});
    }
}

// Modules come before weapons, so that an instant reload can lead to a shot in the same update. A
// bot that is told only to move still uses its modules but doesn't fire.
void PlayerController::BotWeapons::Update() {
    Collect(_modulesCached, {SubSystemType::NONE});
    Collect(_weaponsCached, {SubSystemType::TURRET, SubSystemType::LONGRANGEWEAPON});
    bool justReloaded = UseModules();
    if (_bot._botBehaviour->BehaviourPrioritet() == BehaviourPrioritet::OnlyMovement) return;
    for (Mount& mount : _weaponsCached) UseWeapon(mount, justReloaded);
}

bool PlayerController::BotWeapons::UseModules() {
    // A torpedo module needs a torpedo turret that has no module attached yet.
    bool torpedoAllowed = std::ranges::any_of(_bot._ship->ShipTurrets, [](const Ref<ShipTurret>& turret) {
        return turret && turret->SubsystemType == SubSystemType::LONGRANGEWEAPON && !turret->AttachedModule;
    });
    bool instantReloadUsed = false;
    for (Mount& mount : _modulesCached) {
        Ref<ShipSubsystemBase> module = mount.hardpoint->GetCurrentSubsystem();
        if (!module || !mount.IsDue() || !module->IsReadyToUse()) continue;
        // The pause is set before the module is judged, so one that isn't worth using now is also
        // left alone until it ends.
        mount.nextUseTime = engine::Time::Game + static_cast<float>(engine::Random::Shared().Range(1, 10));

        using enum S::ConsumableModuleType;
        S::ConsumableModuleType type = module->GetConsumableModuleType();
        String mechanic = module->GetConsumableModuleMechanicTag();
        // The exchange hands the permission to the first torpedo module and clears it, so one pass
        // uses at most one of them.
        bool uses = type == Torpedo ? std::exchange(torpedoAllowed, false)
                                    : (type == Active || type == Ultimate) && IsWorthUsing(mechanic);
        if (!uses) continue;
        _bot.UseSubsystemById(mount.Id());
        instantReloadUsed |= mechanic == "instant_reload";
    }
    return instantReloadUsed;
}

bool PlayerController::BotWeapons::IsWorthUsing(const String& mechanic) const {
    using enum StatusType;
    // A status that is about to end isn't worth a module, hence the minimum of 2 for its remaining
    // lifetime.
    auto lingers = [this](StatusType status) { return _bot._statusController->IsStatusLifetimeMoreThan(status, 2); };
    // At 0.6 of its health a bot uses armor but holds back repair; at 0.5 it uses both.
    if (mechanic == "repair" || mechanic == "invul") return _bot.GetHealthProcent() <= 0.5f;
    if (mechanic == "armor") return _bot.GetHealthProcent() <= 0.75f;
    if (mechanic == "fire") return lingers(Fire);
    if (mechanic == "sealant") return lingers(Depressurization);
    if (mechanic == "engine") return lingers(TurbineMalfunction);
    if (mechanic == "clear_statuses") return lingers(Fire) || lingers(TurbineMalfunction) || lingers(Depressurization);
    if (mechanic == "reload_time" || mechanic == "instant_reload") return IsReloading(SubSystemType::LONGRANGEWEAPON);
    if (mechanic == "increase_damage" || mechanic == "increase_status_chance" || mechanic == "increase_crit_chance")
        return IsReloading(SubSystemType::TURRET); // so it is in a fight
    // A mechanic that isn't named above is used whenever it is due and ready.
    return true;
}

bool PlayerController::BotWeapons::IsReloading(SubSystemType type) const {
    return std::ranges::any_of(_bot._ship->ShipTurrets, [type](const Ref<ShipTurret>& turret) {
        return turret && turret->SubsystemType == type && !turret->IsReadyToUse();
    });
}

// Runs for each weapon on every update and passes through several gates: the pause, a target,
// sight and range, and the moment of hesitation. The shot goes through OnUseTurret.
void PlayerController::BotWeapons::UseWeapon(Mount& mount, bool justReloaded) {
    Ref<ShipTurret> turret = mount.hardpoint->GetCurrentSubsystem().As<ShipTurret>();
    if (!turret) return Log::Error("{} weaponSubsystem is null!", _bot.Owner().Name());
    bool isTorpedo = turret->SubsystemType == SubSystemType::LONGRANGEWEAPON;
    if (isTorpedo) _bot._ship->SetMainWeapon(turret);
    // After an instant reload the pause no longer counts, but the turret must still report that it
    // is ready.
    if (!(mount.IsDue() || (justReloaded && turret->IsReadyToUse())) || !_bot._searcher->HasTarget()) return;

    const Ref<ShipBase>& target = _bot._searcher->BotVisibleTarget;
    // Losing sight of the target arms the hesitation again for the next one that appears.
    if (!target) botWaitBeforeShoot = true;
    if (!target || !_bot._ship->TargetInFireRange(target, turret->WeaponRef->FireRange())) return;
    // The next time is set before the hesitation is checked, so the weapon that hesitates waits a
    // full interval before its next attempt. The flag is shared: the first weapon in range uses it
    // up, and the others may fire.
    mount.nextUseTime = NextShotTime(*turret);
    if (std::exchange(botWaitBeforeShoot, false)) return;
    // Torpedoes are sent to the target's present position, other turrets to the point where it is
    // expected to be.
    if (isTorpedo)
        _bot.OnUseTurret(mount.Id(), target->Place().Position(), 1, true);
    else
        _bot.OnUseTurret(mount.Id(), LeadTarget(*turret->WeaponRef), 0, true);
}

// A bot hesitates for a share of the reload time.
float PlayerController::BotWeapons::NextShotTime(ShipSubsystemBase& weapon) const {
    const Ref<S::BotPresetDef>& preset = _bot._botPresetDef;
    float delay = preset ? Utilities::GetRandomFloat(preset->minPerWeaponAttackDelay, preset->maxPerWeaponAttackDelay)
                         : Utilities::GetRandomFloat(0.1f, 0.6f);
    // With a reload of 10 and a delay of 0.5 the next shot is due after 15; the override cuts the
    // delay to 0.2, which makes it 12.
    if (_bot._searcher->OverrideBotsLogic) delay *= 0.4f;
    return engine::Time::Game + weapon.GetReloadTime() * (1 + delay);
}

Vec3 PlayerController::BotWeapons::LeadTarget(const Weapon& gun) const {
    // Speed and target have to be set before the prediction, because the helper is shared by the
    // bot's turrets and would otherwise work with the values of an earlier shot.
    _bot._aimingHelper->SetProjectileSpeed(gun.GetProjectileSpeed());
    _bot._aimingHelper->SetTarget(_bot._searcher->CurrentTarget->Vehicle->playerController);
    Vec3 predicted = _bot._aimingHelper->PredictHitPoint();
    // The target selection, if there is one, may shift the predicted point for this bot.
    const auto& skill = _bot._searcher->BotTargetSelectBehaviour();
    return skill ? skill->TransformTargetPointForBot(_bot.Place().Position(), predicted, _bot) : predicted;
}

void PlayerController::UpdateAiSubsystems() {
    bool isArmedHere = _isMyBot || (UiBotController::EnableAiControlForPlayer && IsGlobalPlayer());
    // IsDead is also true without a vessel, so BotWeapons can use the vessel without checking for
    // it.
    if (!isArmedHere || IsDead() || _isDeathTriggered) return;
    if (!_botWeapons) _botWeapons = New<BotWeapons>(*this);
    _botWeapons->Update();
}

void PlayerController::BotTurretExternalShoot() {
    if (!IsOffline() || !_isMyBot || !_ship) return;
    for (const Ref<ShipHardpoint>& hardpoint : _hardpointSystem->Hardpoints()) {
        Ref<ShipTurret> turret = hardpoint->GetCurrentSubsystem().As<ShipTurret>();
        if (!turret || turret->SubsystemType != SubSystemType::TURRET) continue;
        _ship->SetMainWeapon(turret);
        _aimingHelper->SetProjectileSpeed(turret->WeaponRef->GetProjectileSpeed());
        // Without a target, and with a point 500 units ahead, the turrets fire along the bow.
        _aimingHelper->SetTarget(nullptr);
        OnUseTurret(static_cast<int16_t>(hardpoint->GetSubsystemId()), Place().Position() + Place().Forward() * 500, 0,
                    true);
    }
}
