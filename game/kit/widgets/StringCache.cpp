/*
 * Makes short texts with few allocations, from one static builder and a table of ready numbers.
 * `FormatTime` clears the builder and returns a reference to it, so its result holds only until
 * the builder is next changed; the two `Concat` methods append.
 */
#include "game/kit/widgets/StringCache.h"

#include <array>

namespace Keldrath {

std::string StringCache::builder = [] {
    std::string text;
    // Reserved up front, so that texts up to this length don't make the builder grow.
    text.reserve(1024);
    return text;
}();

String StringCache::ToStringFast(int number) {
    // Filled once, on the first call. 999 still comes from the table; 1000 and negative numbers
    // are formatted on each call.
    static const std::array<String, 1000> IntToString = [] {
        std::array<String, 1000> texts;
        for (size_t i = 0; i < texts.size(); i++) texts[i] = fmt::to_string(i);
        return texts;
    }();
    if (number < 0 || number >= static_cast<int>(IntToString.size())) return fmt::to_string(number);
    return IntToString[static_cast<size_t>(number)];
}

const std::string& StringCache::FormatTime(TimeSpan span, const ILocalization& localization) {
    builder.clear();
    ConcatTime(span, localization);
    return builder;
}

void StringCache::ConcatTime(TimeSpan span, const ILocalization& localization) {
    auto to = std::back_inserter(builder);
    // The largest unit decides the form: 2 days and 3 hours pass 2 and 3 to the localized text,
    // while 23 hours, 5 minutes and 7 seconds give "23:5:7", without leading zeros.
    if (span.TotalDays() >= 1)
        builder += localization
                       .Format("offers_time_long",
                               {ToStringFast(static_cast<int>(span.TotalDays())), ToStringFast(span.Hours())})
                       .View();
    else if (span.TotalHours() >= 1)
        fmt::format_to(to, "{}:{}:{}", span.Hours(), span.Minutes(), span.Seconds());
    else
        fmt::format_to(to, "{}:{}", span.Minutes(), span.Seconds());
}

void StringCache::ConcatLabel(std::string& to, const String& spriteIndex, const String& text) {
    if (!spriteIndex.IsNullOrEmpty()) fmt::format_to(std::back_inserter(to), "<sprite index={}> ", spriteIndex);
    to += text.View();
}

} // namespace Keldrath
