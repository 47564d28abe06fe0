#include "game/start/FreezeChecker.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"

COMPONENT(FreezeChecker)

void FreezeChecker::OnFrame() {
    constexpr float LongestFrame = 1; // seconds
    if (engine::Time::RealDelta > LongestFrame)
        Log::Info("A frame in \"{}\" took {:.1f} s", engine::Scenes::Active().Name(), engine::Time::RealDelta);
}
