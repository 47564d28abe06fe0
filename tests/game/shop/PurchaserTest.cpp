#include "game/shop/Purchaser.h"

#include <gtest/gtest.h>

TEST(Purchaser, WritesPricesWithCentsOnlyBelowAHundred) {
    const std::tuple<const char*, int, const char*> prices[] = {{"4.999", 1, "4.99 USD"},
                                                                {"99.99", 1, "99.99 USD"},
                                                                {"149.99", 1, "150 USD"},
                                                                {"49.99", 3, "150 USD"},
                                                                {"1234567.4", 1, "1,234,567 USD"}};
    for (auto [price, times, text] : prices)
        EXPECT_EQ(Purchaser::GetPriceString(Decimal::Parse(price), "USD", Decimal(times)), text);
}
