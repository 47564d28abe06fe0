// The player's currencies, and the one place where their amounts change. It never refuses to spend: whoever must not
// overdraw asks EnoughMoney first.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"

class VeridirozOzovodedAvizuz;

class MoneyModule : public SharedLogicModule<MoneyModuleState> {
public:
    static constexpr float RepaymentRate = 0.1f;

    ScheduledAction<MoneyType, int32_t, String, String> OnMoneyEarned; // currency, amount, source, source id
    ScheduledAction<MoneyType, int32_t, String> OnMoneySpent;          // currency, amount, target
    // Amount, target, target id.
    ScheduledAction<int32_t, String, String> OnRealMoneySpent;
    ScheduledAction<int32_t, String, String> OnInGameMoneySpent;
    ScheduledAction<int32_t, String, String> OnCollect1MoneySpent;
    ScheduledAction<int32_t, String, String> OnCollect2MoneySpent;
    ScheduledAction<int32_t, String, String> OnCollect3MoneySpent;
    ScheduledAction<int32_t, String, String> OnCollect4MoneySpent;
    ScheduledAction<MoneyType, int32_t> OnChangeAmount; // currency, new amount
    ScheduledAction<MoneyType, int32_t> OnBuyMoneyPackage;
    ScheduledAction<int32_t, String, String> OnMaterialMoneySpent;

    int32_t GetAmount(MoneyType type) const { return State->Amounts.GetOr(type, 0); }
    bool EnoughMoney(const Ref<PriceDef>& price) const {
        return EnoughMoney(price->CurrencyType, price->CurrencyAmount);
    }
    bool EnoughMoney(MoneyType type, int32_t amount) const { return GetAmount(type) >= amount; }
    // Several prices at once, summed by currency: each alone may be affordable while their sum is not.
    bool EnoughMoneyForAll(const List<Ref<PriceDef>>& prices) const;
    float GetRepaymentRate() const { return RepaymentRate; }
    int32_t GetIngamePrice(const Ref<PriceDef>& price) const; // worth in soft currency

    void Add(MoneyType type, int32_t amount, const String& source, const String& sourceId);
    void Spend(MoneyType type, int32_t amount, const String& target, const String& targetId);
    void Spend(const Ref<PriceDef>& price);
    void SpendByPriceIds(const List<String>& priceIds); // all or nothing
    void Repayment(const Ref<PriceDef>& price);         // a tenth back when a boat is sold

    void BuyMoneyPacket(String packetId);

    void MakeDefaultState() override;

private:
    Service<VeridirozOzovodedAvizuz> _settingsModule;
    Service<List<Ref<BankCardsDef>>> _bankCards;
    Service<Map<String, Ref<PriceDef>>> _pricesDict;
};
