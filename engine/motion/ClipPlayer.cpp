/*
 * Binds a clip to its object on Play and shows its first moment at once; MotionStep then calls
 * Advance to move it on. `_time` also tells whether anything plays: below 0 is stopped.
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/motion/MotionStep.h"

namespace engine {

COMPONENT(ClipPlayer, FIELD(_clips), FIELD(playsAutomatically), HANDLER(Play), HANDLER(Stop))

void ClipPlayer::Play(const String& name) {
    for (const Ref<MotionClip>& clip : _clips) {
        if (!clip || (name != "" && clip->name != name)) continue;
        _motion = ClipMotion(clip, Owner());
        _time = 0;
        return _motion.Apply(0);
    }
    Log::Warning("{} has no clip \"{}\"", Owner().Path(), name);
}

void ClipPlayer::Stop() { _time = -1; }

void ClipPlayer::OnEnabled() {
    MotionStep::Add(*this);
    if (playsAutomatically && _clips.Count()) Play();
}
void ClipPlayer::OnDisabled() {
    MotionStep::Remove(*this);
    Stop();
}

void ClipPlayer::Advance(float seconds) {
    if (_time < 0) return;
    float from = _time == 0 ? -1 : _time; // an event at 0 is heard too
    _time += seconds;
    float now = _time;
    _motion.Apply(now);
    // Stopped before the events are raised, because a handler may call Play and its new `_time`
    // must not be overwritten.
    if (!_motion.Clip()->loop && now >= _motion.Clip()->length) _time = -1;
    _motion.RaiseEvents(from, now, Owner());
}

} // namespace engine
