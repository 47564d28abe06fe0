/*
 * Collects calls from any thread in a list behind a mutex and runs them when the frame asks for
 * it. The thread that initialises the statics counts as the main one until Claim names another.
 */
#include "engine/core/MainThread.h"

#include "base/Log.h"

#include <mutex>
#include <thread>

namespace engine {

namespace posting {

struct Posted {
    std::function<void()> call;
    WeakRef<const Referable> owner;
};
static std::mutex mutex;
static std::vector<Posted> posted;
static std::thread::id mainThread = std::this_thread::get_id();

} // namespace posting

void MainThread::Post(std::function<void()> call) { Post(std::move(call), {}); }

void MainThread::Post(std::function<void()> call, WeakRef<const Referable> owner) {
    std::lock_guard lock(posting::mutex);
    posting::posted.push_back({std::move(call), std::move(owner)});
}

bool MainThread::IsCurrent() { return std::this_thread::get_id() == posting::mainThread; }
void MainThread::Claim() { posting::mainThread = std::this_thread::get_id(); }

void MainThread::RunPosted() {
    static std::vector<posting::Posted> now; // kept for its memory
    {
        std::lock_guard lock(posting::mutex);
        // Only the swap needs the lock. The calls run without it, so they may post again; that
        // work waits for the next RunPosted.
        now.swap(posting::posted);
    }
    for (posting::Posted& one : now) {
        // Skips a call whose owner has gone; one posted without an owner still runs.
        if (!one.owner && !one.owner.IsUnset()) continue;
        try {
            one.call();
        } catch (const std::exception& error) {
            Log::Write(LogKind::Exception, Format("Posted work: {}", error.what()));
        }
    }
    now.clear();
}

void MainThread::Drop() {
    // Declared before the lock and so destroyed after its release: destructors of the dropped
    // calls may post without blocking.
    std::vector<posting::Posted> dropped;
    std::lock_guard lock(posting::mutex);
    dropped.swap(posting::posted);
}

} // namespace engine
