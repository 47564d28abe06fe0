// Takes a snapshot of some statistics every so often, on a thread of its own, and sends it. A derived class calls
// `Dispose` in its destructor, since the thread calls it.
#pragma once

#include "base/Log.h"
#include "game/legacy/toolkit/StatsClient.h"

#include <condition_variable>
#include <thread>

template <class T> struct IStatsProvider {
    virtual ~IStatsProvider() = default;
    virtual T GetStats() = 0;
};

template <class T> class StatsGathererBase {
public:
    StatsGathererBase(TimeSpan gatherPeriod, StatsClient& statsClient, IStatsProvider<T>& statsProvider)
        : _statsClient(statsClient), _statsProvider(statsProvider),
          _timer([this, gatherPeriod](std::stop_token stop) { Tick(stop, gatherPeriod); }) {}
    virtual ~StatsGathererBase() = default;

    void Gather() { PrepareAndSend(_statsClient, _statsProvider.GetStats()); }
    void Dispose() {
        _timer.request_stop();
        if (_timer.joinable() && _timer.get_id() != std::this_thread::get_id()) _timer.join(); // a tick may call it
    }

protected:
    virtual void PrepareAndSend(StatsClient& statsClient, const T& stat) = 0;

private:
    void Tick(std::stop_token stop, TimeSpan period) {
        std::mutex mutex;
        std::unique_lock held(mutex);
        std::condition_variable_any sleeper;
        const std::chrono::duration<double> wait(period.TotalSeconds());
        while (!sleeper.wait_for(held, stop, wait, [&] { return stop.stop_requested(); })) {
            try {
                Gather();
            } catch (const std::exception& error) { // would end the process
                Log::Warning("Statistics not gathered: {}", error.what());
            }
        }
    }

    StatsClient& _statsClient;
    IStatsProvider<T>& _statsProvider;
    std::jthread _timer;
};
