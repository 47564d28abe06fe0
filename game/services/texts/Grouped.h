// Numbers as players read them.
#pragma once

#include "game/services/texts/CultureInfoHelper.h"
#include "game/services/texts/ILocalization.h"

#include <cmath>

// "24 350"
inline String Grouped(int64_t amount) {
    std::string digits = std::to_string(amount);
    for (int i = static_cast<int>(digits.size()) - 3; i > (amount < 0 ? 1 : 0); i -= 3)
        digits.insert(static_cast<size_t>(i), " ");
    return String(digits);
}

// "28,6" in German, and no decimals from 100 on, where they say nothing.
inline String Figure(double value, const ILocalization& texts) {
    if (std::abs(value) >= 100) return Grouped(static_cast<int64_t>(std::nearbyint(value)));
    return Format("{}", std::nearbyint(value * 100) / 100)
        .Replace(".", CultureInfoHelper::SeparatorsOf(texts.CurrentLocale()).point);
}
