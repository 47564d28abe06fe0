// The clock of the whole process, for client and servers alike; `DateTime::UtcNow` follows it. It is the machine's,
// unless the game runs in stepped time: then it moves only with the frames, and whoever would wait for a socket on a
// thread of its own looks at it in `OnPoll` instead. Any thread may read it.
#pragma once

#include "base/DateTime.h"
#include "base/Event.h"

class Clock {
public:
    static DateTime UtcNow();
    static double Seconds();        // steady, since some moment in the past
    static uint32_t Milliseconds(); // the same; it wraps, so only differences count

    // Moves the calendar on, for tests and developers. The steady time stays, so that no connection times out.
    static void Skip(TimeSpan span);
    static TimeSpan Skipped();

    static bool IsStepped();
    static void BeginSteps(DateTime start);
    static void Step(double seconds); // raises OnPoll twice, so that what was asked in the last frame is answered
    static void EndSteps();           // the machine's clock again, with nothing skipped
    static Event<> OnPoll;
};
