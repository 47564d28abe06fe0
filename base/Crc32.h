// The standard CRC-32 (reflected polynomial 0xEDB88320). Command ids and downloaded files are checked with it.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace Crc32 {

uint32_t Compute(std::span<const uint8_t> bytes);
// Over the text's UTF-16LE bytes; 0 for an empty text.
uint32_t Compute(std::string_view text);

} // namespace Crc32
