/*
 * Answers every question about time from atomic tick counters, or from the machine's clocks while
 * `stepped` is false. Steady time is the sum of the steps; the calendar adds the starting date and
 * whatever was skipped. Stepped time runs from BeginSteps through any number of Step calls to
 * EndSteps.
 */
#include "base/Clock.h"

#include <atomic>
#include <chrono>
#include <cmath>

Event<> Clock::OnPoll;

namespace processClock {

using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
static std::atomic<bool> stepped = false;
static std::atomic<int64_t> start = 0, steps = 0, skipped = 0; // ticks

template <class Source> static int64_t TicksOf() {
    return std::chrono::duration_cast<Ticks>(Source::now().time_since_epoch()).count();
}
static int64_t SteadyTicks() { return stepped ? steps.load() : TicksOf<std::chrono::steady_clock>(); }

} // namespace processClock

DateTime Clock::UtcNow() {
    using namespace processClock;
    static const int64_t unixEpoch = DateTime(1970, 1, 1).Ticks();
    int64_t now = stepped ? start + steps : unixEpoch + TicksOf<std::chrono::system_clock>();
    // `skipped` counts in both modes, but SteadyTicks() leaves it out.
    return DateTime(now + skipped, DateTime::Zone::Utc);
}

double Clock::Seconds() { return static_cast<double>(processClock::SteadyTicks()) / TimeSpan::TicksPerSecond; }

uint32_t Clock::Milliseconds() {
    return static_cast<uint32_t>(processClock::SteadyTicks() / (TimeSpan::TicksPerSecond / 1000));
}

void Clock::Skip(TimeSpan span) { processClock::skipped += span.Ticks; }
TimeSpan Clock::Skipped() { return TimeSpan(processClock::skipped); }

bool Clock::IsStepped() { return processClock::stepped; }

void Clock::BeginSteps(DateTime start) {
    processClock::start = start.Ticks();
    processClock::steps = processClock::skipped = 0;
    // Set last, so that a thread that sees stepped time also sees the new start and the cleared
    // counters.
    processClock::stepped = true;
}

void Clock::Step(double seconds) {
    // Rounded to whole ticks: a step of 1/60 s adds 166,667.
    processClock::steps += std::llround(seconds * TimeSpan::TicksPerSecond);
    OnPoll();
    OnPoll();
}

void Clock::EndSteps() {
    processClock::stepped = false;
    processClock::skipped = 0;
}
