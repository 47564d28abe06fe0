/*
 * Turns the text of an enumerator list into a table of names and values, and searches that table
 * both ways. The names are views into the list, so its text must outlive the table; `ENUM_HERE`
 * supplies a string literal. Both searches run from front to back, so the first match wins.
 */
#include "base/Enum.h"

#include <charconv>

namespace detail {

namespace {
std::string_view TrimBlanks(std::string_view text) {
    size_t from = text.find_first_not_of(" \t\n");
    if (from == text.npos) return {};
    return text.substr(from, text.find_last_not_of(" \t\n") - from + 1);
}

// The whole text must be one decimal number that fits: "-3" passes, while "", "+3" and "3x" give
// nothing.
std::optional<int32_t> ParseWhole(std::string_view text) {
    int32_t value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}
} // namespace

std::vector<EnumValue> ParseEnum(std::string_view list) {
    std::vector<EnumValue> values;
    int32_t next = 0;
    while (!list.empty()) {
        size_t comma = list.find(',');
        std::string_view item = TrimBlanks(list.substr(0, comma));
        list = comma == list.npos ? std::string_view() : list.substr(comma + 1);
        if (item.empty()) continue;
        size_t equals = item.find('=');
        // An explicit value restarts the count: after `Hugarian = 18` comes Icelandic with 19.
        if (equals != item.npos) next = ParseWhole(TrimBlanks(item.substr(equals + 1))).value_or(next);
        values.push_back({TrimBlanks(item.substr(0, equals)), next++});
    }
    return values;
}

std::optional<int32_t> EnumFromText(const std::vector<EnumValue>& names, std::string_view text) {
    for (const EnumValue& named : names)
        if (named.name == text) return named.value;
    return ParseWhole(text);
}

std::string_view EnumToText(const std::vector<EnumValue>& names, int32_t value) {
    for (const EnumValue& named : names)
        if (named.value == value) return named.name;
    return {};
}

} // namespace detail
