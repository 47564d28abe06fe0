/*
 * Runs one frame in a fixed order: input, posted work, physics, behaviours and routines, motion,
 * then layout through to presenting. Starts are run repeatedly in between, so that components made
 * by one stage can start before a later one. Burying and scene changes wait until the end, when
 * the frame's stages are through with the objects.
 */
#include "engine/core/Frame.h"

#include "engine/core/Life.h"
#include "engine/core/MainThread.h"
#include "engine/core/RoutineRunner.h"
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"

namespace engine {

Event<> Frame::OnIncoming;

namespace frames {

struct HookEntry {
    void (*call)();
    int order;
};
static std::vector<HookEntry>& Hooks(Step step) {
    // Built at first use, so registration works in whatever order source files are initialized.
    static std::vector<HookEntry> hooks[static_cast<int>(Step::Count)]; // hooks register before main
    return hooks[static_cast<int>(step)];
}
static bool running = false;

template <class Call> static void Guarded(Call call) {
    try {
        // An exception is logged and the next hook still runs.
        call();
    } catch (const std::exception& error) {
        Log::Write(LogKind::Exception, Format("Frame {}: {}", Time::FrameNumber, error.what()));
    }
}
static void RunHooks(Step step) {
    for (const HookEntry& hook : Hooks(step)) Guarded(hook.call);
}

} // namespace frames

Frame::Hook::Hook(Step step, void (*call)(), int order) {
    auto& hooks = frames::Hooks(step);
    // Equal orders keep their registration order: a new 0 goes behind an old 0 and before a 10.
    auto at =
        std::find_if(hooks.begin(), hooks.end(), [order](const frames::HookEntry& hook) { return hook.order > order; });
    hooks.insert(at, {call, order});
}

bool Frame::IsRunning() { return frames::running; }

float Frame::StepShare() { return std::clamp(static_cast<float>(Time::_stepsDue), 0.f, 1.f); }

void Frame::Run(double seconds) {
    using frames::RunHooks;
    frames::running = true;
    Time::Advance(seconds);
    Life::FrameBegins();
    RunHooks(Step::Input);
    Life::RunStarts();

    MainThread::RunPosted();
    frames::Guarded([] { OnIncoming(); });
    Life::RunStarts();

    RunPhysics();

    RunHooks(Step::Pointers);
    Life::RunStarts();
    Life::RunFrames();
    RoutineRunner::RunWaiting();
    RunHooks(Step::Motion);
    Life::RunStarts();
    Life::RunLateFrames();
    Life::RunStarts();

    for (Step step : {Step::Layout, Step::Particles, Step::Sounds, Step::Cameras, Step::Interface, Step::Overlay,
                      Step::DebugWindows, Step::Present})
        RunHooks(step);

    RoutineRunner::RunEndOfFrame();
    RunHooks(Step::AfterFrame);

    Life::Bury();
    Scenes::Apply();
    RunHooks(Step::Saving);
    frames::running = false;
}

void Frame::RunPhysics() {
    constexpr double Most = 10, Tolerance = 1e-4;
    float frameDelta = Time::Delta;
    // A frame of 0.05 with a step of 0.02 makes 2.5 steps due: two run, and 0.5 is left for
    // StepShare and the next frame. Time beyond 10.5 steps is dropped.
    Time::_stepsDue = std::min(Time::_stepsDue + static_cast<double>(frameDelta / Time::Step), Most + 0.5);
    // Code called during a step reads the step length as Delta; the frame's own is put back
    // afterwards.
    Time::Delta = Time::Step;
    // The tolerance lets 0.99995 count as a full step, so rounding does not delay it by a frame.
    for (; Time::_stepsDue >= 1 - Tolerance; Time::_stepsDue--) {
        Time::StepCount++;
        Time::StepTime = static_cast<float>(Time::StepCount) * Time::Step;
        Life::RunPhysicsSteps();
        frames::RunHooks(Step::Simulate);
        Life::RunStarts();
    }
    Time::Delta = frameDelta;
}

} // namespace engine
