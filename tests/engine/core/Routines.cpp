/*
 * Runs a component's coroutines in a headless engine and checks the order in which their steps
 * run, wait and end. Waiter's routines push words into `heard`; the tests start them with
 * StartRoutine, let frames pass and compare Heard(). The first step runs inside StartRoutine, so
 * its words are there before a frame has passed. Further tests cover scopes, which end routines
 * and run clean-up, and work posted from another thread.
 */
#include "engine/core/Behaviour.h"
#include "engine/core/Headless.h"
#include "engine/core/MainThread.h"
#include "engine/core/Scenes.h"
#include "engine/core/Scope.h"
#include "engine/core/Time.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>
#include <thread>

using namespace engine;

namespace {

class Waiter : public Behaviour {
public:
    std::vector<std::string> heard;
    bool open = false;
    Running self;
    std::string Heard() {
        std::string all;
        // Exchanging `heard` for an empty vector hands the words out once, so a check sees what
        // came since the last call.
        for (const std::string& one : std::exchange(heard, {})) all += (all.empty() ? "" : " ") + one;
        return all;
    }

    Routine Count(int to, float pause) {
        for (int i = 1; i <= to; i++) {
            heard.push_back(std::to_string(i));
            co_await Seconds(pause);
        }
        heard.push_back("end");
    }
    // After NextFrame the end of that same frame is still to come, but from the end of a frame
    // EndOfFrame leads to the end of the next one.
    Routine Frames() {
        co_await NextFrame();
        heard.push_back("next");
        co_await EndOfFrame();
        heard.push_back("end of frame");
        co_await EndOfFrame();
        heard.push_back("end of next frame");
    }
    Routine Nested(String name) {
        heard.push_back("in");
        co_await Count(2, 0.1f);
        heard.push_back(name.Std());
    }
    Routine Door() {
        co_await Until([this] { return open; });
        heard.push_back("open");
    }
    // Needs `self` set to its own handle before its first frame. Stop() lets the running step go
    // on to the next co_await, and there the routine ends.
    Routine StopsItself() {
        co_await NextFrame();
        self.Stop();
        heard.push_back("the step still ends");
        co_await NextFrame();
        heard.push_back("never");
    }
    // `held` is a copy in the coroutine's own state, so its use count tells the test whether that
    // state has been freed.
    Routine SwitchesOff(std::shared_ptr<int> held) {
        co_await NextFrame();
        Owner().SetActive(false);
        heard.push_back("off");
        co_await NextFrame();
        heard.push_back("never");
    }
    Routine Throws() {
        co_await NextFrame();
        throw Error("broken");
    }
    Routine Catches() {
        try {
            co_await Throws();
        } catch (const Error&) {
            heard.push_back("caught");
        }
    }
    Routine For(Running other) {
        co_await other;
        heard.push_back("other is over");
    }
    Routine InScope(Ref<IScope> scope) {
        scope->Subscribe([this] { heard.push_back("clean"); });
        heard.push_back("a");
        co_await NextFrame();
        heard.push_back("b");
        scope->Dispose();
        co_await NextFrame();
        heard.push_back("never");
    }
    Routine Loads() {
        co_await Scenes::LoadNow("nowhere"); // a handle that only this line holds
        heard.push_back("loaded");
        std::string text = "a text that is too long to lie in the object";
        auto test = [this, text] { return open && !text.empty(); };
        // std::ref gives the wait a reference to `test`, which lives in the suspended routine, so
        // the captured text has to survive there.
        co_await Until(std::ref(test));
        heard.push_back("seen");
    }
    Routine Borrow(Ref<Waiter> from) {
        // This Count writes to the lender's `heard`. When the lender goes, the wait ends and the
        // borrower carries on.
        co_await from->Count(99, 0.1f);
        heard.push_back("lender gone");
    }
};
COMPONENT(Waiter)

class RoutineTest : public testing::Test {
protected:
    Headless app;
    Ref<Waiter> waiter = Object::Create("waiter")->Add<Waiter>();
    Waiter& w = *waiter;
};

TEST_F(RoutineTest, WaitsForFramesAndSeconds) {
    Running run = w.StartRoutine(w.Frames());
    EXPECT_EQ(w.Heard(), "");
    app.Frames();
    EXPECT_EQ(w.Heard(), "next end of frame");
    EXPECT_FALSE(run.Done());
    app.Frames();
    EXPECT_EQ(w.Heard(), "end of next frame");
    EXPECT_TRUE(run.Done());

    w.StartRoutine(w.Count(2, 0.5f));
    // Half a second is due on the 15th frame, as at 1/30 s a frame: 14 frames leave "1" alone, one
    // more brings "2".
    app.Frames(14);
    EXPECT_EQ(w.Heard(), "1");
    app.Frames(1);
    EXPECT_EQ(w.Heard(), "2");
    Time::Scale = 0;
    app.Run(5);
    EXPECT_EQ(w.Heard(), "") << "game time stands still";
    Time::Scale = 1;
    app.Run(0.5f);
    EXPECT_EQ(w.Heard(), "end");
}

TEST_F(RoutineTest, WaitsForTestsAndOthers) {
    ExpectError("no scene");
    ExpectError("broken");
    w.StartRoutine(w.Door());
    // The inner StartRoutine runs Nested up to Count's first pause, hence "in 1" before a frame
    // has passed.
    w.StartRoutine(w.For(w.StartRoutine(w.Nested("out"))));
    EXPECT_EQ(w.Heard(), "in 1");
    w.open = true;
    app.Run(0.3f);
    EXPECT_EQ(w.Heard(), "open 2 end out other is over");
    w.StartRoutine(w.Loads());
    app.Frames(2);
    EXPECT_EQ(w.Heard(), "loaded seen");
    w.StartRoutine(w.Catches());
    w.StartRoutine(w.Throws()); // logged
    app.Frames(2);
    EXPECT_EQ(w.Heard(), "caught");
}

TEST_F(RoutineTest, EndsWithItsObject) {
    w.self = w.StartRoutine(w.StopsItself());
    auto held = std::make_shared<int>();
    w.SetEnabled(false); // this alone ends nothing
    Running off = w.StartRoutine(w.SwitchesOff(held));
    w.StartRoutine(w.Count(99, 0.1f));
    app.Frames(3);
    // Count gets no further than "1": its next step is due after 0.1 s, and SwitchesOff turns the
    // object inactive in the first frame.
    EXPECT_EQ(w.Heard(), "1 the step still ends off");
    EXPECT_TRUE(off.Done());
    EXPECT_EQ(held.use_count(), 1) << "what it held is let go";
    EXPECT_TRUE(w.StartRoutine(w.Door()).Done()) << "none starts on an inactive object";

    int calls = 0;
    Running later = w.CallLater(
        0.1f, [&] { calls++; }, 0.1f);
    // Calls fall due at 0.1, 0.2 and 0.3 s, so 0.35 s holds three.
    app.Run(0.35f);
    EXPECT_EQ(calls, 3) << "these come all the same";
    later.Stop();
    app.Run(0.5f);
    EXPECT_EQ(calls, 3);

    w.Owner().SetActive(true);
    Ref<Waiter> lender = Object::Create("lender")->Add<Waiter>();
    w.StartRoutine(w.Borrow(lender));
    app.Frames(2);
    lender->Owner().Destroy();
    app.Frames(2);
    EXPECT_EQ(w.Heard(), "lender gone");
    // A Ref to a destroyed object tests false, so Count is started here, and its owner goes while
    // it waits.
    w.StartRoutine(lender ? Routine() : w.Count(1, 1));
    w.Owner().DestroyNow();
    app.Frames(2);
}

TEST_F(RoutineTest, ScopesEndRoutinesAndCleanUp) {
    Ref<IScope> scope = Scope::New();
    Running run = w.StartRoutine(CoroutineExtensions::BreakOn(w.InScope(scope), scope));
    app.Frames(3);
    EXPECT_EQ(w.Heard(), "a b clean");
    EXPECT_TRUE(run.Done());
    w.StartRoutine(CoroutineExtensions::BreakOn(w.InScope(scope), scope));
    EXPECT_EQ(w.Heard(), "") << "a scope that is over lets nothing run";

    std::string order;
    Ref<IScope> outer = Scope::New();
    outer->Subscribe([&] { order += "1"; });
    Ref<IScope> inner = Scope::SubScope(outer);
    inner->Subscribe([&] { order += "inner"; });
    outer->Subscribe([&] { order += outer->Disposing() ? "3" : "?"; });
    int number = outer->Subscribe([&] { order += "never"; });
    outer->Unsubscribe(number);
    outer->Dispose();
    outer->Dispose();
    // Subscribers run last to first. SubScope took its place in the outer scope between "1" and
    // "3", so the inner scope ends there. The second Dispose adds nothing.
    EXPECT_EQ(order, "3inner1");
    EXPECT_TRUE(inner->Disposed());
    outer->Subscribe([&] { order += " late"; });
    EXPECT_EQ(order, "3inner1 late");
}

TEST_F(RoutineTest, WorkersComeBackInOrder) {
    std::string order;
    Ref<Waiter> gone = Object::Create("gone")->Add<Waiter>();
    WeakRef<const Referable> owner = gone;
    std::thread([&] {
        MainThread::Post([&] { order += MainThread::IsCurrent() ? "a" : "?"; });
        MainThread::Post([&] { order += "dropped"; }, owner);
        MainThread::Post([&] { order += "b"; });
    }).join();
    // Destroyed after the posts but before the frame that runs them: the one tied to `owner` is
    // dropped, the others keep their order.
    gone->Owner().DestroyNow();
    app.Frames();
    EXPECT_EQ(order, "ab");
}

} // namespace
