/*
 * Reads both steering axes straight from the sliders and stores nothing itself.
 */
#include "game/battle/controls/SlidersControl.h"

#include "engine/ui/widgets/Slider.h"

float SlidersControl::GetHorizontalAxis() const { return _horizontalSlider->Value(); }
float SlidersControl::GetVerticalAxis() const { return _verticalSlider->Value(); }

void SlidersControl::Reset() {
    _horizontalSlider->SetValue(0);
    _verticalSlider->SetValue(0);
}

// `SimpleJoystick` has the opposite sense: there true holds an axis at 0.
void SlidersControl::SetAxisLocked(bool x, bool y) {
    _horizontalSlider->SetEnabled(x);
    _verticalSlider->SetEnabled(y);
}

COMPONENT(SlidersControl, FIELD(_horizontalSlider), FIELD(_verticalSlider), HANDLER(Reset))
