#include "sharedlogic/modules/SubmarineUpgradesModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RandomModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

MODULE(SubmarineUpgradesModule)
BIND_COMMAND(SubmarineUpgradesModule, TryUpgrade)
BIND_COMMAND(SubmarineUpgradesModule, TryUpgradeHull)
BIND_COMMAND(SubmarineUpgradesModule, TryUpgradeEngine)
BIND_COMMAND(SubmarineUpgradesModule, TryUpgradeMainWeapon)
BIND_COMMAND(SubmarineUpgradesModule, TryUpgradeSecondWeapon)
BIND_COMMAND(SubmarineUpgradesModule, TryRefundBlueprints)

namespace {

const Decimal SureChance = Decimal::Parse("0.99"); // from here on no luck is needed

float UpgradeFactor(const SubmarineUpgradesDef& row, SubmarineBlueprintType type) {
    switch (type) {
    case SubmarineBlueprintType::Hull: return row.Hull;
    case SubmarineBlueprintType::Engine: return row.Engine;
    case SubmarineBlueprintType::MainWeapon: return row.MainWeapon;
    default: return row.SecondWeapon;
    }
}

} // namespace

int32_t& SubmarineUpgradesModule::PartLevel(SubmarineBlueprintType type, SubmarineItem& item) {
    switch (type) {
    case SubmarineBlueprintType::Hull: return item.HullLevel;
    case SubmarineBlueprintType::Engine: return item.EngineLevel;
    case SubmarineBlueprintType::MainWeapon: return item.MainWeaponLevel;
    case SubmarineBlueprintType::SecondWeapon: return item.SecondWeaponLevel;
    default: throw Error(std::string(EnumText(type)));
    }
}

Ref<SubmarineUpgradesDef> SubmarineUpgradesModule::NextStep(SubmarineBlueprintType type,
                                                            const Ref<SubmarineItem>& item) const {
    return _submarineUpgradesDefDict->GetOr(std::to_string(PartLevel(type, *item) + 1), nullptr);
}

bool SubmarineUpgradesModule::HasUpgradeMaxLevel(SubmarineBlueprintType type, const Ref<SubmarineItem>& item) const {
    return !NextStep(type, item);
}

int32_t SubmarineUpgradesModule::GetSoftPrice(SubmarineBlueprintType type, const Ref<SubmarineItem>& item) const {
    int32_t value = _moneyModule->GetIngamePrice(_priceDefDict->At(_submarineDefDict->At(item->ItemId)->PriceId));
    return static_cast<int32_t>(Decimal(value) * Decimal(NextStep(type, item)->PriceSoft));
}

bool SubmarineUpgradesModule::CanUpgrade(SubmarineBlueprintType type, const Ref<SubmarineItem>& item) const {
    Ref<SubmarineUpgradesDef> step = NextStep(type, item);
    return step && _moneyModule->EnoughMoney(MoneyType::MoneyTypeIngame, GetSoftPrice(type, item)) &&
           _blueprintModule->SubmarineEnough(type, _submarineDefDict->At(item->ItemId)->Tier, step->PriceBlueprints);
}

Decimal SubmarineUpgradesModule::GetBlueprintChanceUpgrade(SubmarineBlueprintType type, int32_t countBlueprints) const {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarine(_ruzivevedoModule->ActiveSubmarineIndex());
    Ref<SubmarineUpgradesDef> step = NextStep(type, boat);
    if (!step) return Decimal(1);
    Decimal base = Decimal(step->SuccessChance) + Decimal(boat->UpgradeChanceAdd), bonus;
    for (int32_t i = 0; i < countBlueprints && base + bonus < SureChance; ++i) {
        auto reached = static_cast<float>(base + bonus);
        Ref<UpgradeBlueprintChancesDef> row = _upgradeBlueprintChancesDefs->Find(
            [reached](const auto& chance) { return chance->MaxUpgradeValue > reached; });
        bonus = (bonus + Decimal(row->ValueAdd)).Round(2);
    }
    return base + bonus;
}

float SubmarineUpgradesModule::GetSubmarineUpgradeDelta(SubmarineBlueprintType type, int32_t slotIndex) const {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarine(slotIndex);
    Ref<SubmarineUpgradesDef> step = NextStep(type, boat);
    if (!step) return 0;
    int32_t level = PartLevel(type, *boat);
    Ref<SubmarineUpgradesDef> present =
        level == 0 ? nullptr : _submarineUpgradesDefDict->GetOr(std::to_string(level), nullptr);
    Ref<SubmarineDef> def = _submarineDefDict->At(boat->ItemId);
    float stat = type == SubmarineBlueprintType::Hull         ? def->Health
                 : type == SubmarineBlueprintType::Engine     ? def->Speed
                 : type == SubmarineBlueprintType::MainWeapon ? def->MainWeapon
                                                              : def->SecondWeapon;
    return (UpgradeFactor(*step, type) - (present ? UpgradeFactor(*present, type) : 1.f)) * stat;
}

int32_t SubmarineUpgradesModule::SubmarineLevel(int32_t slotIndex) const {
    return _ruzivevedoModule->SubmarineLevel(_ruzivevedoModule->GetSubmarine(slotIndex));
}

int32_t SubmarineUpgradesModule::SubmarineLevelBySerialId(int32_t serialId) const {
    return _ruzivevedoModule->SubmarineLevel(_ruzivevedoModule->GetSubmarineBySerialId(serialId));
}

int32_t SubmarineUpgradesModule::SubmarineMaxLevelById(const String& submarineId) const {
    int32_t highest = 0;
    for (const Ref<SubmarineItem>& boat : _ruzivevedoModule->GetRuzivevedoById(submarineId))
        highest = std::max(highest, _ruzivevedoModule->SubmarineLevel(boat));
    return highest;
}

void SubmarineUpgradesModule::TryUpgrade(SubmarineBlueprintType submarineUpgradeType, int32_t slotIndex,
                                         int32_t blueprintsCount) {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarine(slotIndex);
    Ref<SubmarineUpgradesDef> step = NextStep(submarineUpgradeType, boat);
    int32_t tier = _submarineDefDict->At(boat->ItemId)->Tier;
    int32_t softPrice = GetSoftPrice(submarineUpgradeType, boat);
    int32_t blueprints = step->PriceBlueprints + blueprintsCount;
    if (blueprintsCount < 0 || blueprints < blueprintsCount ||
        !_moneyModule->EnoughMoney(MoneyType::MoneyTypeIngame, softPrice) ||
        !_blueprintModule->SubmarineEnough(submarineUpgradeType, tier, blueprints))
        throw Error(fmt::format("Not enough ingame. Needed {}", softPrice));

    _moneyModule->Spend(MoneyType::MoneyTypeIngame, softPrice, "Upgrade", Format("tier_{}", tier));
    _blueprintModule->RuzivevedOpend(submarineUpgradeType, tier, blueprints);

    Decimal chance = GetBlueprintChanceUpgrade(submarineUpgradeType, blueprintsCount);
    bool success =
        PartLevel(submarineUpgradeType, *boat) + 1 < 3 || chance >= SureChance || _randomModule->Random() < chance;
    if (success) return FinishUpgrade(submarineUpgradeType, boat);

    boat->UpgradeChanceAdd = static_cast<float>(Decimal(boat->UpgradeChanceAdd) + Decimal(step->FailChanceMod));
    OnUpgradeFailInternal(boat);
    OnFailedToUpgrade.Schedule(slotIndex);
}

// Opens what only this boat's level kept locked.
void SubmarineUpgradesModule::FinishUpgrade(SubmarineBlueprintType type, const Ref<SubmarineItem>& boat) {
    boat->UpgradeChanceAdd = 0;
    List<String> lockedBefore;
    for (const Ref<LockerDef>& locker : *_lockerDefs)
        if (locker->LockerType == LockerType::Submarine && locker->LockDefId == boat->ItemId &&
            _lockerModule->IsLocked(locker->Tag))
            lockedBefore.Add(locker->Tag);
    int32_t level = ++PartLevel(type, *boat);
    for (const String& tag : lockedBefore)
        if (!_lockerModule->IsLocked(tag)) _lockerModule->Unlock(tag);
    OnUpgradeSuccessInternal(boat);
    OnUpgradeSuccessed.Schedule(EnumText(type), level);
    if (_ruzivevedoModule->IsSavedSubmarineExist())
        _basesModule->UpdateActiveBoatItem(_ruzivevedoModule->GetActiveSubmarine());
    else
        _basesModule->RefreshHQState();
}

// The price comes with the command, so a negative one is refused: it would pay the player.
void SubmarineUpgradesModule::TryRefundBlueprints(MoneyType costType, int32_t costAmount, SubmarineBlueprintType bpType,
                                                  int32_t submarineTier, int32_t blueprintsAmount) {
    if (costAmount <= 0 || !_moneyModule->EnoughMoney(costType, costAmount)) return;
    _moneyModule->Spend(costType, costAmount, "Refund", Format("tier_{}", submarineTier));
    _blueprintModule->AddSubmarineBlueprints(bpType, submarineTier, blueprintsAmount, "Refund", "");
}
