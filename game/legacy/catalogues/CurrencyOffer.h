// Prices, exchange rates and achievement rewards of the game's first economy.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/battle/rewards/Currency.h"

ENUM_HERE(ItemCostType, GameMoney, RealMoney)

class CurrencyOffer : public engine::Behaviour {
public:
    const List<Ref<CurrencyCost>>& GetCosts() const { return _costsList; }
    int32_t GetLevelMagnitude() const; // the level that it asks for
    int32_t GetCostMagnitude() const;  // all costs together, whatever their currency

private:
    ItemCostType _costType = ItemCostType::GameMoney;
    List<Ref<CurrencyCost>> _costsList;
};

struct CurrencyConversion : Referable {
    CurrencyType FromCurrency = CurrencyType::SOFT, ToCurrency = CurrencyType::HARD;
    int32_t TransitionCost = 10; // above 0

    int32_t CountForConversion(int32_t fromValueCount) const { return fromValueCount * TransitionCost; }
    int32_t NeedConvertForBuy(int32_t fromCurrencyPrice) const; // rounded up
};

struct AchievementReward : Referable {
    CurrencyType _currencyType = CurrencyType::SOFT;
    int32_t _currencyReward = 1;
};
