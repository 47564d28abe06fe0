/*
 * Joins two 32-bit random draws on the first call and keeps the result.
 */
#include "base/Map.h"

#include <random>

uint64_t detail::MapSecret() {
    static const uint64_t secret = static_cast<uint64_t>(std::random_device()()) << 32 | std::random_device()();
    return secret;
}
