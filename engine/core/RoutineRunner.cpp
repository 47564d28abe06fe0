/*
 * Drives coroutines and delayed calls as runs that live in reusable slots. Start resumes a routine
 * until it waits; the awaited object then notes slot and wait number in a list or in an Ending,
 * and RunWaiting, RunEndOfFrame or GoOn resumes it from there. A run's number tells it from
 * earlier users of its slot, and its wait number tells the present wait from outdated entries. All
 * state is static and without locks, so everything must happen on one thread.
 */
#include "engine/core/RoutineRunner.h"

#include "engine/core/Behaviour.h"
#include "engine/core/Memory.h"
#include "engine/core/Scope.h"
#include "engine/core/Time.h"

#include <deque>

namespace engine {

// Holds either a routine, in root and leaf, or a delayed call, never both; an empty `call` marks a
// routine.
struct RoutineRunner::Run {
    uint32_t number = 0; // 0: free
    uint32_t wait = 0;   // the wait that it is in; other entries of the lists below are out of date
    Component* host = nullptr;
    Routine::Handle root, leaf; // the one started and the innermost that it waits for
    std::function<void()> call; // of CallLater
    double every = 0;
    Ref<Ending> ending; // made when somebody waits for this run
    bool isRunning = false;
    bool isStopped = false; // at the end of the current step
};

namespace routines {

// One wait in a list. The slot becomes None when the entry is used up, and the entry is removed
// after the pass.
struct Entry {
    uint32_t slot, wait;
    waits::Wait what;
    double due;
    int frame;
};

constexpr uint32_t None = UINT32_MAX;
// Rounded frame times may add up to 0.99995 after a second; with this margin, 0.9999 is enough.
constexpr double Tolerance = 1e-4; // thirty frames of 1/30 s are a second

static std::vector<Entry> waiting, endOfFrame;
static std::vector<uint32_t> freeSlots;
// Both are raised before use, so 0 is never given out and can stand for a free slot or no wait.
static uint32_t lastNumber = 0, lastWait = 0;
// The slot whose routine is being resumed. The wait functions take from it which run is meant, so
// they work only inside Resume.
static uint32_t current = None;

// Runs are added at the end and never removed, so slots stay valid indices and a `Run&` survives
// the start of further runs.
template <class RunType> static std::deque<RunType>& Runs() {
    static std::deque<RunType> runs; // a deque, since routines start others while they run
    return runs;
}

} // namespace routines

// ---- starting and ending

RoutineRunner::Run& RoutineRunner::Take(Component& host, uint32_t& slot) {
    auto& runs = routines::Runs<Run>();
    if (routines::freeSlots.empty()) {
        slot = static_cast<uint32_t>(runs.size());
        runs.emplace_back();
    } else {
        slot = routines::freeSlots.back();
        routines::freeSlots.pop_back();
    }
    Run& run = runs[slot];
    run = {};
    // A new number cuts off old handles: if slot 3 held run 7 and now holds run 12, a Running with
    // 3 and 7 finds nothing and counts as done.
    run.number = ++routines::lastNumber;
    run.host = &host;
    return run;
}

RoutineRunner::Run* RoutineRunner::Find(Running running) {
    auto& runs = routines::Runs<Run>();
    if (!running._number || running._slot >= runs.size() || runs[running._slot].number != running._number)
        return nullptr;
    return &runs[running._slot];
}

// Takes the coroutine over from `routine` and runs its first step before returning, so the result
// may already be done. On an inactive or destroyed host the coroutine is destroyed unstarted.
Running RoutineRunner::Start(Component& host, Routine routine) {
    Routine::Handle handle = std::exchange(routine._handle, nullptr);
    if (!handle) return {};
    if (host.IsDestroyed() || !host.Owner().IsActiveInHierarchy()) {
        Log::Warning("{}.{}: a routine cannot start on an inactive object", host.Owner().Path(), host.ClassName());
        handle.destroy();
        return {};
    }
    host._state |= Component::HasRoutines;
    uint32_t slot;
    Run& run = Take(host, slot);
    run.root = run.leaf = handle;
    // Made before Resume, which may finish the run and reset its number.
    Running running(slot, run.number);
    Resume(slot);
    return running;
}

// Unlike Start, this accepts an inactive host. The call comes in a later frame at the earliest,
// even with 0 seconds.
Running RoutineRunner::CallLater(Component& host, float seconds, std::function<void()> call, float every) {
    if (host.IsDestroyed()) return {};
    host._state |= Component::HasRoutines;
    uint32_t slot;
    Run& run = Take(host, slot);
    run.call = std::move(call);
    run.every = every;
    run.wait = ++routines::lastWait;
    routines::waiting.push_back(
        {slot, run.wait, {waits::Kind::Game}, Time::_game + static_cast<double>(seconds), Time::FrameNumber});
    return Running(slot, run.number);
}

// Empties and frees the slot first, because destroying the coroutine and ending `ending` can run
// other code that starts or stops runs. That code may already reuse the slot.
void RoutineRunner::Finish(uint32_t slot) {
    Run& run = routines::Runs<Run>()[slot];
    Routine::Handle root = std::exchange(run.root, nullptr);
    Ref<Ending> ending = std::move(run.ending);
    std::function<void()> call = std::move(run.call);
    run = {};
    routines::freeSlots.push_back(slot);
    if (root) root.destroy(); // inner ones are owned by their outer ones
    if (ending) ending->End();
}

void RoutineRunner::Stop(Running running) {
    Run* run = Find(running);
    if (!run) return;
    // A coroutine cannot be destroyed in the middle of its own step, so a running one is only
    // marked, and whoever runs it finishes it afterwards.
    if (run->isRunning)
        run->isStopped = true;
    else
        Finish(running._slot);
}

bool RoutineRunner::IsDone(Running running) {
    Run* run = Find(running);
    return !run || run->isStopped;
}

// Delayed calls are passed over, so they outlast a host that goes to sleep; OwnerEnded stops them
// too.
void RoutineRunner::StopAll(Component& host) {
    auto& runs = routines::Runs<Run>();
    for (uint32_t slot = 0; slot < runs.size(); slot++)
        if (runs[slot].number && runs[slot].host == &host && !runs[slot].call) Stop(Running(slot, runs[slot].number));
}

void RoutineRunner::OwnerSlept(Component& owner) { StopAll(owner); }

void RoutineRunner::OwnerEnded(Component& owner) {
    auto& runs = routines::Runs<Run>();
    for (uint32_t slot = 0; slot < runs.size(); slot++) {
        if (!runs[slot].number) continue;
        if (runs[slot].host == &owner) {
            Stop(Running(slot, runs[slot].number));
            continue;
        }
        // One of its functions runs on another component.
        Routine::Handle ended;
        // Goes from the innermost routine outwards and keeps the last match, the outermost one of
        // this owner. Ending that one also takes the routines inside it out of the run.
        for (Routine::Handle inner = runs[slot].leaf; inner; inner = inner.promise().outer)
            if (inner.promise().component == &owner) ended = inner;
        if (ended) Break(slot, ended);
    }
}

// Ends one routine of a run; the one that waits for it goes on in the next step 7.
void RoutineRunner::Break(uint32_t slot, Routine::Handle ended) {
    Run& run = routines::Runs<Run>()[slot];
    Routine::Handle outer = ended.promise().outer;
    // With nobody waiting for it, the routine is the root, and the whole run ends.
    if (!outer) return Stop(Running(slot, run.number));
    if (run.isRunning) {
        ended.promise().isBroken = true;
        return;
    }
    // The new wait number makes the old entry outdated, so the broken routine is not resumed. The
    // None entry wakes the outer one in the next RunWaiting.
    run.leaf = outer;
    run.wait = ++routines::lastWait;
    routines::waiting.push_back({slot, run.wait, {waits::Kind::None}, 0, Time::FrameNumber});
}

// Runs the innermost routine up to its next wait, and those around it as they come to be the innermost.
void RoutineRunner::Resume(uint32_t slot) {
    Run& run = routines::Runs<Run>()[slot];
    // Resumes can nest, as a step may start another routine or end an Ending, so the former slot
    // is put back afterwards.
    uint32_t before = std::exchange(routines::current, slot);
    run.isRunning = true;
    bool isOver = false;
    while (!isOver && !run.isStopped) {
        Routine::Handle leaf = run.leaf;
        auto& promise = leaf.promise();
        // A routine ends without another step if it was broken, its scope is disposed of, or its
        // owner has gone. An owner that was never set does not count as gone.
        bool broken = promise.isBroken ||
                      (promise.scope && (promise.scope->Disposing() || promise.scope->Disposed())) ||
                      (!promise.owner && !promise.owner.IsUnset());
        if (!broken) {
            leaf.resume();
            if (run.leaf != leaf) continue;               // it waits for another one, which starts now
            if (!leaf.done() && !promise.isBroken) break; // it waits
        }
        // The outer routine goes on in the same pass. An error of the inner one stays in its
        // promise, from where await_resume throws it into the outer one.
        if (promise.outer) {
            run.leaf = promise.outer;
            continue;
        }
        isOver = true;
        // Nobody is left to catch the error, so it is logged against the host.
        if (promise.error) {
            try {
                std::rethrow_exception(promise.error);
            } catch (...) {
                Tell::LogError(*run.host, "Routine");
            }
        }
    }
    run.isRunning = false;
    routines::current = before;
    // Must come last, since `run` may belong to somebody else afterwards.
    if (isOver || run.isStopped) Finish(slot);
}

// ---- waiting

void RoutineRunner::Wait(Routine::Handle, waits::Wait what) {
    Run& run = routines::Runs<Run>()[routines::current];
    run.wait = ++routines::lastWait;
    double now = what.kind == waits::Kind::Real ? Time::_real : Time::_game;
    auto& list = what.kind == waits::Kind::EndOfFrame ? routines::endOfFrame : routines::waiting;
    list.push_back({routines::current, run.wait, what, now + static_cast<double>(what.seconds), Time::FrameNumber});
}

// Makes no list entry: Resume sees that the leaf has changed and starts the inner routine at once.
void RoutineRunner::WaitFor(Routine::Handle waiting, Routine::Handle inner) {
    inner.promise().outer = waiting;
    routines::Runs<Run>()[routines::current].leaf = inner;
}

void RoutineRunner::WaitFor(Ending& ending) {
    Run& run = routines::Runs<Run>()[routines::current];
    run.wait = ++routines::lastWait;
    ending._waiting.push_back({routines::current, run.wait});
}

// Find succeeds here because await_ready lets only unfinished runs through. Several waiters share
// one Ending, which Finish ends.
void RoutineRunner::WaitFor(Running running) {
    Run* run = Find(running);
    if (!run->ending) run->ending = New<Ending>();
    WaitFor(*run->ending);
}

void RoutineRunner::GoOn(Ending& ending) {
    auto& runs = routines::Runs<Run>();
    // The list is taken out first, since resumed routines may change it. Runs that have ended or
    // moved on to another wait are passed over.
    for (auto [slot, wait] : std::exchange(ending._waiting, {}))
        if (runs[slot].number && runs[slot].wait == wait) Resume(slot);
}

// Handles the entries present at the start; those added meanwhile are left for the next call. Used
// ones are only marked, because erasing them at once would shift the indices.
void RoutineRunner::RunWaiting() {
    auto& runs = routines::Runs<Run>();
    auto& waiting = routines::waiting;
    for (size_t i = 0, count = waiting.size(); i < count; i++) {
        // A copy, since resumed code can add entries and so move the vector.
        routines::Entry entry = waiting[i];
        Run& run = runs[entry.slot];
        // Must precede the test below: `tested` points into the coroutine's frame, which is gone
        // once the run has finished. Finished runs have wait 0, which no entry carries.
        if (run.wait != entry.wait) {
            waiting[i].slot = routines::None;
            continue;
        }
        // Timed and frame waits never end in the frame in which they began, while a test may.
        bool later = Time::FrameNumber > entry.frame, due = false;
        switch (entry.what.kind) {
        case waits::Kind::Game: due = later && Time::_game >= entry.due - routines::Tolerance; break;
        case waits::Kind::Real: due = later && Time::_real >= entry.due - routines::Tolerance; break;
        case waits::Kind::Test: try { due = entry.what.test(entry.what.tested);
            } catch (...) { // the routine cannot go on without an answer
                Tell::LogError(*run.host, "Until");
                waiting[i].slot = routines::None;
                Finish(entry.slot);
                continue;
            }
            break;
        default: due = later || entry.what.kind == waits::Kind::None;
        }
        if (!due) continue;
        waiting[i].slot = routines::None;
        if (!run.call) {
            Resume(entry.slot);
            continue;
        }
        uint32_t number = run.number;
        // Lets Stop, when called from within the call, only mark the run, so that the function is
        // not destroyed while it executes.
        run.isRunning = true;
        Tell::Guard(*run.host, "CallLater", run.call);
        run.isRunning = false;
        // The next time counts from the planned one, so small delays do not add up: due at 10 and
        // called at 10.02 with an interval of 0.5, it is due again at 10.5. Called only at 12, it
        // is due at 12, and the missed calls are not made up for.
        if (run.every > 0 && !run.isStopped && run.number == number)
            waiting.push_back(
                {entry.slot, run.wait, entry.what, std::max(entry.due + run.every, Time::_game), Time::FrameNumber});
        else
            Finish(entry.slot);
    }
    std::erase_if(waiting, [](const routines::Entry& entry) { return entry.slot == routines::None; });
}

void RoutineRunner::RunEndOfFrame() {
    auto& runs = routines::Runs<Run>();
    size_t count = routines::endOfFrame.size();
    for (size_t i = 0; i < count; i++) {
        routines::Entry entry = routines::endOfFrame[i];
        if (runs[entry.slot].wait == entry.wait) Resume(entry.slot);
    }
    // Drops just the entries of this pass; waits begun during it stand behind them and stay for
    // the next.
    routines::endOfFrame.erase(routines::endOfFrame.begin(),
                               routines::endOfFrame.begin() + static_cast<ptrdiff_t>(count));
}

void RoutineRunner::Clear() {
    auto& runs = routines::Runs<Run>();
    for (uint32_t slot = 0; slot < runs.size(); slot++)
        if (runs[slot].number) Finish(slot);
    // Emptied after the runs, whose ending may still add entries. The counters keep going, so old
    // handles do not match new runs.
    routines::waiting.clear();
    routines::endOfFrame.clear();
}

// ---- what stands in Routine.h

void* Routine::promise_type::operator new(size_t size) { return TakeMemory(size); }
void Routine::promise_type::operator delete(void* memory, size_t size) { GiveMemory(memory, size); }
void Routine::promise_type::Belong(Component& to) {
    component = &to;
    // Set here as well as in Start, because the routine may run on a different host.
    to._state |= Component::HasRoutines;
}

void Running::Stop() { RoutineRunner::Stop(*this); }
bool Running::Done() const { return RoutineRunner::IsDone(*this); }

void Ending::End() {
    if (_ended) return;
    // Set before the waiters go on, so that one which awaits this Ending again does not wait.
    _ended = true;
    RoutineRunner::GoOn(*this);
}

void PlainWait::await_suspend(Routine::Handle handle) const { RoutineRunner::Wait(handle, _wait); }
void RoutineWait::await_suspend(Routine::Handle handle) const { RoutineRunner::WaitFor(handle, _inner); }
void RoutineWait::await_resume() const {
    if (_inner && _inner.promise().error) std::rethrow_exception(_inner.promise().error);
}
// Never null here, since await_ready does not suspend for an empty Ending.
void EndingWait::await_suspend(Routine::Handle) const { RoutineRunner::WaitFor(*_ending); }
void RunningWait::await_suspend(Routine::Handle) const { RoutineRunner::WaitFor(_running); }

} // namespace engine
