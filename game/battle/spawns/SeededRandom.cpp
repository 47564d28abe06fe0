#include "game/battle/spawns/SeededRandom.h"

#include <cstdlib>

namespace {
constexpr int32_t Modulus = 2'147'483'647, SeedConstant = 161'803'398;
constexpr size_t Lag = 55;

int32_t SubtractModulo(int64_t a, int64_t b) { return static_cast<int32_t>(((a - b) % Modulus + Modulus) % Modulus); }
} // namespace

SeededRandom::SeededRandom(int32_t seed) {
    int32_t last = _table[Lag] = SubtractModulo(SeedConstant, seed == INT32_MIN ? Modulus : std::abs(seed));
    int32_t next = 1;
    for (size_t i = 1; i < Lag; ++i) {
        int32_t& entry = _table[21 * i % Lag] = next;
        next = SubtractModulo(last, next);
        last = entry;
    }
    for (int round = 0; round < 4; ++round)
        for (size_t i = 1; i <= Lag; ++i) _table[i] = SubtractModulo(_table[i], _table[1 + (i + 30) % Lag]);
}

int32_t SeededRandom::Next() {
    _front = _front % Lag + 1;
    _back = _back % Lag + 1;
    return _table[_front] = SubtractModulo(_table[_front], _table[_back]);
}

int32_t SeededRandom::Next(int32_t min, int32_t max) {
    double share = static_cast<double>(Next()) / Modulus;
    return static_cast<int32_t>(min + static_cast<int64_t>(share * (static_cast<double>(max) - min)));
}
