// The hash by which client and game server compare player states: 32-bit FNV-1a with a last round of mixing.
#pragma once

#include <cstdint>
#include <span>

namespace HashUtils {

int32_t ComputeHash(std::span<const uint8_t> data);

} // namespace HashUtils
