/*
 * One routine waits a second at a time, moves DurationTime up or down, and then tells the
 * listeners and the virtual hooks through which derived timers add sound or display. When counting
 * down, OnCountedDown and the critical sound come first, then either the expiry or the ordinary
 * tick: the second that reaches zero sends no "OnTimeTick". TimerIsGoing keeps a second routine
 * from starting beside the first.
 */
#include "game/battle/hud/frame/SecondsTimer.h"

#include "engine/render/Camera.h"
#include "engine/sound/AudioSource.h"

COMPONENT(SecondsTimer, FIELD(StrartOnStop), FIELD(StartOnPlay), FIELD(DurationTime), FIELD(TimerOptions),
          FIELD(TimerDisplayOptions), FIELD(TickCallback), FIELD(OnTimeExpired), FIELD(CriticalTickSound))

static void TellTimerListeners(const std::vector<Ref<engine::Object>>& listeners, const char* handler,
                               const engine::Value& argument = {}) {
    for (const Ref<engine::Object>& listener : listeners)
        if (listener) listener->Send(handler, argument);
}

String SecondsTimer::ComputeStringWithTime(float TotalSeconds) {
    // The cast cuts off fractions. 3725 seconds are 62 minutes and 5 seconds, and 62 % 60 leaves
    // "02:05".
    auto seconds = static_cast<int64_t>(TotalSeconds);
    return Format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
}

void SecondsTimer::OnStarted() {
    if (StartOnPlay) StartTimer(DurationTime, TimerOptions);
}

void SecondsTimer::OnDisabled() {
    // If only this component is disabled, the flag stays, so StartTimer does not start a second
    // routine.
    if (!Owner().IsActiveInHierarchy()) TimerIsGoing = false; // the routine has ended with the object
}

void SecondsTimer::StartTimer(float duration, TimerOptionsEnum option) {
    DurationTime = duration;
    TimerOptions = option;
    // The new values are stored before this test, which is how a running routine picks them up at
    // its next tick. A countdown from zero or less does not start and so never expires, while one
    // from 0.5 expires after a whole second.
    if (!TimerIsGoing && (option == TimerOptionsEnum::Increment || duration > 0)) StartRoutine(Run());
}

engine::Routine SecondsTimer::Run() {
    TimerIsGoing = true;
    while (StrartOnStop) {
        co_await engine::Seconds(TickPeriod);
        bool critical = false;
        if (TimerOptions == TimerOptionsEnum::Increment) {
            DurationTime = std::min(DurationTime + TickPeriod, static_cast<float>(INT32_MAX));
        } else {
            DurationTime = std::max(DurationTime - TickPeriod, 0.f);
            // A countdown from 12 becomes critical at its second tick, when 10 is left, and stays
            // so through the tick that expires.
            critical = TimerDisplayOptions == TimerDisplayOptionsEnum::RedLabelOnCriticalPeriod &&
                       DurationTime <= TickedCriticalPeriod;
            OnCountedDown(critical);
            if (critical) Play(CriticalTickSound);
            if (DurationTime <= 0) {
                TellTimerListeners(OnTimeExpired, TimeExpired);
                // Cleared before OnExpired, so that an override can call StartTimer there and get
                // a new routine.
                TimerIsGoing = false;
                OnExpired();
                co_return;
            }
        }
        TellTimerListeners(TickCallback, OnTimeTick, DurationTime);
        OnTicked(critical);
    }
    TimerIsGoing = false;
}

void SecondsTimer::Play(const Ref<engine::SoundClip>& clip) {
    Ref<engine::Camera> camera = engine::Camera::Main();
    if (!clip || !camera) return;
    if (auto source = camera->Find<engine::AudioSource>()) source->PlayOnce(clip);
}
