/*
 * Counts timers down by the frame's time and calls each back at most once. Start hands a timer to
 * its group, which is made on first use and kept across scenes. The group's reference keeps the
 * timer alive until it has run out or was disposed, and is dropped after the frame's pass.
 */
#include "game/core/Timer.h"

#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"

#include <map>

namespace Utk {

// Drives the running timers of one group.
class TimerGroup : public engine::Behaviour {
public:
    static TimerGroup& Named(const String& id);
    void Add(Ref<Timer> timer) { _timers.push_back(std::move(timer)); }

protected:
    void OnFrame() override {
        // The size is read anew each round, so a timer added by a callback is already advanced in
        // this pass.
        for (size_t i = 0; i < _timers.size(); i++) { // a callback may add some
            Ref<Timer> timer = _timers[i];
            timer->Advance(engine::Time::Delta);
        }
        std::erase_if(_timers, [](const Ref<Timer>& timer) { return timer->_isOver; });
    }

private:
    std::vector<Ref<Timer>> _timers;
};

COMPONENT(TimerGroup)

static std::map<String, Ref<TimerGroup>> timerGroups; // empty refs once the application has ended

TimerGroup& TimerGroup::Named(const String& id) {
    Ref<TimerGroup>& group = timerGroups[id.IsNullOrEmpty() ? String("Default") : id];
    if (!group) {
        Ref<engine::Object> object = engine::Object::Create("Timers");
        object->KeepAcrossScenes();
        group = object->Add<TimerGroup>();
    }
    return *group;
}

Timer::Timer(float seconds, const String& groupId, bool autoStart) : _left(seconds), _groupId(groupId) {
    if (autoStart) Start();
}

void Timer::Start() {
    // A second Start must not add the timer again, or it would be advanced twice a frame.
    if (_isOver || std::exchange(_isRunning, true)) return;
    TimerGroup::Named(_groupId).Add(this);
}

void Timer::Dispose() {
    _isOver = true;
    completeHandler = nullptr;
}

void Timer::Advance(float seconds) {
    if (_isOver || (_left -= seconds) > 0) return;
    // Moved out first because Dispose clears the handler.
    auto call = std::move(completeHandler);
    Dispose();
    if (call) call();
}

} // namespace Utk
