// On the hint that explains the throttle: who is under way already needs none, and it does not stay for good. It ends
// by the event that the throttle itself raises.
#pragma once

#include "engine/core/Behaviour.h"

class ThrottleHint : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    float _shownAt = 0;
};
