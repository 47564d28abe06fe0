// A dial that turns with the slider on its own object.
#pragma once

#include "game/battle/hud/controls/Instruments.h"

class UIAngleBySliderSetter : public SliderInstrument {
protected:
    void OnFrame() override;

private:
    Ref<engine::UiTransform> _rotatingObject; // optional
    float _minAngle = 0, _maxAngle = 0;
};
