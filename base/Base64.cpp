/*
 * Turns bytes into Base64 text and back, three bytes to four characters, through a 24-bit group
 * that both directions read from the top down.
 */
#include "base/Base64.h"

namespace Base64 {

namespace {
constexpr std::string_view Base64Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
} // namespace

std::string Encode(std::span<const uint8_t> bytes) {
    std::string text;
    // Every started group of three takes four characters: 4 bytes give (4 + 2) / 3 * 4 = 8.
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t group = static_cast<uint32_t>(bytes[i]) << 16;
        if (i + 1 < bytes.size()) group |= static_cast<uint32_t>(bytes[i + 1]) << 8;
        if (i + 2 < bytes.size()) group |= bytes[i + 2];
        text += Base64Alphabet[group >> 18];
        text += Base64Alphabet[group >> 12 & 63];
        text += i + 1 < bytes.size() ? Base64Alphabet[group >> 6 & 63] : '=';
        text += i + 2 < bytes.size() ? Base64Alphabet[group & 63] : '=';
    }
    return text;
}

std::optional<Bytes> Decode(std::string_view text) {
    if (text.size() % 4 != 0) return {};
    // The padding tells how many of the last three bytes were never there: "TQ==" has 2, so one
    // byte stays.
    size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    std::vector<uint8_t> bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        // Padding counts as digit 0 only at the very end. An '=' anywhere else is not in the
        // alphabet and makes the whole text fail.
        size_t digit = i < text.size() - padding ? Base64Alphabet.find(text[i]) : 0;
        if (digit == std::string_view::npos) return {};
        // Older groups are shifted out of the top or cut off by the casts below, so `group` needs
        // no reset.
        group = group << 6 | static_cast<uint32_t>(digit);
        if (i % 4 != 3) continue;
        bytes.push_back(static_cast<uint8_t>(group >> 16));
        bytes.push_back(static_cast<uint8_t>(group >> 8));
        bytes.push_back(static_cast<uint8_t>(group));
    }
    for (; padding; --padding) bytes.pop_back();
    return Bytes(std::span<const uint8_t>(bytes));
}

} // namespace Base64
