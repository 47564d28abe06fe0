/*
 * Places a transform under a new parent and reads colours from hexadecimal text.
 */
#include "game/legacy/toolkit/CommonUtilities.h"

#include <charconv>

void UIExtensions::AddChild(engine::Transform& parent, engine::Transform& child) {
    child.SetParent(&parent, engine::KeepWorld);
    // Parenting comes first, because KeepWorld would otherwise work from the values that are set
    // here.
    child.SetPositionAndRotation({}, {});
    child.SetLocalScale({1, 1, 1});
}

bool ColorUnitls::HexToColor(const String& text, Colour& colour) {
    colour = {1, 1, 1, 1};
    std::string digits;
    for (char c : text.View())
        if (!strchr("#()[]{}", c)) digits += c;
    if (digits.empty() || digits.size() > 8) return false;
    digits.resize(digits.size() <= 6 ? 6 : 8, 'F');
    digits.resize(8, 'F');
    uint32_t value = 0;
    // Both checks are needed: from_chars stops quietly at the first character that is no digit, as
    // in "12xy". "#3366" becomes "3366FFFF", which is 0.2, 0.4, 1 and 1.
    auto [end, error] = std::from_chars(digits.data(), digits.data() + 8, value, 16);
    if (error != std::errc() || end != digits.data() + 8) return false;
    auto channel = [value](int shift) { return static_cast<float>(value >> shift & 255) / 255; };
    colour = {channel(24), channel(16), channel(8), channel(0)};
    return true;
}
