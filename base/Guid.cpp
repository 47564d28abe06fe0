/*
 * Converts between the 16 stored bytes and hexadecimal text, and makes random ids. Reading and
 * writing walk the same order table, so written text reads back to the same bytes. Parse is
 * TryParse with an exception, and ToString is Write into a local buffer.
 */
#include "base/Guid.h"

#include "base/Chance.h"

#include <algorithm>

namespace {

// Where each byte stands in the text, in text order.
constexpr std::array<uint8_t, 16> GuidTextOrder = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};
// `byte` counts in text order, which gives groups of 8, 4, 4, 4 and 12 digits.
constexpr bool HyphenBefore(size_t byte) { return byte == 4 || byte == 6 || byte == 8 || byte == 10; }

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

} // namespace

Guid::Guid(std::span<const uint8_t> bytes) {
    if (bytes.size() != _bytes.size()) throw FormatError(fmt::format("A GUID has 16 bytes, not {}", bytes.size()));
    std::copy(bytes.begin(), bytes.end(), _bytes.begin());
}

Guid Guid::NewGuid() {
    Guid guid;
    for (uint8_t& byte : guid._bytes) byte = static_cast<uint8_t>(Chance::Draw());
    // Byte 7 comes before byte 6 in the text, so the 4 is the first digit of the third group.
    guid._bytes[7] = static_cast<uint8_t>((guid._bytes[7] & 0x0f) | 0x40); // version 4: random
    guid._bytes[8] = static_cast<uint8_t>((guid._bytes[8] & 0x3f) | 0x80);
    return guid;
}

// Takes 36 characters with hyphens or 32 without. `result` changes only on success.
bool Guid::TryParse(std::string_view text, Guid& result) {
    bool hyphens = text.size() == TextLength;
    if (!hyphens && text.size() != 32) return false;
    Guid guid;
    const char* at = text.data();
    for (size_t i = 0; i < GuidTextOrder.size(); ++i) {
        if (hyphens && HyphenBefore(i) && *at++ != '-') return false;
        int high = HexDigit(*at++), low = HexDigit(*at++);
        if (high < 0 || low < 0) return false;
        // In "00112233-..." the first pair, 00, goes to byte 3 and the fourth, 33, to byte 0.
        guid._bytes[GuidTextOrder[i]] = static_cast<uint8_t>(high << 4 | low);
    }
    result = guid;
    return true;
}

Guid Guid::Parse(std::string_view text) {
    Guid guid;
    if (!TryParse(text, guid)) throw FormatError("Invalid Guid Pattern.");
    return guid;
}

void Guid::Write(char* text) const {
    for (size_t i = 0; i < GuidTextOrder.size(); ++i) {
        if (HyphenBefore(i)) *text++ = '-';
        uint8_t byte = _bytes[GuidTextOrder[i]];
        *text++ = "0123456789abcdef"[byte >> 4];
        *text++ = "0123456789abcdef"[byte & 15];
    }
}

String Guid::ToString() const {
    char text[TextLength];
    Write(text);
    return std::string_view(text, sizeof text);
}
