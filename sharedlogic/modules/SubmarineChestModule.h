// Grants every reward of the game, whoever gives it: picks the concrete item where a reward leaves it open, and hands
// it to the module that owns its kind.
#pragma once

#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/modules/ChestModule.h"
#include "sharedlogic/tables/FleetDefs.h"

class BlueprintModule;
class ConsumableModule;
class CustomizationModule;
class ExperienceModule;
class GameModeEventModule;
class LockerModule;
class MoneyModule;
class PremiumModule;
class RouletteModule;
class RuzivevedoModule;
class SubmarineUpgradesModule;

class SubmarineChestModule : public ChestModule {
public:
    Ref<ChestsRewardDef> SetupReward(const Ref<ChestsRewardDef>& rewardDef) override;
    Ref<ChestsRewardDef> GiveRewardToPlayer(const Ref<ChestsRewardDef>& rewardDef) override {
        return GiveRewardToPlayer(rewardDef, 1);
    }
    // Multiplies the amount in the record that is given, so it takes copies only.
    Ref<ChestsRewardDef> GiveRewardToPlayer(const Ref<ChestsRewardDef>& rewardDef, int32_t multiplier);
    // Blueprints for the given boat, of the part that the player has fewest for. Not granted yet.
    Ref<ChestsRewardDef> GenerateBlueprintReward(const Ref<SubmarineItem>& submarine, int32_t amount);

private:
    struct ModulePick {
        int32_t lowestTier, highestTier;
        float highestChance;
    };
    int32_t PickBlueprintTier(float highestChance);
    void PickBlueprint(ChestsRewardDef& reward);
    template <class Test> void PickModule(ChestsRewardDef& reward, ModulePick pick, Test test);

    Service<List<Ref<ConsumableModuleDef>>> _moduleDefs;
    Service<MoneyModule> _moneyModule;
    Service<ExperienceModule> _experienceModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<ConsumableModule> _consumableModule;
    Service<SubmarineUpgradesModule> _upgradesModule;
    Service<BlueprintModule> _blueprintModule;
    Service<RouletteModule> _rouletteModule;
    Service<PremiumModule> _premiumModule;
    Service<LockerModule> _lockerModule;
    Service<CustomizationModule> _customizationModule;
    Service<GameModeEventModule> _eventModule;
};
