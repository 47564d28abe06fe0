// Raises the four parts of a boat one level at a time. A step costs soft currency and blueprints and succeeds by
// chance; more blueprints raise the chance, and so does every failure. Levels and chances are kept on the boat.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/FleetDefs.h"

class BasesModule;
class BlueprintModule;
class LockerModule;
class MoneyModule;
class RandomModule;
class RuzivevedoModule;

class SubmarineUpgradesModule : public SharedLogicModule<SubmarineUpgradesModuleState> {
public:
    ScheduledAction<int32_t> OnFailedToUpgrade;          // slot
    ScheduledAction<String, int32_t> OnUpgradeSuccessed; // part, new level
    Event<Ref<SubmarineItem>> OnUpgradeSuccessInternal;
    Event<Ref<SubmarineItem>> OnUpgradeFailInternal;

    int32_t GetSubmarineUpgradeLevel(SubmarineBlueprintType type, const Ref<SubmarineItem>& item) const {
        return PartLevel(type, *item);
    }
    bool HasUpgradeMaxLevel(SubmarineBlueprintType type, const Ref<SubmarineItem>& item) const;
    bool CanUpgrade(SubmarineBlueprintType type, const Ref<SubmarineItem>& item) const;
    // Of the active boat, with so many extra blueprints. May exceed 1.
    Decimal GetBlueprintChanceUpgrade(SubmarineBlueprintType type, int32_t countBlueprints) const;
    float GetSubmarineUpgradeDelta(SubmarineBlueprintType type, int32_t slotIndex) const;
    int32_t GetSoftPrice(SubmarineBlueprintType type, const Ref<SubmarineItem>& item) const; // of the next step
    int32_t SubmarineLevel(int32_t slotIndex) const;
    int32_t SubmarineLevelBySerialId(int32_t serialId) const;
    int32_t SubmarineMaxLevelById(const String& submarineId) const; // 0 when the player has none

    void TryUpgrade(SubmarineBlueprintType submarineUpgradeType, int32_t slotIndex, int32_t blueprintsCount);
    void TryUpgradeHull(int32_t slotIndex, int32_t blueprintsCount) {
        TryUpgrade(SubmarineBlueprintType::Hull, slotIndex, blueprintsCount);
    }
    void TryUpgradeEngine(int32_t slotIndex, int32_t blueprintsCount) {
        TryUpgrade(SubmarineBlueprintType::Engine, slotIndex, blueprintsCount);
    }
    void TryUpgradeMainWeapon(int32_t slotIndex, int32_t blueprintsCount) {
        TryUpgrade(SubmarineBlueprintType::MainWeapon, slotIndex, blueprintsCount);
    }
    void TryUpgradeSecondWeapon(int32_t slotIndex, int32_t blueprintsCount) {
        TryUpgrade(SubmarineBlueprintType::SecondWeapon, slotIndex, blueprintsCount);
    }
    void TryRefundBlueprints(MoneyType costType, int32_t costAmount, SubmarineBlueprintType bpType,
                             int32_t submarineTier, int32_t blueprintsAmount);

private:
    static int32_t& PartLevel(SubmarineBlueprintType type, SubmarineItem& item);
    Ref<SubmarineUpgradesDef> NextStep(SubmarineBlueprintType type,
                                       const Ref<SubmarineItem>& item) const; // none at the top
    void FinishUpgrade(SubmarineBlueprintType type, const Ref<SubmarineItem>& boat);

    Service<Map<String, Ref<SubmarineUpgradesDef>>> _submarineUpgradesDefDict;
    Service<List<Ref<UpgradeBlueprintChancesDef>>> _upgradeBlueprintChancesDefs;
    Service<Map<String, Ref<SubmarineDef>>> _submarineDefDict;
    Service<Map<String, Ref<PriceDef>>> _priceDefDict;
    Service<List<Ref<LockerDef>>> _lockerDefs;
    Service<MoneyModule> _moneyModule;
    Service<RandomModule> _randomModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<BlueprintModule> _blueprintModule;
    Service<LockerModule> _lockerModule;
    Service<BasesModule> _basesModule;
};
