// Plays named sounds. assets/sounds/sounds.json says what a name stands for: files of which one is drawn each time, the
// volume, the range of pitches, the mixer's bus, whether it loops, and between which distances a placed one fades away.
// Runs in real time. At most 32 are heard; the quietest gives way, a loop until there is room again.
#pragma once

#include "engine/core/Object.h"
#include "engine/sound/SoundClip.h"

namespace engine {

// A sound under way; an empty or old handle does nothing.
class Playing {
public:
    float Volume() const;
    void SetVolume(float volume) const;
    void GlidePitch(float to, float seconds) const;
    void Stop() const;
    bool IsPlaying() const;

private:
    friend class Voices;
    int _number = 0;
};

class Sound {
public:
    static Playing Play(std::string_view name, float volume = 1, std::optional<float> pitch = {}, float delay = 0);
    static Playing PlayAt(std::string_view name, Vec3 point, float volume = 1);
    static Playing PlayOn(std::string_view name, const Ref<Object>& object,
                          float volume = 1); // follows it; loops end with it

    static void Stop(std::string_view name); // every instance
    static void FadeOut(std::string_view name, float seconds);
    static bool IsPlaying(std::string_view name);
    static bool Ready(std::string_view name); // is in memory; if not, it is read in the background
    static void PauseAll(bool paused);
};

} // namespace engine
