// Hash and equality in one, for maps by a vessel's size class:
//
//     std::unordered_map<S::ShipDisplaySizeClass, int, ShipDisplaySizeEqualityComparer,
//     ShipDisplaySizeEqualityComparer>
#pragma once

#include "sharedlogic/tables/TableEnums.h"

struct ShipDisplaySizeEqualityComparer {
    using Size = S::ShipDisplaySizeClass;

    static bool Equals(Size x, Size y) { return x == y; }
    static int32_t GetHashCode(Size value) { return static_cast<int32_t>(value); }

    bool operator()(Size x, Size y) const { return Equals(x, y); }
    size_t operator()(Size value) const { return static_cast<size_t>(GetHashCode(value)); }
};
