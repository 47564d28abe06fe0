/*
 * Works through queued steps in order, whether a step ends inside `Run` or long after it. The loop
 * in RunQueue goes on while steps end at once. One that is still pending makes the loop leave, and
 * its completion event later enters RunQueue again through Complete. A failure sets a flag that is
 * not cleared here, so the remaining steps stay in the queue unrun.
 */
#include "game/core/Task.h"

#include "base/Log.h"

#include <chrono>
#include <cxxabi.h>

std::string Task::Name() const {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, &status),
                                                std::free);
    return status == 0 ? name.get() : typeid(*this).name();
}

static double MillisecondsNow() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void TaskQueue::RunQueue() {
    if (_isRunning || _current) return;
    Ref<TaskQueue> keep(this); // the last step may let go of this queue
    _isRunning = true;
    while (!_tasks.empty() && !_current && !_hasFailed) {
        Ref<Task> task = _current = _tasks.front();
        _tasks.pop_front();
        _startedAt = MillisecondsNow();
        task->OnComplete.Subscribe(this, [this](Task&) { Complete(); });
        task->OnFailed.Subscribe(this, [this](Task&, const std::exception& error) { Fail(error); });
        try {
            task->Run();
        } catch (const std::exception& error) {
            // A step that has already reported its end and then throws is no longer `_current`, so
            // its exception is logged without failing the queue.
            if (_current == task)
                Fail(error);
            else
                Log::Error("{}: {}", task->Name(), error.what());
        }
    }
    _isRunning = false;
    // A pending step still stands in `_current`, so completion is not announced yet.
    if (!_current && !_hasFailed) OnQueueComplete();
}

Ref<Task> TaskQueue::Release() {
    Ref<Task> task = std::exchange(_current, nullptr);
    task->OnComplete.Unsubscribe(this);
    task->OnFailed.Unsubscribe(this);
    return task;
}

void TaskQueue::Complete() {
    Log::Info("{}: done in {:.1f} ms", _current->Name(), MillisecondsNow() - _startedAt);
    Release();
    RunQueue(); // does nothing while the loop above still runs
}

void TaskQueue::Fail(const std::exception& error) {
    _hasFailed = true;
    // The local reference keeps the step alive for the handlers below, as `_current` is already
    // empty.
    Ref<Task> task = Release();
    OnQueueFailed(*task, error);
}
