// Writes a slider's value as a percentage. Bind `SetValueText` to the slider's change event.
#pragma once

#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class UiSliderValueView : public engine::Behaviour {
public:
    void SetValueText();

private:
    Ref<engine::Text> _valueText;
    Ref<engine::Slider> _slider;
};

} // namespace Keldrath
