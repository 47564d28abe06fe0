/*
 * Runs a graph of states, each with a clip and ways to other states. Enter starts a state; Advance
 * moves its time, applies the clip, raises events and then lets TakeWay follow at most one way.
 * `_state` is -1 until a state has been entered, and Advance does nothing then or while `_runs` is
 * off.
 */
#include "engine/motion/Animator.h"

#include "engine/motion/MotionStep.h"

namespace engine {

COMPONENT(Animator, FIELD(_graph), FIELD(_speed), HANDLER(SetTrigger), HANDLER(Play), HANDLER(Stop))

void Animator::SetGraph(Ref<AnimatorGraph> graph) {
    // The old index means nothing in the new graph; -1 keeps Enter from looking up behaviours to
    // leave with it.
    _state = -1;
    _graph = std::move(graph);
    if (IsOn() && _graph) Enter(_graph->start, 0);
}

float Animator::Number(const String& name) const {
    auto found = _values.find(name);
    return found == _values.end() ? 0 : found->second.value;
}

void Animator::OnEnabled() {
    MotionStep::Add(*this);
    if (_graph) Enter(_graph->start, 0);
}
void Animator::OnDisabled() {
    MotionStep::Remove(*this);
    _runs = false;
}

void Animator::Play(const String& state) {
    int index = _graph ? _graph->IndexOf(state.View()) : -1;
    if (index < 0) return Log::Warning("{} has no state \"{}\"", Owner().Path(), state);
    // While disabled the request is dropped, as OnEnabled enters the start state anyway.
    if (IsOn()) Enter(index, 0);
}
void Animator::Stop() { _runs = false; }

// Not wrapped: 3 seconds into a clip of 2 give 1.5.
float Animator::NormalizedTime() const { return _motion.Clip() ? _time / _motion.Clip()->length : 0; }

void Animator::Enter(int state, float fade) {
    if (int left = std::exchange(_state, state); left >= 0)
        for (const Ref<StateBehaviour>& behaviour : _graph->states[left].behaviours) behaviour->OnExit(*this);
    _motion = ClipMotion(_graph->states[state].clip, Owner());
    _time = _faded = 0;
    _fade = fade;
    _runs = true;
    // With a fade the first pose waits for Advance, which blends it in.
    if (fade <= 0) _motion.Apply(0);
}

void Animator::TakeWay() {
    // The first way that fits wins, so their order is their priority. An empty condition fits at
    // once, and so does "end" without a clip.
    for (const AnimatorGraph::Way& way : _graph->states[_state].ways) {
        if (way.when == "end") {
            if (NormalizedTime() < 1 && _motion.Clip()) continue;
        } else if (way.when != "") {
            bool whenOff = way.when.View()[0] == '!';
            String name = whenOff ? String(way.when.View().substr(1)) : way.when;
            if (Bool(name) == whenOff) continue;
            // A value marked `once` is used up by the way it opens.
            if (!whenOff && _values[name].once) _values[name].value = 0;
        }
        return Enter(way.to, way.fade);
    }
}

void Animator::Advance(float seconds) {
    if (!_runs || _state < 0) return;
    const AnimatorGraph::State& state = _graph->states[_state];
    // Starting from -1 puts an event at time 0 inside the first span.
    float from = _time == 0 ? -1 : _time;
    _time += seconds * _speed * (state.speedFrom == "" ? state.speed : Number(state.speedFrom));
    _faded += seconds;
    _motion.Apply(_time, _fade > 0 ? std::min(_faded / _fade, 1.f) : 1);
    int before = _state;
    _motion.RaiseEvents(from, _time, Owner());
    // An event may have stopped the animator or changed its state; the new state's ways then wait
    // for the next step.
    if (_runs && _state == before) TakeWay();
}

} // namespace engine
