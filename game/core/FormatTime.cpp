/*
 * Turns a time span into text, either with all the hours in one number or with the days apart.
 */
#include "game/core/FormatTime.h"

String FormatTime::Format(TimeSpan span) {
    // The total of hours includes the days, and the cast drops the fraction: 25.5 hours give
    // "25:30:00".
    return ::Format("{}:{:02}:{:02}", static_cast<int64_t>(span.TotalHours()), span.Minutes(), span.Seconds());
}

String FormatTime::Clock(TimeSpan span) {
    return ::Format("{:02}:{:02}:{:02}", static_cast<int64_t>(span.TotalHours()), span.Minutes(), span.Seconds());
}

String FormatTime::FormatAuto(TimeSpan span, const String& shortFormat, const String& longFormat) {
    auto text = [](int number) { return ::Format("{}", number); };
    auto two = [](int number) { return ::Format("{:02}", number); };
    // Here the hours are those beyond the full days: 26 hours fill in "1" and "2". Below one day,
    // 5 hours, 3 minutes and 9 seconds fill in "5", "03" and "09".
    if (span.Days() >= 1) return FillText(longFormat, {text(span.Days()), text(span.Hours())});
    return FillText(shortFormat, {text(span.Hours()), two(span.Minutes()), two(span.Seconds())});
}
