// One piece of blocking work of the TCP chat client, on a thread of its own. The main thread polls `IsDone` and then
// calls `Complete`. Destroying a job waits for its work, so close its socket first.
#pragma once

#include <atomic>
#include <functional>
#include <thread>

namespace TavrinLib::Chat {

class ChatJob {
public:
    using Work = std::function<void()>;

    explicit ChatJob(Work job, std::function<void()> onComplete = {})
        : _job(std::move(job)), _onComplete(std::move(onComplete)) {}

    void Start(); // work that throws is logged, and the job is done
    bool IsDone() const { return jobDone; }
    void Complete() const;

private:
    Work _job;
    std::function<void()> _onComplete;
    std::atomic<bool> jobDone = false;
    std::jthread _thread;
};

} // namespace TavrinLib::Chat
