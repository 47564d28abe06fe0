// Work that other threads hand to the one that owns the servers' state.
#pragma once

#include <condition_variable>
#include <functional>
#include <future>
#include <mutex>
#include <vector>

namespace server {

class Tasks {
public:
    // Runs it on the owner's thread and waits for its result. Throws when the servers stop first.
    template <class Call> auto Ask(Call call) {
        auto task = std::make_shared<std::packaged_task<decltype(call())()>>(std::move(call));
        auto result = task->get_future();
        {
            std::scoped_lock lock(_mutex);
            if (!_closed) _waiting.push_back([task] { (*task)(); });
        }
        task.reset(); // a task that is dropped breaks its promise
        _arrived.notify_one();
        return result.get();
    }

    // For the owner: runs what waits, or sleeps until something comes, at most that long.
    void Run(std::chrono::milliseconds most) {
        std::vector<std::function<void()>> now;
        {
            std::unique_lock lock(_mutex);
            _arrived.wait_for(lock, most, [this] { return !_waiting.empty() || _closed; });
            now.swap(_waiting);
        }
        for (auto& task : now) task();
    }
    void Close() {
        std::scoped_lock lock(_mutex);
        _closed = true;
        _waiting.clear();
        _arrived.notify_all();
    }

private:
    std::mutex _mutex;
    std::condition_variable _arrived;
    std::vector<std::function<void()>> _waiting;
    bool _closed = false;
};

} // namespace server
