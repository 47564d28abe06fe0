// On the hint that praises the autopilot. While that steers, the key would switch it off, so the hint is not seen.
#pragma once

#include "engine/core/Behaviour.h"

class AutopilotHint : public engine::Behaviour {
protected:
    void OnEnabled() override { OnFrame(); } // not even for a frame
    void OnFrame() override;
};
