// Knuth's subtractive generator. All clients of a room draw the spawn layout with it from the room's seed, so its
// numbers must never change. A seed and its negation give the same numbers.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

class SeededRandom {
public:
    explicit SeededRandom(int32_t seed);
    int32_t Next();                         // 0 to 2147483646
    int32_t Next(int32_t min, int32_t max); // max excluded

private:
    std::array<int32_t, 56> _table{}; // entry 0 is not used
    size_t _front = 0, _back = 31;
};
