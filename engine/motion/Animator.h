// Plays the clip of one state after the other, as its graph and the values that code sets say. Calls on an inactive one
// are remembered; it begins with the start state whenever it comes to be on.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/AnimatorGraph.h"

namespace engine {

class Animator : public Switchable {
public:
    const Ref<AnimatorGraph>& Graph() const { return _graph; }
    void SetGraph(Ref<AnimatorGraph> graph);
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }

    void SetBool(const String& name, bool on) { _values[name] = {static_cast<float>(on), false}; }
    void SetTrigger(const String& name) { _values[name] = {1, true}; } // goes out when a way takes it
    void ResetTrigger(const String& name) { _values[name] = {0, true}; }
    void SetFloat(const String& name, float value) { _values[name] = {value, false}; }
    bool Bool(const String& name) const { return Number(name) != 0; }

    void Play(const String& state); // at once, from its beginning
    void Stop();                    // stays in its state and moves nothing more
    String StateName() const { return _state < 0 ? String("") : _graph->states[_state].name; }
    float NormalizedTime() const; // of the state's clip; counts on past 1

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class MotionStep;
    struct Set {
        float value;
        bool once; // a trigger
    };
    void Advance(float seconds);
    void Enter(int state, float fade);
    void TakeWay();
    float Number(const String& name) const;

    Ref<AnimatorGraph> _graph;
    float _speed = 1;
    std::unordered_map<String, Set> _values;
    ClipMotion _motion;
    int _state = -1;
    float _time = 0, _fade = 0, _faded = 0;
    bool _runs = false;
};

} // namespace engine
