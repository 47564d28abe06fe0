// Plays clips by name on its object.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/MotionClip.h"

namespace engine {

class ClipPlayer : public Switchable {
public:
    bool playsAutomatically = true; // the first clip, whenever the player comes to be on

    void Play(const String& name = ""); // from the beginning; without a name the first one
    void Stop();                        // leaves everything as it is
    bool IsPlaying() const { return _time >= 0; }
    const List<Ref<MotionClip>>& Clips() const { return _clips; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class MotionStep;
    void Advance(float seconds);

    List<Ref<MotionClip>> _clips;
    ClipMotion _motion;
    float _time = -1;
};

} // namespace engine
