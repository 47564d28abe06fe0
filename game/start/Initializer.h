// Starts everything behind the first scene: services, settings, the player's profile. `main` makes it listen; it begins
// before the objects of "initScene" or "hangar" exist, goes on for some frames, and then wakes all that wait for it.
#pragma once

#include "game/core/Task.h"
#include "game/services/VelkarisConfig.h"
#include "game/start/PresetPlayer.h"

namespace Keldrath {

class Initializer {
public:
    static void Listen();
    static void InitOnLevelLoad(const String& scene); // other scenes get nothing

    static inline bool InitCompleted = false;
    // Changes the shipped settings before anybody reads them: addresses of servers that `main` started, and the like.
    static inline std::function<void(VelkarisConfig&)> ConfigOverrides;
    static inline PresetPlayer Preset = PresetPlayer::none;

private:
    static Ref<TaskQueue> StartUpQueue();
    static void OnFailed(Task& task, const std::exception& error);
};

} // namespace Keldrath
