// One step of a longer job, such as the start-up. `Run` does its work; the step then says that it is complete or has
// failed, at once or later.
#pragma once

#include "base/Event.h"

#include <deque>
#include <string>

class Task : public Referable {
public:
    virtual ~Task() = default;
    virtual void Run() = 0;
    virtual std::string Name() const; // of its class, for the log

    Event<Task&> OnComplete;
    Event<Task&, const std::exception&> OnFailed;
};

// Runs tasks one after another. The first failure, or an exception out of `Run`, ends it.
class TaskQueue : public Referable {
public:
    void AddTask(Ref<Task> task) { _tasks.push_back(std::move(task)); }
    void RunQueue();

    Event<> OnQueueComplete;
    Event<Task&, const std::exception&> OnQueueFailed;

private:
    void Complete();
    void Fail(const std::exception& error);
    Ref<Task> Release(); // the present one, which is no longer listened to

    std::deque<Ref<Task>> _tasks;
    Ref<Task> _current;
    bool _isRunning = false; // RunQueue is at work below
    bool _hasFailed = false;
    double _startedAt = 0;
};
