#include "sharedlogic/modules/SettingsModuleBase.h"

#include <charconv>

namespace {

[[noreturn]] void ThrowSetting(const SettingDef& row, const char* expected) {
    throw FormatError(fmt::format("Setting '{}': \"{}\" is no {}", row.Id, row.Value, expected));
}

template <class T> bool ParseWhole(std::string_view text, T& value) {
    if (text.starts_with('+')) text.remove_prefix(1);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size();
}

// "2" is two days; "[-][d.]hh:mm[:ss[.fffffff]]".
bool ParseSpan(std::string_view text, TimeSpan& span) {
    bool negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);
    int64_t ticks = 0;
    size_t colon = text.find(':');
    if (colon == text.npos) {
        int days = 0;
        if (!ParseWhole(text, days) || days < 0) return false;
        ticks = days * TimeSpan::TicksPerDay;
    } else {
        size_t point = text.substr(0, colon).find('.');
        int days = 0, parts[3] = {};
        if (point != text.npos) {
            if (!ParseWhole(text.substr(0, point), days) || days < 0) return false;
            text.remove_prefix(point + 1);
        }
        std::string fraction;
        if (size_t dot = text.find('.'); dot != text.npos) {
            fraction = text.substr(dot + 1);
            text = text.substr(0, dot);
            if (fraction.empty() || fraction.size() > 7) return false;
            fraction.resize(7, '0');
        }
        int count = 0;
        for (bool more = true; more; ++count) {
            size_t end = text.find(':');
            if (count == 3 || !ParseWhole(text.substr(0, end), parts[count]) || parts[count] < 0) return false;
            more = end != text.npos;
            if (more) text.remove_prefix(end + 1);
        }
        int rest = 0;
        if (count < 2 || parts[0] > 23 || parts[1] > 59 || parts[2] > 59 ||
            (!fraction.empty() && !ParseWhole(std::string_view(fraction), rest)))
            return false;
        ticks = days * TimeSpan::TicksPerDay + TimeSpan(parts[0], parts[1], parts[2]).Ticks + rest;
    }
    span = TimeSpan(negative ? -ticks : ticks);
    return true;
}

} // namespace

template <> int32_t SettingsModuleBase::Convert(const SettingDef& row) {
    int32_t value = 0;
    if (!ParseWhole(row.Value.Trim(), value)) ThrowSetting(row, "whole number");
    return value;
}

// Commas group digits: "0,35" reads as 35.
template <> float SettingsModuleBase::Convert(const SettingDef& row) {
    std::string text = row.Value.Trim().Std();
    size_t point = std::min(text.find('.'), text.size());
    text.erase(std::remove(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(point), ','),
               text.begin() + static_cast<std::ptrdiff_t>(point));
    float value = 0;
    if (!ParseWhole(std::string_view(text), value)) ThrowSetting(row, "number");
    return value;
}

template <> TimeSpan SettingsModuleBase::Convert(const SettingDef& row) {
    TimeSpan value;
    if (!ParseSpan(row.Value.Trim(), value)) ThrowSetting(row, "time span");
    return value;
}

template <> String SettingsModuleBase::Convert(const SettingDef& row) { return row.Value; }
