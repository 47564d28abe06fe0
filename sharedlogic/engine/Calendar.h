// How long ago something was, and which day and week a time belongs to: every cooldown and period of the player's state
// goes by these. A clock may have been ahead for a while. What it noted then lies in the future, and counts as long
// ago, so that nothing stays shut until that time comes.
#pragma once

#include "base/DateTime.h"

namespace Calendar {

// Clocks are set right by a little every now and then: that much after now is just now.
inline constexpr int64_t Tolerance = 5 * TimeSpan::TicksPerMinute;

constexpr TimeSpan Since(int64_t ticks, int64_t now) {
    if (ticks > now + Tolerance) return TimeSpan(DateTime::MaxTicks);
    return TimeSpan(now > ticks ? now - ticks : 0);
}
inline TimeSpan Since(int64_t ticks, DateTime now) { return Since(ticks, now.Ticks()); }

// What is left of something that takes that long. It never goes below zero.
constexpr TimeSpan Left(int64_t begin, TimeSpan duration, int64_t now) {
    TimeSpan since = Since(begin, now);
    return since >= duration ? TimeSpan() : duration - since;
}
inline TimeSpan Left(int64_t begin, TimeSpan duration, DateTime now) { return Left(begin, duration, now.Ticks()); }

// An end that lies further ahead than the whole takes was noted by a clock that was ahead: it has come.
inline void Settle(int64_t& end, TimeSpan duration, DateTime now) {
    if (end - now.Ticks() > duration.Ticks + Tolerance) end = now.Ticks();
}

// Days count from the first of the year 1, which was a Monday. The week is named by its Monday.
constexpr int32_t Day(int64_t ticks) { return static_cast<int32_t>(ticks / TimeSpan::TicksPerDay); }
inline int32_t Day(DateTime time) { return Day(time.Ticks()); }
inline DateTime Week(DateTime time) { return time.Date().AddDays(-(Day(time) % 7)); }

} // namespace Calendar
