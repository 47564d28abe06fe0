/*
 * Each frame maps the slider's normalized value to an angle about z: between 0 and 90, a half
 * gives 45.
 */
#include "game/legacy/battle/UIAngleBySliderSetter.h"

#include "engine/maths/Maths.h"
#include "engine/ui/widgets/Slider.h"

COMPONENT(UIAngleBySliderSetter, BASE(SliderInstrument), FIELD(_rotatingObject), FIELD(_minAngle), FIELD(_maxAngle))

void UIAngleBySliderSetter::OnFrame() {
    if (_rotatingObject)
        _rotatingObject->SetLocalEuler({0, 0, engine::Lerp(_minAngle, _maxAngle, _slider->Normalized())});
}
