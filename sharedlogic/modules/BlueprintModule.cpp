#include "sharedlogic/modules/BlueprintModule.h"

#include "sharedlogic/engine/ModuleType.h"

MODULE(BlueprintModule)
BIND_COMMAND(BlueprintModule, AddSubmarineBlueprints)
BIND_COMMAND(BlueprintModule, AddSubmarineHullBlueprints)
BIND_COMMAND(BlueprintModule, AddSubmarineEngineBlueprints)
BIND_COMMAND(BlueprintModule, AddSubmarineMainWeaponBlueprints)
BIND_COMMAND(BlueprintModule, AddRuzivevedOecondWeaponBlueprints)

Ref<SubmarineBlueprintItemGroup> BlueprintModule::GetSubmarineBlueprint(SubmarineBlueprintType blueprintType,
                                                                        int32_t tier) const {
    if (!State->Blueprints) return nullptr;
    return State->Blueprints.Find([&](const Ref<SubmarineBlueprintItemGroup>& stack) {
        return stack->Template->Type == blueprintType && stack->Template->Tier == tier;
    });
}

int32_t BlueprintModule::GetSubmarineBlueprintsAmount(SubmarineBlueprintType blueprintType, int32_t tier) const {
    Ref<SubmarineBlueprintItemGroup> stack = GetSubmarineBlueprint(blueprintType, tier);
    return stack ? stack->Amount : 0;
}

// The first grant of a kind makes its stack and tells nobody.
void BlueprintModule::AddSubmarineBlueprints(SubmarineBlueprintType blueprintType, int32_t tier, int32_t amount,
                                             String source, String itemId) {
    if (amount <= 0) return;
    if (Ref<SubmarineBlueprintItemGroup> stack = GetSubmarineBlueprint(blueprintType, tier)) {
        stack->Amount += amount;
        OnBlueprintEarned.Schedule(blueprintType, amount, source, itemId);
        OnBlueprintAdded.Schedule(blueprintType, stack->Amount);
        AmountChanged.Schedule();
        return;
    }
    auto item = New<SubmarineBlueprintItem>();
    item->ItemClass = ItemClass::SubmarineBlueprint;
    item->ItemId = "";
    item->Type = blueprintType;
    item->Tier = tier;
    if (!State->Blueprints) State->Blueprints = {};
    State->Blueprints.Add(New<SubmarineBlueprintItemGroup>({.Template = item, .Amount = amount}));
}

void BlueprintModule::AddSubmarineBlueprintsByName(const String& blueprintType, int32_t tier, int32_t amount,
                                                   const String& source, const String& itemId) {
    std::optional<SubmarineBlueprintType> type = EnumFrom<SubmarineBlueprintType>(blueprintType);
    if (!type) throw FormatError(fmt::format("No blueprint type \"{}\"", blueprintType));
    AddSubmarineBlueprints(*type, tier, amount, source, itemId);
}

void BlueprintModule::RuzivevedOpend(SubmarineBlueprintType blueprintType, int32_t tier, int32_t amount) {
    if (blueprintType == SubmarineBlueprintType::None || amount == 0) return;
    int32_t held = GetSubmarineBlueprintsAmount(blueprintType, tier);
    if (held < amount) throw Error(fmt::format("Not enough blueprints. Has {}, but needed {}", held, amount));
    GetSubmarineBlueprint(blueprintType, tier)->Amount -= amount;
    AmountChanged.Schedule();
    OnBlueprintSpent.Schedule(blueprintType, amount, Format("tier_{}", tier));
}

void BlueprintModule::MigrateV2(const List<Ref<SubmarineBlueprintItem>>& items) {
    if (!State->Blueprints.IsNullOrEmpty()) throw Error("State.Blueprints is not empty");
    State->Blueprints = {};
    for (const Ref<SubmarineBlueprintItem>& item : items) {
        if (Ref<SubmarineBlueprintItemGroup> stack = GetSubmarineBlueprint(item->Type, item->Tier))
            ++stack->Amount;
        else
            State->Blueprints.Add(New<SubmarineBlueprintItemGroup>({.Template = item, .Amount = 1}));
    }
}
