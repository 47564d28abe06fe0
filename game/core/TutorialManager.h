// Says whether the tutorial battle is being started or running. Whoever starts it sets the flag; the hangar clears it.
#pragma once

#include "base/Event.h"

struct TutorialManager {
    static inline bool NeedTutorial = false;

    static inline int Masks = 0; // of the dock's tutorials
    static bool IsCoaching() { return Masks > 0; }
    static inline Event<> OnInterrupted; // the player is called elsewhere; after the next battle the lesson begins anew
};
