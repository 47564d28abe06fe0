// Says whether the tutorial battle is being started or running. Whoever starts it sets the flag; the hangar clears it.
#pragma once

struct TutorialManager {
    static inline bool NeedTutorial = false;
};
