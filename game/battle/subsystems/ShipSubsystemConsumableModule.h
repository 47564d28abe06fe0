// A module on a vessel: a repair, a boost, a cure, the boat's special ability, a load of special torpedoes or an
// emblem. Its row in the tables says which. Every client runs the ability on its own copy.
#pragma once

#include "engine/templates/Pool.h"
#include "game/battle/subsystems/ShipSubsystemBase.h"
#include "sharedlogic/tables/FleetDefs.h"

class ShipSubsystemConsumableModule : public ShipSubsystemBase {
public:
    const Ref<S::ConsumableModuleDef>& Def() const { return _def; } // none for an unknown item
    bool IsTorpedo() const { return GetConsumableModuleType() == S::ConsumableModuleType::Torpedo; }

    void SetItemId(const String& itemId) override;
    String GetConsumableModuleMechanicTag() const override { return _def ? _def->MechanicTag : String(""); }
    S::ConsumableModuleType GetConsumableModuleType() const override {
        return _def ? _def->Type : S::ConsumableModuleType::None;
    }
    void UseSubsystemByHand() override;
    bool IsReadyToUseByOtherSystems() override;
    float GetTotalReloadTimeNormalized() override;
    void LoadTubes();           // with its special torpedo
    float TorpedoRange() const; // of that one

protected:
    void OnCreated() override;
    void OnInitialize() override;
    void OnDisabled() override { CutOff(); }
    void OnDestroyed() override;
    virtual void OnStartAbility();
    virtual void OnUpdateAbility();
    virtual void OnEndAbility();

private:
    engine::Routine RunAbility();
    void CutOff(); // ends a running ability early
    bool HasAbility() const;
    void SetAbility(bool on);
    void SetBuff(bool on);
    float StrongestThatRuns(std::string_view param, float neutral) const;
    void SetReloadBuff(bool on);
    void SetStatusChance(bool on);
    void RunOnce();
    bool BuffIs(std::string_view param) const { return _buffDef && _buffDef->Param == param; }
    void BeginRepair();
    void ShowEffect();
    String IconName() const;

    String _onUseSubsystemFX = ""; // in the pool of particles; set in the template
    Ref<S::ConsumableModuleDef> _def;
    Ref<S::ConsumableModuleBuffDef> _buffDef; // or none
    engine::Pooled _spawnedFX;
    int _runningAbilities = 0; // more than one when the cooldown is shorter than the ability
    float _healthPerSecond = 0;
    float _healthToGive = 0; // by the repair that runs
    float _healthDue = 0;    // less than a whole point, carried to the next frame
};
