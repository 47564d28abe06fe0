// Opens the hangar at every visit: brings the active boat up to date, shows the screens, and lets go of what the battle
// left behind. A step that fails is logged, and the next one runs: a hangar without its main screen would be a dead
// end.
#pragma once

#include "game/core/InitableMonoBehaviour.h"
#include "game/core/Task.h"

class MenuInitializer : public InitableMonoBehaviour {
protected:
    void SafeStart() override;

private:
    Ref<TaskQueue> _steps;
};
