#include "sharedlogic/modules/SubmarineChestModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RandomModule.h"
#include "sharedlogic/modules/RouletteModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"

MODULE(SubmarineChestModule, ChestModule)

namespace {

constexpr SubmarineBlueprintType BoatParts[] = {SubmarineBlueprintType::Hull, SubmarineBlueprintType::Engine,
                                                SubmarineBlueprintType::MainWeapon,
                                                SubmarineBlueprintType::SecondWeapon};
using PartWeight = std::pair<SubmarineBlueprintType, Decimal>;

Decimal WeightOfPart(const PartWeight& part) { return part.second; }

} // namespace

Ref<ChestsRewardDef> SubmarineChestModule::SetupReward(const Ref<ChestsRewardDef>& rewardDef) {
    Ref<ChestsRewardDef> reward = Clone(rewardDef);
    if (!reward->ItemId.IsNullOrEmpty()) return reward;
    const String& type = reward->ItemType;
    auto ofType = [](ConsumableModuleType wanted) {
        return [wanted](ConsumableModuleType type) { return type == wanted; };
    };
    if (type == "bp")
        PickBlueprint(*reward);
    else if (type == "color")
        PickModule(*reward, {1, 1, 0}, ofType(ConsumableModuleType::Color));
    else if (Ref<ChestRewardModifierDef> limits = _experienceModule->GetChestRewardModifierDef()) {
        if (type == "module")
            PickModule(*reward, {limits->moduleTierMin, limits->moduleTierMax, limits->maxTierChance},
                       [](ConsumableModuleType kind) {
                           return kind == ConsumableModuleType::Active || kind == ConsumableModuleType::Passive;
                       });
        if (type == "torpedo")
            PickModule(*reward, {limits->torpTierMin, limits->torpTierMax, limits->maxTierChance},
                       ofType(ConsumableModuleType::Torpedo));
        if (type == "emblem") // always of the lowest tier
            PickModule(*reward, {limits->emblemTierMin, limits->emblemTierMin, limits->maxTierChance},
                       ofType(ConsumableModuleType::Emblem));
    }
    return reward;
}

// A tier that the player's boats can still use. Fully upgraded boats don't count.
int32_t SubmarineChestModule::PickBlueprintTier(float highestChance) {
    int32_t lowest = _ruzivevedoModule->MaxAcceptableTier(), highest = 0;
    for (const Ref<SubmarineItem>& boat : _ruzivevedoModule->GetAllRuzivevedo(false)) {
        if (!_ruzivevedoModule->Knows(boat)) continue;
        if (std::all_of(std::begin(BoatParts), std::end(BoatParts),
                        [&](auto part) { return _upgradesModule->HasUpgradeMaxLevel(part, boat); }))
            continue;
        int32_t tier = _ruzivevedoModule->GetSubmarineDef(boat->ItemId)->Tier;
        lowest = std::min(lowest, tier);
        highest = std::max(highest, tier);
    }
    int32_t tier = _randomModule->RandomInt(lowest, highest + 1);
    if (_randomModule->Random() < Decimal(highestChance) && _ruzivevedoModule->MaxAcceptableTier() >= highest)
        tier = highest;
    return tier == 0 ? 1 : tier;
}

void SubmarineChestModule::PickBlueprint(ChestsRewardDef& reward) {
    if (reward.Tier < 1) {
        Ref<ChestRewardModifierDef> limits = _experienceModule->GetChestRewardModifierDef();
        reward.Tier = PickBlueprintTier(limits ? limits->maxTierChance : 0);
    }
    // The part that the player has fewest blueprints for is a little more likely.
    std::vector<PartWeight> parts;
    int fewest = -1;
    int32_t fewestAmount = 999;
    for (SubmarineBlueprintType part : BoatParts) {
        int32_t amount = _blueprintModule->GetSubmarineBlueprintsAmount(part, reward.Tier);
        if (amount < fewestAmount) {
            fewestAmount = amount;
            fewest = static_cast<int>(parts.size());
        }
        parts.emplace_back(part, Decimal::Parse("0.25"));
    }
    if (fewest >= 0) parts[static_cast<size_t>(fewest)].second = Decimal::Parse("0.4");
    reward.ItemId = EnumText(_randomModule->ChooseByRandom(parts, WeightOfPart).first);
}

template <class Test> void SubmarineChestModule::PickModule(ChestsRewardDef& reward, ModulePick pick, Test test) {
    int32_t tier = _randomModule->RandomInt(pick.lowestTier, pick.highestTier);
    if (_randomModule->Random() < Decimal(pick.highestChance)) tier = pick.highestTier;
    List<Ref<ConsumableModuleDef>> candidates;
    for (const Ref<ConsumableModuleDef>& def : *_moduleDefs)
        if (test(def->Type) && def->Tier == tier && static_cast<int32_t>(def->Rarity) == reward.Rarity)
            candidates.Add(def);
    int32_t index = _randomModule->RandomInt(0, candidates.Count());
    if (candidates.IsEmpty())
        return Log(Format("No {} of tier {} and rarity {}", reward.ItemType, tier, reward.Rarity));
    reward.Tier = candidates[index]->Tier;
    reward.ItemId = candidates[index]->Id;
}

Ref<ChestsRewardDef> SubmarineChestModule::GiveRewardToPlayer(const Ref<ChestsRewardDef>& rewardDef,
                                                              int32_t multiplier) {
    ChestsRewardDef& reward = *rewardDef;
    if (multiplier != 1) reward.Amount *= multiplier;
    const String &type = reward.ItemType, &item = reward.ItemId;
    auto addMoney = [&](MoneyType money) { _moneyModule->Add(money, reward.Amount, reward.RewardSource, reward.Id); };

    if (type == "soft_currency")
        addMoney(MoneyType::MoneyTypeIngame);
    else if (type == "hard_currency")
        addMoney(MoneyType::MoneyTypeReal);
    else if (type == "material_currency")
        addMoney(MoneyType::MoneyTypeMaterials);
    else if (type == "collect_currency") {
        if (!item.IsNull() && item.StartsWith("MoneyTypeCollect"))
            if (std::optional<MoneyType> money = EnumFrom<MoneyType>(item)) addMoney(*money);
    } else if (type == "key_currency")
        _rouletteModule->AddKeys(reward.Amount, reward.RewardSource, reward.Id);
    else if (item.IsNullOrEmpty()) { // nothing was found to pick
        Log("Nothing to grant for reward " + reward.Id);
        return nullptr;
    } else if (type == "bp")
        _blueprintModule->AddSubmarineBlueprintsByName(item, reward.Tier, reward.Amount, reward.RewardSource,
                                                       reward.Id);
    else if (type == "module" || type == "torpedo" || type == "emblem")
        _consumableModule->AddModule(item, reward.Amount);
    else if (type == "color")
        _customizationModule->AddColor(item, reward.Amount);
    else if (type == "submarine")
        _ruzivevedoModule->GiveSubmarine(item);
    else if (type == "premium")
        _premiumModule->BuyPremiumPackage(item);
    else if (type == "locker")
        _lockerModule->Unlock(item);
    else if (type == "event_points")
        _eventModule->AddScore(item, reward.Amount, reward.RewardSource, reward.Id);
    else
        return nullptr;
    return rewardDef;
}

Ref<ChestsRewardDef> SubmarineChestModule::GenerateBlueprintReward(const Ref<SubmarineItem>& submarine,
                                                                   int32_t amount) {
    int32_t tier = _ruzivevedoModule->GetSubmarineDef(submarine->ItemId)->Tier, top = 0;
    for (SubmarineBlueprintType part : BoatParts)
        top = std::max(top, _blueprintModule->GetSubmarineBlueprintsAmount(part, tier) + 1);
    std::vector<PartWeight> parts;
    for (SubmarineBlueprintType part : BoatParts)
        parts.emplace_back(part, Decimal(top - _blueprintModule->GetSubmarineBlueprintsAmount(part, tier)));
    SubmarineBlueprintType part = _randomModule->ChooseByRandom(parts, WeightOfPart).first;
    return New<ChestsRewardDef>({.ItemType = "bp", .Amount = amount, .ItemId = EnumText(part), .Tier = tier});
}
