/*
 * Adds up an offer's costs and works out what a price needs in another currency. Both sums are 0
 * for an empty list.
 */
#include "game/legacy/catalogues/CurrencyOffer.h"

COMPONENT(CurrencyOffer, FIELD(_costType), FIELD(_costsList))
DATA(CurrencyConversion, FIELD(FromCurrency), FIELD(ToCurrency), FIELD(TransitionCost))
DATA(AchievementReward, FIELD(_currencyType), FIELD(_currencyReward))

int32_t CurrencyOffer::GetLevelMagnitude() const {
    int32_t sum = 0;
    for (const Ref<CurrencyCost>& cost : _costsList)
        if (cost->Type == CurrencyType::LEVEL) sum += cost->Cost;
    return sum;
}

int32_t CurrencyOffer::GetCostMagnitude() const {
    int32_t sum = 0;
    for (const Ref<CurrencyCost>& cost : _costsList) sum += cost->Cost;
    return sum;
}

int32_t CurrencyConversion::NeedConvertForBuy(int32_t fromCurrencyPrice) const {
    // Also keeps the division below from dividing by zero.
    if (TransitionCost <= 0) throw Error(fmt::format("An exchange rate must be above 0, not {}", TransitionCost));
    // A remainder adds one: at a rate of 10, a price of 25 needs 3 and a price of 20 needs 2.
    return fromCurrencyPrice / TransitionCost + (fromCurrencyPrice % TransitionCost > 0);
}
