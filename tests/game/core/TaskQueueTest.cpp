/*
 * Runs a TaskQueue with scripted tasks: a QueuedStep notes its number and then does what the test
 * handed it, which is to complete inside Run, to wait, or to throw. The list of numbers and the
 * text gathered from the queue's two events show the order and the ending.
 */
#include "base/Log.h"
#include "game/core/Task.h"

#include <gtest/gtest.h>

namespace {

class QueuedStep : public Task {
public:
    QueuedStep(std::vector<int>& ran, int number, std::function<void(QueuedStep&)> end)
        : _ran(ran), _number(number), _end(std::move(end)) {}
    void Run() override {
        _ran.push_back(_number);
        _end(*this);
    }

private:
    std::vector<int>& _ran;
    int _number;
    std::function<void(QueuedStep&)> _end;
};

} // namespace

TEST(TaskQueueTest, RunsInOrderAndStopsAtTheFirstFailure) {
    std::vector<int> ran;
    std::string ended;
    Ref<Task> waiting;
    auto queue = New<TaskQueue>();
    queue->OnQueueComplete.Subscribe([&] { ended += "complete;"; });
    queue->OnQueueFailed.Subscribe([&](Task&, const std::exception& error) { ended += error.what(); });
    auto atOnce = [](QueuedStep& step) { step.OnComplete(step); };
    // Keeps the step so that the test can complete it by hand. Until then step 3 must not start.
    auto later = [&](QueuedStep& step) { waiting = Ref<Task>(&step); };
    queue->AddTask(New<QueuedStep>(ran, 1, atOnce));
    queue->AddTask(New<QueuedStep>(ran, 2, later));
    queue->AddTask(New<QueuedStep>(ran, 3, atOnce));
    queue->RunQueue();
    EXPECT_EQ(ran, (std::vector{1, 2}));
    waiting->OnComplete(*waiting);
    waiting->OnComplete(*waiting); // nobody listens any more
    EXPECT_EQ(ran, (std::vector{1, 2, 3}));
    EXPECT_EQ(ended, "complete;");

    ended = "";
    // The finished queue is filled and run again. An exception out of Run has to arrive at
    // OnQueueFailed with its text, and step 5 must not run.
    queue->AddTask(New<QueuedStep>(ran, 4, [](QueuedStep&) { throw Error("broken"); }));
    queue->AddTask(New<QueuedStep>(ran, 5, atOnce));
    queue->RunQueue();
    EXPECT_EQ(ran.back(), 4);
    EXPECT_EQ(ended, "broken");
}
