// The clock that the game goes by.
#pragma once

#include "base/DateTime.h"

class ITimeProvider {
public:
    virtual ~ITimeProvider() = default;
    virtual bool IsSynced() const = 0;
    virtual DateTime Now() const = 0;
};

namespace TimeUtils {
inline DateTime ConvertFromUnixTimestamp(int64_t seconds) { return DateTime::FromUnixSeconds(seconds); }
inline int64_t ConvertToUnixTimestamp(DateTime time) { // whole seconds, rounded down
    int64_t ticks = time.Ticks() - DateTime::UnixEpoch;
    return ticks / TimeSpan::TicksPerSecond - (ticks % TimeSpan::TicksPerSecond < 0);
}
} // namespace TimeUtils
