// A number as players read it: "24 350".
#pragma once

#include "base/String.h"

inline String Grouped(int64_t amount) {
    std::string digits = std::to_string(amount);
    for (int i = static_cast<int>(digits.size()) - 3; i > (amount < 0 ? 1 : 0); i -= 3)
        digits.insert(static_cast<size_t>(i), " ");
    return String(digits);
}
