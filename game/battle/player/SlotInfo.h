// The state of a player's vessel as others learn it, packed into one number: in the player's property "SLOT", and in
// the events that announce a death.
#pragma once

#include <cstdint>

struct SlotInfo {
    int32_t killerViewId = -1;
    int32_t shipId = 0; // 23 bits are kept
    bool destroyed = false;
    bool spawned = false;

    static constexpr int64_t viewIdMask = 0xFFFFFFFF;
    static constexpr int32_t shipIdMask = 0x7FFFFF;

    constexpr int64_t ToLong() const {
        return int64_t{killerViewId} << 32 | int64_t{shipId & shipIdMask} << 9 | (spawned ? 2 : 0) |
               (destroyed ? 1 : 0);
    }
    static constexpr SlotInfo FromLong(int64_t packed) {
        return {static_cast<int32_t>(packed >> 32 & viewIdMask), static_cast<int32_t>(packed >> 9 & shipIdMask),
                (packed & 1) != 0, (packed & 2) != 0};
    }
    bool operator==(const SlotInfo&) const = default;
};
