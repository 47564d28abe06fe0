// Base of scene components that need the finished start-up: the profile, the tables, every service. `SafeStart` runs
// once it is there, at once when it has been for long, and `SafeUpdate` in each frame from then on.
#pragma once

#include "engine/core/Behaviour.h"

class InitableMonoBehaviour : public engine::Behaviour {
public:
    bool Initialized = false;
    virtual int Priority() const { return _priority; } // of several that wait, the higher ones come first
    virtual void OnInitDone();

protected:
    void OnStarted() override;
    virtual void SafeStart() {}
    virtual void SafeUpdate() {}
    void OnFrame() final {
        if (Initialized) SafeUpdate();
    }

    int _priority = 0; // set in the scene
};

// Whether the start-up is complete. Its last step says so.
class GameInitState {
public:
    static bool IsComplete() { return _isComplete; }
    static void Complete(); // tells all that wait

private:
    friend class InitableMonoBehaviour;
    friend struct GameInitStatePart;
    static inline bool _isComplete = false;
    static inline std::vector<Ref<InitableMonoBehaviour>> _waiting;
};
