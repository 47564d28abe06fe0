// Base of what a hardpoint holds: weapons and modules. Charges, cooldown and active time are optional components beside
// it. Every client has a copy, and all copies are used by the same remote call.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/battle/subsystems/ShipWeaponInstanceLOD.h"
#include "sharedlogic/tables/TableEnums.h"

class PlayerController;
class ShipBase;
class ShipSubsystemConsumableModule;
class SubsystemAmmoStorage;
class SubsystemDuration;
class SubsystemReloader;
namespace engine {
class Sprite;
}

ENUM_HERE(SubSystemType, NONE, TURRET, LONGRANGEWEAPON, OTHERSUBSYSTEM, Sonar)

class ShipSubsystemBase : public engine::Behaviour {
public:
    SubSystemType SubsystemType = SubSystemType::NONE;
    S::SubSystemControlType SubsystemControlType = S::SubSystemControlType::AUTO;
    String SusbsystemName = "", SusbsystemVoiceUsing = "";
    Ref<engine::Sprite> SusbsystemIcon;

    // Only for reading.
    String ItemId = ""; // of the weapon or module
    Ref<::PlayerController> PlayerController;
    Ref<ShipBase> Ship;
    Ref<ShipSubsystemConsumableModule> AttachedModule; // whose charges it spends in place of its own
    Ref<SubsystemDuration> DurationBehaviour;          // or none
    Ref<SubsystemReloader> ReloaderBehaviour;          // or none
    float NormalizedAimingDuration = 0;
    Vec3 TargetPoint;

    // ---- Installing
    void SetMainShip(Ref<ShipBase> ship, Ref<::PlayerController> playerController); // then `OnInitialize`
    virtual void SetItemId(const String& itemId) { ItemId = itemId; }
    virtual void OnSpawn() {}
    const String& SubsystemLocalizedName();
    virtual String GetConsumableModuleMechanicTag() const { return ""; }
    virtual S::ConsumableModuleType GetConsumableModuleType() const { return S::ConsumableModuleType::None; }

    // ---- Using
    bool IsReadyToUse();
    virtual bool IsReadyToUseByOtherSystems() { return true; }
    void SetNormalizedAimingDuration(float duration) { NormalizedAimingDuration = duration; }
    void SetTargetPoint(Vec3 point) { TargetPoint = point; }
    virtual void UseSubsystemByHand();

    // ---- Charges
    Ref<SubsystemAmmoStorage> AmmoStorageBehaviour() const; // the attached module's, its own, or none
    bool UseAmmoCount() const;
    int CurrentAmmo() const;
    void SetAmmoCount(int count);
    virtual void ReloadAmmoSubsytem();
    void SetAttachedModule(Ref<ShipSubsystemConsumableModule> module) { AttachedModule = std::move(module); }
    void UpdateAttachedModule(); // lets an empty one go

    // ---- Reloading; shares run from 0 to 1, times are seconds
    virtual std::span<const float> GetAmmoReloadTimesNormalized() { return {}; } // valid until the next call
    virtual float GetTotalReloadTimeNormalized() { return 0; }
    virtual float GetReloadTime() { return 0; }
    virtual float GetCurrentReloadTime() { return 0; }
    virtual float GetProjectileSwitchDuration() { return 0; }

    // ---- Active time
    bool UseDuration() const { return !!DurationBehaviour; }
    int GetCurrentDurationTime() const;
    int GetCurrentDurationTimeMax() const;
    float GetCurrentDurationProcent() const;

protected:
    virtual void OnInitialize() {}
    void OnStarted() override;
    void OnFrame() override;
    void SpendCharge();

private:
    std::optional<ShipWeaponInstanceLOD> _shipWeaponInstanceLOD;
    mutable std::optional<Ref<SubsystemAmmoStorage>> _ammoStorageBehaviour; // once it was looked for
    String _subsystemLocalizedNameChache = "";
};
