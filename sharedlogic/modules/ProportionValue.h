// Weighted choice in single precision, for whoever brings the random value: an entry owns its share of the sum, edges
// belong to the later one. RandomModule has the same walk in decimals; results of boxes rely on which one is used
// where.
#pragma once

#include "base/Chance.h"
#include "base/Decimal.h"

#include <random>

template <class T> struct ProportionValue {
    float Proportion = 0;
    T Value = T();
};

namespace Proportion {

template <class Items, class Weight> auto ChooseByPredefinedRandom(const Items& items, Weight weight, float random) {
    using Item = std::remove_cvref_t<decltype(*items.begin())>;
    float sum = 0;
    for (const Item& item : items) sum += weight(item);
    float target = sum * random;
    for (const Item& item : items) {
        float share = weight(item);
        if (target < share) return item;
        target -= share;
    }
    return Item{};
}

// From a generator of the process: never inside commands.
template <class Items, class Weight> auto ChooseByRandom(const Items& items, Weight weight) {
    std::minstd_rand generator(Chance::Draw());
    return ChooseByPredefinedRandom(items, weight, std::uniform_real_distribution<float>(0.f, 1.f)(generator));
}

} // namespace Proportion
