/*
 * Folds the bytes into 32 bits one at a time, then stirs the sum with shifts; unsigned arithmetic
 * makes overflow wrap, and empty input still takes the last round.
 */
#include "sharedlogic/engine/HashUtils.h"

namespace HashUtils {

int32_t ComputeHash(std::span<const uint8_t> data) {
    uint32_t hash = 0x811C9DC5;
    for (uint8_t byte : data) hash = (hash ^ byte) * 0x01000193;
    // The right shifts copy the sign.
    auto shifted = [](uint32_t value, int bits) { return static_cast<uint32_t>(static_cast<int32_t>(value) >> bits); };
    hash += hash << 13;
    hash ^= shifted(hash, 7);
    hash += hash << 3;
    hash ^= shifted(hash, 17);
    hash += hash << 5;
    return static_cast<int32_t>(hash);
}

} // namespace HashUtils
