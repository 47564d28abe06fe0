// Knows which battle levels this device has. The first level is always there; the first visit to the hangar wakes the
// loader, which goes through the others, one a frame, and tells the player's state what it found.
#pragma once

#include "engine/core/Behaviour.h"

enum class Levels : int32_t {
    None = 0,
    LevelCtp01 = 1,
    LevelCtp02 = 2,
    LevelCtp03 = 4,
    levelCtp04 = 8,
    levelCtp05 = 16
};

class RuzivevedoAddressables : public engine::Behaviour {
public:
    Event<const String&> OnLoadedEvent; // the name of a level's template, such as "ctp02"

    const std::vector<String>& LoadedScenesName() const { return _loaded; } // in the order of loading
    static Levels LevelOf(const String& name);                              // an unlisted name gives the first one
    static std::vector<String> ConvertLoadedLevelFromMask(Levels mask);     // names of scenes

protected:
    void OnStarted() override { StartRoutine(LoadLevels()); }

private:
    engine::Routine LoadLevels();

    std::vector<String> _loaded;
};
