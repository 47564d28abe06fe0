// The charges of a subsystem. What the local player spends of a module also leaves the boat's stock for good.
#pragma once

#include "engine/core/Behaviour.h"
#include "sharedlogic/tables/BattleTables.h"
#include "sharedlogic/tables/FleetDefs.h"

class SubsystemAmmoStorage : public engine::Behaviour {
public:
    Ref<S::ProjectileDef> ProjectileDef; // that a turret fires while it spends from here; or none
    int AmmoCount = 0, AmmoCountMax = 0;
    bool AmmoRegen = false;
    float AmmoRegenTimeMax = 1; // seconds between two refills
    int AmmoRegenCount = 1;

    int GetAmmoCount() const { return AmmoCount; }
    void ReloadAmmo() { AmmoCount = AmmoCountMax; }
    void AddAmmo(int count); // raises the capacity too
    void SpendAmmo(int spendCount, bool isGlobalPlayer);
    void SetConsumableModuleDef(Ref<S::ConsumableModuleDef> def) { _consumableModuleDef = std::move(def); }
    void SetProjectileDef(Ref<S::ProjectileDef> def) { ProjectileDef = std::move(def); }

protected:
    void OnCreated() override { ReloadAmmo(); }
    void OnStarted() override;

private:
    void Refill();
    void ReportConsumption() const;

    Ref<S::ConsumableModuleDef> _consumableModuleDef;
};
