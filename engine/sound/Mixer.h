// The volumes of groups of sounds, as factors: 1 is as recorded. Those of the player's settings stay on the device;
// snapshots of mixer.json lie above them and follow the game's situation.
#pragma once

#include "base/String.h"

#include <optional>

namespace engine {

class Mixer {
public:
    class State {
    public:
        void Go(float seconds) const; // from whatever is heard now

    private:
        friend class Mixer;
        String _name;
    };

    static float Master();
    static void SetMaster(float volume);
    static std::optional<float> BusVolume(std::string_view bus); // empty until one was stored
    static void SetBusVolume(std::string_view bus, float volume);
    static State Snapshot(std::string_view name);
    static float FromDecibels(float decibels); // -80 or less is silence

    // What a sound of that bus is multiplied with: `Loudest` at most, however high the player sets both volumes, so
    // that near and far sounds keep their relation.
    static constexpr float Loudest = 2.2f;
    static float FactorOf(int bus);
    static int BusNumber(std::string_view name); // 0 for one that mixer.json does not know
    static void Start();
    static void Stop();
    static void Advance(float seconds);
};

} // namespace engine
