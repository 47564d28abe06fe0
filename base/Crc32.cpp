/*
 * Computes the checksum a byte at a time through a table built at compile time. Both overloads
 * start with all bits set and invert the result at the end.
 */
#include "base/Crc32.h"

#include "base/Utf8.h"

#include <array>

namespace Crc32 {

namespace {

constexpr auto CrcTable = [] {
    std::array<uint32_t, 256> table{};
    for (uint32_t byte = 0; byte < table.size(); ++byte) {
        uint32_t rest = byte;
        // Eight steps, one for each bit: byte 128 is shifted down to 1, and the last step leaves
        // 0xEDB88320.
        for (int bit = 0; bit < 8; ++bit) rest = rest >> 1 ^ (rest & 1 ? 0xEDB88320 : 0);
        table[byte] = rest;
    }
    return table;
}();

uint32_t AddByte(uint32_t crc, uint8_t byte) { return crc >> 8 ^ CrcTable[(crc ^ byte) & 0xff]; }

} // namespace

uint32_t Compute(std::span<const uint8_t> bytes) {
    uint32_t crc = 0xFFFFFFFF;
    for (uint8_t byte : bytes) crc = AddByte(crc, byte);
    return ~crc;
}

uint32_t Compute(std::string_view text) {
    if (text.empty()) return 0;
    uint32_t crc = 0xFFFFFFFF;
    for (char16_t unit : utf8::ToUtf16(text)) {
        // Low byte first, whatever the machine's own byte order.
        crc = AddByte(crc, static_cast<uint8_t>(unit));
        crc = AddByte(crc, static_cast<uint8_t>(unit >> 8));
    }
    return ~crc;
}

} // namespace Crc32
