// A gear button that fills with the throttle.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIMovementButton : public engine::Behaviour {
public:
    void SetValue(float value); // 0 to 1

private:
    Ref<engine::Image> _ArrowImage, _fillImage;
    std::optional<Colour> _defaiultArrowColor; // the template's
};
