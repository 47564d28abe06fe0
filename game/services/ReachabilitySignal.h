// A yes or no that the main thread sets and that workers may wait for: the common part of the services that tell
// whether the internet can be reached.
#pragma once

#include <atomic>
#include <condition_variable>
#include <mutex>

class ReachabilitySignal {
public:
    void Set(bool reachable);
    bool IsSet() const { return _reachable; }
    // Until it is set or the time is up. The main thread must not block: it gets false at once.
    bool Wait(int timeoutMs);

private:
    std::mutex _mutex;
    std::condition_variable _changed;
    std::atomic<bool> _reachable = false;
};
