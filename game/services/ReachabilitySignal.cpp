/*
 * The flag is atomic for quick reads, while the mutex and condition variable serve the waiting
 * workers.
 */
#include "game/services/ReachabilitySignal.h"

#include "base/Log.h"
#include "engine/core/MainThread.h"

void ReachabilitySignal::Set(bool reachable) {
    if (_reachable == reachable) return;
    {
        // Without the lock, a waiter could miss the change between its check and falling asleep.
        std::lock_guard lock(_mutex);
        _reachable = reachable;
    }
    if (reachable) _changed.notify_all();
}

bool ReachabilitySignal::Wait(int timeoutMs) {
    if (engine::MainThread::IsCurrent()) {
        Log::Error("Can't wait on main thread");
        return false;
    }
    std::unique_lock lock(_mutex);
    return _changed.wait_for(lock, std::chrono::milliseconds(timeoutMs), [this] { return _reachable.load(); });
}
