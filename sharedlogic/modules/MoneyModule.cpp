/*
 * Changes the stored currency amounts and schedules the events that report each change. Refunds
 * and bought packets pass through Add, while payments by price or by price ids end in the
 * four-argument Spend. Both write State->Amounts before scheduling OnChangeAmount, which therefore
 * carries the balance after the change. Checks stand apart from payment: of the spending methods
 * only SpendByPriceIds makes its own.
 */
#include "sharedlogic/modules/MoneyModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/TavrinMathf.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

MODULE(MoneyModule)
BIND_COMMAND(MoneyModule, BuyMoneyPacket)

namespace {
// Folds prices into one total per currency, so that a list can be checked and charged by currency.
// Prices of 60 and 50 in the same currency become one entry of 110, and a price listed twice
// counts twice.
Map<MoneyType, int32_t> SumByCurrency(const List<Ref<PriceDef>>& prices) {
    Map<MoneyType, int32_t> sums;
    for (const Ref<PriceDef>& price : prices)
        sums.Set(price->CurrencyType, sums.GetOr(price->CurrencyType, 0) + price->CurrencyAmount);
    return sums;
}
} // namespace

void MoneyModule::MakeDefaultState() {
    State = New<MoneyModuleState>();
    State->Amounts.Set(MoneyType::MoneyTypeIngame, _settingsModule->InitialSoftMoney());
    State->Amounts.Add(MoneyType::MoneyTypeMaterials, 0);
}

// An empty list gives no sums and so counts as affordable.
bool MoneyModule::EnoughMoneyForAll(const List<Ref<PriceDef>>& prices) const {
    for (const auto& [type, amount] : SumByCurrency(prices))
        if (!EnoughMoney(type, amount)) return false;
    return true;
}

void MoneyModule::Add(MoneyType type, int32_t amount, const String& source, const String& sourceId) {
    int32_t held = GetAmount(type) + amount;
    State->Amounts.Set(type, held);
    OnChangeAmount.Schedule(type, held);
    OnMoneyEarned.Schedule(type, amount, source, sourceId);
}

void MoneyModule::Spend(MoneyType type, int32_t amount, const String& target, const String& targetId) {
    int32_t& held = State->Amounts.At(type);
    held -= amount;
    OnChangeAmount.Schedule(type, held);
    OnMoneySpent.Schedule(type, amount, target);
    // The general event above has no target id; these do. Keys have no event of their own, so
    // OnChangeAmount and OnMoneySpent alone report them.
    switch (type) {
    case MoneyType::MoneyTypeReal: OnRealMoneySpent.Schedule(amount, target, targetId); break;
    case MoneyType::MoneyTypeIngame: OnInGameMoneySpent.Schedule(amount, target, targetId); break;
    case MoneyType::MoneyTypeCollect1: OnCollect1MoneySpent.Schedule(amount, target, targetId); break;
    case MoneyType::MoneyTypeCollect2: OnCollect2MoneySpent.Schedule(amount, target, targetId); break;
    case MoneyType::MoneyTypeCollect3: OnCollect3MoneySpent.Schedule(amount, target, targetId); break;
    case MoneyType::MoneyTypeCollect4: OnCollect4MoneySpent.Schedule(amount, target, targetId); break;
    case MoneyType::MoneyTypeMaterials: OnMaterialMoneySpent.Schedule(amount, target, targetId); break;
    case MoneyType::MoneyTypeKeys: break;
    }
}

void MoneyModule::Spend(const Ref<PriceDef>& price) {
    Spend(price->CurrencyType, price->CurrencyAmount, price->TargetType, price->Id);
}

void MoneyModule::SpendByPriceIds(const List<String>& priceIds) {
    List<Ref<PriceDef>> prices;
    for (const String& id : priceIds) prices.Add(_pricesDict->At(id));
    Map<MoneyType, int32_t> sums = SumByCurrency(prices);
    // All sums are checked before the first Spend, because an error halfway through paying would
    // leave some currencies already charged. With 100 held, two prices of 60 fail here as 120 and
    // nothing is taken.
    for (const auto& [type, amount] : sums)
        if (!EnoughMoney(type, amount)) throw Error(fmt::format("Not enough money. '{}'<'{}'", EnumText(type), amount));
    // Listeners get one spending per currency, not one per price id.
    for (const auto& [type, amount] : sums) Spend(type, amount, "Fatigue", "");
}

void MoneyModule::Repayment(const Ref<PriceDef>& price) {
    // A price of 1234 gives 123.4 and pays back 123, in the currency of the price.
    float amount = static_cast<float>(price->CurrencyAmount) * RepaymentRate;
    Add(price->CurrencyType, TavrinMathf::RoundToInt(amount), "RuzivevedOale", price->Id);
}

int32_t MoneyModule::GetIngamePrice(const Ref<PriceDef>& price) const {
    auto amount = static_cast<float>(price->CurrencyAmount);
    switch (price->CurrencyType) {
    case MoneyType::MoneyTypeIngame: return price->CurrencyAmount;
    // The cast drops the fraction, so a product of 7.5 is worth 7. Currencies without a rate here
    // end in the error below.
    case MoneyType::MoneyTypeReal: return static_cast<int32_t>(_settingsModule->HardToSoftMoney() * amount);
    case MoneyType::MoneyTypeKeys: return static_cast<int32_t>(_settingsModule->KeysToSoftMoney() * amount);
    default: throw Error(std::string(EnumText(price->CurrencyType)));
    }
}

void MoneyModule::BuyMoneyPacket(String packetId) {
    Ref<BankCardsDef> card = _bankCards->Find([&](const Ref<BankCardsDef>& def) { return def->Id == packetId; });
    Add(card->MoneyType, card->Amount, "Iap", packetId);
    OnBuyMoneyPackage.Schedule(card->MoneyType, card->Amount);
}
