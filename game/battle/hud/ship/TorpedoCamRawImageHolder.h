// Shows what a running torpedo sees, until the player closes it or the last one has ended.
#pragma once

#include "game/battle/hud/HudParts.h"

class TorpedoCamRawImageHolder : public engine::Behaviour {
public:
    static int ActiveProjectileCams() { return _activeProjectileCams; }
    static void SetActiveProjectileCams(int count); // one more opens a closed view again
    void Hide() { _hided = true; }

protected:
    void OnFrame() override;

private:
    static inline int _activeProjectileCams = 0;
    static inline bool _hided = false;
    Ref<engine::Object> _activatingObject;
};
