// The two roundings that the player state's rules name.
#pragma once

#include <cmath>
#include <cstdint>

namespace TavrinMathf {

inline int32_t RoundToInt(float value) {
    return static_cast<int32_t>(std::nearbyint(static_cast<double>(value)));
} // halves to even
inline int32_t Abs(int32_t value) { return value < 0 ? -value : value; }

} // namespace TavrinMathf
