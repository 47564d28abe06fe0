// Steers with two sliders in place of the joystick.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Slider;
}

class SlidersControl : public engine::Behaviour {
public:
    float GetHorizontalAxis() const;
    float GetVerticalAxis() const;
    void Reset();
    void SetAxisLocked(bool x, bool y); // despite the name, true leaves a slider enabled

private:
    Ref<engine::Slider> _horizontalSlider, _verticalSlider;
};
