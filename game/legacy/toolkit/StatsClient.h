// Sends named figures, each with its time, to where the servers' operators watch them. Any thread.
#pragma once

#include "base/DateTime.h"
#include "base/String.h"

#include <cstdio>

class StatsClient {
public:
    virtual ~StatsClient() = default;
    template <class T>
    void SendStat(const String& counter, const T& value, int64_t ts = DateTime::UtcNow().UnixSeconds()) {
        if constexpr (std::is_floating_point_v<T>)
            Send(counter, Format("{}", static_cast<double>(value)), ts);
        else
            Send(counter, Format("{}", value), ts);
    }

protected:
    virtual void Send(const String& counter, const String& value, int64_t ts) = 0;
};

class ConsoleStatsClient : public StatsClient {
protected:
    void Send(const String& counter, const String& value, int64_t ts) override {
        std::puts(Format("'{}': '{}' ({})", counter, value, ts).Std().c_str());
    }
};
