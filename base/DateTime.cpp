/*
 * Converts between ticks and calendar dates, zones and text. Dates go through the day count of
 * std::chrono, shifted by EpochDay because ticks start in year 1 and chrono starts in 1970. The
 * DateTime constructors check the range, so calculations that end in one of them throw RangeError
 * instead of leaving the years 1 to 9999.
 */
#include "base/DateTime.h"

#include "base/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

namespace {

using CalendarDate = std::chrono::year_month_day;
constexpr int64_t EpochDay = DateTime::UnixEpoch / TimeSpan::TicksPerDay;

CalendarDate DateOf(int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / TimeSpan::TicksPerDay - EpochDay));
}

int64_t TicksOf(CalendarDate date) {
    return (std::chrono::sys_days(date).time_since_epoch().count() + EpochDay) * TimeSpan::TicksPerDay;
}

// The offset depends on the moment, because of summer time, so it is asked for a given UTC second.
// It is positive east of Greenwich.
int64_t ZoneOffset(std::time_t utcSeconds) {
    std::tm local{};
    localtime_r(&utcSeconds, &local);
    return local.tm_gmtoff * TimeSpan::TicksPerSecond;
}

} // namespace

TimeSpan TimeSpan::Scaled(double value, double milliseconds) {
    double total = value * milliseconds;
    // 9.2e14 ms are 9.2e18 ticks, just below the int64 limit. The negated comparison also refuses
    // NaN.
    if (!(std::fabs(total) < 9.2e14)) throw RangeError("A time span that is too long");
    // Halves go away from zero: 2.5 ms become 3 and -2.5 ms become -3.
    return TimeSpan(static_cast<int64_t>(total + (total < 0 ? -0.5 : 0.5)) * TicksPerMillisecond);
}

DateTime::DateTime(int64_t ticks, Zone zone) : _ticks(ticks), _zone(zone) {
    if (ticks < 0 || ticks > MaxTicks)
        throw RangeError(fmt::format("{} ticks are no date of the years 1 to 9999", ticks));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Zone zone) : _zone(zone) {
    CalendarDate date(std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                      std::chrono::day(static_cast<unsigned>(day)));
    if (year < 1 || year > 9999 || !date.ok() || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 ||
        second > 59)
        throw RangeError(fmt::format("No such time: {}-{}-{} {}:{}:{}", year, month, day, hour, minute, second));
    _ticks = TicksOf(date) + TimeSpan(hour, minute, second).Ticks;
}

DateTime DateTime::UtcNow() { return Clock::UtcNow(); }

int64_t DateTime::UnixSeconds() const {
    // Each side is divided before the subtraction, so times before 1970 round down too: half a
    // second before the epoch is -1, not 0.
    return _ticks / TimeSpan::TicksPerSecond - UnixEpoch / TimeSpan::TicksPerSecond;
}
int DateTime::Year() const { return static_cast<int>(DateOf(_ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(DateOf(_ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(DateOf(_ticks).day())); }

DateTime DateTime::AddMonths(int months) const {
    CalendarDate date = DateOf(_ticks) + std::chrono::months(months);
    // 31 January 2024 plus one month gives 31 February, which becomes 29 February.
    if (!date.ok()) date = date.year() / date.month() / std::chrono::last;
    return DateTime(TicksOf(date) + TimeOfDay().Ticks, _zone);
}

DateTime DateTime::ToUniversalTime() const {
    if (_zone == Zone::Utc) return *this;
    // The offset is needed at the UTC moment, which is not known yet, so a first guess reads the
    // local digits as UTC. Say the zone goes from +1 h to +2 h at 01:00 UTC. Local 01:30 first
    // finds +2 h, which leads to 23:30 UTC, where the offset is +1 h; the result is 00:30 UTC.
    int64_t offset = ZoneOffset(UnixSeconds() - ZoneOffset(UnixSeconds()) / TimeSpan::TicksPerSecond);
    return DateTime(std::clamp<int64_t>(_ticks - offset, 0, MaxTicks), Zone::Utc);
}

DateTime DateTime::ToLocalTime() const {
    if (_zone == Zone::Local) return *this;
    return DateTime(std::clamp<int64_t>(_ticks + ZoneOffset(UnixSeconds()), 0, MaxTicks), Zone::Local);
}

String DateTime::ToString() const {
    CalendarDate date = DateOf(_ticks);
    std::string text =
        fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", static_cast<int>(date.year()),
                    static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()), Hour(), Minute(), Second());
    if (int64_t fraction = _ticks % TimeSpan::TicksPerSecond) {
        text += fmt::format(".{:07}", fraction);
        // 5,000,000 ticks are written as ".5000000" and cut to ".5". The fraction is not 0 here,
        // so a digit always stays behind the point.
        text.erase(text.find_last_not_of('0') + 1);
    }
    if (_zone == Zone::Utc) text += 'Z';
    return text;
}

bool DateTime::TryParse(std::string_view text, DateTime& result) {
    // sscanf needs a terminated string, which a view does not promise. A text over 40 characters
    // is cut here and refused by the size comparison below.
    std::string line(text.substr(0, 40));
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, length = 0;
    if (std::sscanf(line.c_str(), "%4d-%2d-%2d%n", &year, &month, &day, &length) != 3) return false;
    int from = length;
    if (std::sscanf(line.c_str() + from, "%*1[T ]%2d:%2d%n", &hour, &minute, &length) == 2) from += length;
    if (std::sscanf(line.c_str() + from, ":%2d%n", &second, &length) == 1) from += length;
    int64_t fraction = 0;
    if (line[from] == '.') {
        int64_t unit = TimeSpan::TicksPerSecond;
        // The unit shrinks with each digit: ".25" adds 2 * 1,000,000 and 5 * 100,000. From the
        // eighth digit on it is 0, so finer digits are read but add nothing.
        for (++from; line[from] >= '0' && line[from] <= '9'; ++from) fraction += (line[from] - '0') * (unit /= 10);
    }
    bool utc = line[from] == 'Z';
    if (line.c_str()[from + utc] != 0 || line.size() != text.size()) return false;
    try {
        // `result` is assigned only after the constructor has accepted the date, so a failed parse
        // leaves it unchanged.
        result = DateTime(year, month, day, hour, minute, second, utc ? Zone::Utc : Zone::None).AddTicks(fraction);
        return true;
    } catch (const RangeError&) {
        return false;
    }
}
