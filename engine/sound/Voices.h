// Inside of the engine: the sounds under way and the device that makes them heard. Without a device, such as in tests,
// everything runs on in silence.
#pragma once

#include "engine/sound/Sound.h"

#include <AL/alc.h>

namespace engine {

// What a name of sounds.json stands for.
struct SoundEntry {
    std::string name;
    std::vector<std::string> files;
    float volume = 1, lowPitch = 1, highPitch = 1, near = 10, far = 400;
    int bus = 0;
    bool loop = false;
};

struct Voice {
    int number = 0;                    // counts up; 0: free
    const SoundEntry* entry = nullptr; // none for an AudioSource
    Ref<SoundClip> clip;
    float volume = 1; // besides the one that its entry has
    float pitch = 1, at = 0, delay = 0;
    float pitchTo = 1, pitchSeconds = 0, fadeSeconds = 0, fadeLeft = 0;
    float near = 10, far = 400;
    int bus = 0;
    bool loop = false, isPlaced = false;
    Vec3 point;
    WeakRef<Object> follows;
    unsigned source = 0; // of the device, while it is heard
    float gain = 0;
};

class Voices {
public:
    static constexpr int Places = 96;                      // sounds under way; far loops among them are not heard
    static constexpr int Most = 32;                        // that are heard at once
    static const SoundEntry* Entry(std::string_view name); // a missing one is logged once
    static Playing Start(Voice voice);
    static Voice* Find(const Playing& playing);
    template <class Call> static void Each(Call call) {
        for (Voice& voice : _voices)
            if (voice.number) call(voice);
    }
    static void End(Voice& voice);
    static void SetPaused(bool paused) { _paused = paused; }
    static bool Ready(std::string_view name);

    static void Open();
    static void Close();
    static void Step();

private:
    static void ReadEntries();
    static void OpenDevice();
    static void CloseDevice();
    static void FollowDevices();
    static bool Advance(Voice& voice, float seconds); // false at its end
    static bool IsOver(const Voice& voice);
    static bool Yields(const Voice& voice, const Voice& other);
    static bool MakeRoom(const Voice& voice); // false when all that is heard is louder
    static void Silence(Voice& voice);
    static float GainOf(const Voice& voice, const Vec3& ear);
    static void Hear(Voice& voice, const Mat4& toEar);

    static std::vector<Voice> _voices;
    static inline bool _paused = false;
    static inline int _lastNumber = 0, _heard = 0;
    static inline float _nextLook = 0;
    static inline ALCdevice* _device = nullptr;
    static inline ALCcontext* _context = nullptr;
};

} // namespace engine
