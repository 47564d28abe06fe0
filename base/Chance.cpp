/*
 * Draws 32-bit numbers under one lock from either a seeded generator or the system's entropy,
 * depending on whether `seeded` holds one.
 */
#include "base/Chance.h"

#include <mutex>
#include <random>

namespace Chance {

static std::mutex mutex;
static std::optional<std::mt19937_64> seeded;

uint32_t Draw() {
    std::lock_guard lock(mutex);
    static std::random_device entropy;
    return seeded ? static_cast<uint32_t>((*seeded)()) : entropy();
}

void Seed(std::optional<uint64_t> seed) {
    std::lock_guard lock(mutex);
    seeded = seed ? std::optional(std::mt19937_64(*seed)) : std::nullopt;
}

} // namespace Chance
