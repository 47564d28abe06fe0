// Points in time and spans between them, in ticks of 100 ns; a DateTime counts from 0001-01-01 00:00. Stored states
// and commands hold plain ticks (int64), so these two are for calculating and for talking to other services.
#pragma once

#include "base/String.h"

#include <compare>
#include <cstdint>

// A signed number of ticks. Sums and comparisons stay in whole integers; only the From and Total
// methods go through double.
class TimeSpan {
public:
    static constexpr int64_t TicksPerMillisecond = 10'000;
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : Ticks(ticks) {}
    // The parts may exceed their usual range or be negative: (0, 90, 0) is an hour and a half.
    constexpr TimeSpan(int hours, int minutes, int seconds)
        : Ticks(hours * TicksPerHour + minutes * TicksPerMinute + seconds * TicksPerSecond) {}
    // Rounded to milliseconds.
    static TimeSpan FromDays(double days) { return Scaled(days, 86'400'000); }
    static TimeSpan FromHours(double hours) { return Scaled(hours, 3'600'000); }
    static TimeSpan FromMinutes(double minutes) { return Scaled(minutes, 60'000); }
    static TimeSpan FromSeconds(double seconds) { return Scaled(seconds, 1'000); }
    // Goes through Scaled() like the others, so fractions of a millisecond are lost. Use the
    // constructor with ticks for finer spans.
    static TimeSpan FromMilliseconds(double milliseconds) { return Scaled(milliseconds, 1); }

    // Days() is the whole count, while the four below give what is left over after the larger
    // unit. Division cuts toward zero, so the parts of a negative span are negative too: -90
    // minutes have Hours() -1 and Minutes() -30.
    constexpr int Days() const { return static_cast<int>(Ticks / TicksPerDay); }
    constexpr int Hours() const { return static_cast<int>(Ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(Ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(Ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return static_cast<int>(Ticks / TicksPerMillisecond % 1000); }
    // The Total methods express the entire span in one unit, with its fraction: 90 minutes are 1.5
    // hours.
    constexpr double TotalDays() const { return static_cast<double>(Ticks) / TicksPerDay; }
    constexpr double TotalHours() const { return static_cast<double>(Ticks) / TicksPerHour; }
    constexpr double TotalMinutes() const { return static_cast<double>(Ticks) / TicksPerMinute; }
    constexpr double TotalSeconds() const { return static_cast<double>(Ticks) / TicksPerSecond; }
    constexpr double TotalMilliseconds() const { return static_cast<double>(Ticks) / TicksPerMillisecond; }

    constexpr auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator-() const { return TimeSpan(-Ticks); }
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(a.Ticks + b.Ticks); }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(a.Ticks - b.Ticks); }

    int64_t Ticks = 0;

private:
    // `milliseconds` is the length of one unit of `value`. Throws RangeError when the result would
    // not fit into ticks.
    static TimeSpan Scaled(double value, double milliseconds);
};

// A tick count between 0 and MaxTicks with a label for its zone. The label decides how conversions
// and ToString treat the time, but comparisons and differences look at the ticks alone. Bring two
// times to the same zone before comparing them.
class DateTime {
public:
    // None means that the zone is unknown.
    enum class Zone : uint8_t { None, Utc, Local };

    static constexpr int64_t MaxTicks = 3'155'378'975'999'999'999; // the last of the year 9999
    // The ticks at 1970-01-01 00:00, which are 719,162 days of 864,000,000,000 ticks.
    static constexpr int64_t UnixEpoch = 621'355'968'000'000'000;

    // Starts at tick 0, the first midnight of year 1, without a zone.
    constexpr DateTime() = default;
    explicit DateTime(int64_t ticks, Zone zone = Zone::None); // RangeError outside of the years 1 to 9999
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Zone zone = Zone::None);
    static DateTime UtcNow();
    static DateTime FromUnixSeconds(int64_t seconds) {
        return DateTime(UnixEpoch + seconds * TimeSpan::TicksPerSecond, Zone::Utc);
    }

    int64_t Ticks() const { return _ticks; }
    Zone Kind() const { return _zone; }
    int64_t UnixSeconds() const;
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    // Day 0 was a Monday, hence the 1 that is added. 1970-01-01 is day 719,162, and 719,163 % 7 is
    // 4, a Thursday.
    int DayOfWeek() const { return static_cast<int>((_ticks / TimeSpan::TicksPerDay + 1) % 7); } // Sunday is 0
    // Counts from 1: on 1 February 31 days have passed since 1 January, so the result is 32.
    int DayOfYear() const { return static_cast<int>((Date() - DateTime(Year(), 1, 1)).Days()) + 1; }
    // Midnight of the same day, with the zone kept.
    DateTime Date() const { return DateTime(_ticks - _ticks % TimeSpan::TicksPerDay, _zone); }
    TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TimeSpan::TicksPerDay); }

    // This and the next three round the amount to milliseconds, as TimeSpan does; AddTicks is
    // exact.
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    DateTime AddTicks(int64_t ticks) const { return *this + TimeSpan(ticks); }
    DateTime AddMonths(int months) const; // the last day of the month where the day is missing

    // A time without a zone counts as the device's local time.
    DateTime ToUniversalTime() const;
    DateTime ToLocalTime() const;
    DateTime As(Zone zone) const { return DateTime(_ticks, zone); } // the same digits in another zone

    String ToString() const; // "2024-01-31T12:30:00", with fractions where there are some, and "Z" for UTC
    static bool TryParse(std::string_view text, DateTime& result); // what ToString writes; "2024-01-31 12:30" too

    // The result passes the checking constructor, so leaving the years 1 to 9999 throws
    // RangeError. The zone of the time is kept.
    friend DateTime operator+(DateTime time, TimeSpan span) { return DateTime(time._ticks + span.Ticks, time._zone); }
    friend DateTime operator-(DateTime time, TimeSpan span) { return time + -span; }
    friend TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a._ticks - b._ticks); }
    friend auto operator<=>(DateTime a, DateTime b) { return a._ticks <=> b._ticks; }
    // Needed beside the ordering, because a `<=>` that is not defaulted brings no `==`. A
    // defaulted one would compare the zones as well.
    friend bool operator==(DateTime a, DateTime b) { return a._ticks == b._ticks; }

private:
    int64_t _ticks = 0;
    Zone _zone = Zone::None;
};
