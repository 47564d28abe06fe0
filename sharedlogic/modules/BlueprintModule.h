// The player's blueprints: stacks by boat part and tier, spent on upgrades and granted by boxes and rewards.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/FleetRecords.h"

class BlueprintModule : public SharedLogicModule<BlueprintModuleState> {
public:
    ScheduledAction<SubmarineBlueprintType, int32_t> OnBlueprintAdded;                  // new amount
    ScheduledAction<SubmarineBlueprintType, int32_t, String, String> OnBlueprintEarned; // amount, source, item id
    ScheduledAction<SubmarineBlueprintType, int32_t, String> OnBlueprintSpent;          // amount, "tier_" and the tier
    ScheduledAction<> AmountChanged;

    Ref<SubmarineBlueprintItemGroup> GetSubmarineBlueprint(SubmarineBlueprintType blueprintType, int32_t tier) const;
    int32_t GetSubmarineBlueprintsAmount(SubmarineBlueprintType blueprintType, int32_t tier) const;
    bool SubmarineEnough(SubmarineBlueprintType blueprintType, int32_t tier, int32_t amount) const {
        return GetSubmarineBlueprintsAmount(blueprintType, tier) >= amount;
    }

    void AddSubmarineBlueprints(SubmarineBlueprintType blueprintType, int32_t tier, int32_t amount, String source,
                                String itemId);
    void AddSubmarineBlueprintsByName(const String& blueprintType, int32_t tier, int32_t amount, const String& source,
                                      const String& itemId);
    void AddSubmarineHullBlueprints(int32_t tier, int32_t amount, String source, String itemId) {
        AddSubmarineBlueprints(SubmarineBlueprintType::Hull, tier, amount, source, itemId);
    }
    void AddSubmarineEngineBlueprints(int32_t tier, int32_t amount, String source, String itemId) {
        AddSubmarineBlueprints(SubmarineBlueprintType::Engine, tier, amount, source, itemId);
    }
    void AddSubmarineMainWeaponBlueprints(int32_t tier, int32_t amount, String source, String itemId) {
        AddSubmarineBlueprints(SubmarineBlueprintType::MainWeapon, tier, amount, source, itemId);
    }
    void AddRuzivevedOecondWeaponBlueprints(int32_t tier, int32_t amount, String source, String itemId) {
        AddSubmarineBlueprints(SubmarineBlueprintType::SecondWeapon, tier, amount, source, itemId);
    }
    void RuzivevedOpend(SubmarineBlueprintType blueprintType, int32_t tier, int32_t amount); // spends
    void MigrateV2(const List<Ref<SubmarineBlueprintItem>>& items);
};
