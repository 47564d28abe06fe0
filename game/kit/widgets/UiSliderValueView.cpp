/*
 * Multiplies the slider's value by 100 and rounds it to a whole number, so 0.256 is written as 26.
 * Without a label or a slider nothing happens.
 */
#include "game/kit/widgets/UiSliderValueView.h"

#include "engine/maths/Maths.h"
#include "game/kit/widgets/StringCache.h"

namespace Keldrath {

COMPONENT(UiSliderValueView, FIELD(_valueText), FIELD(_slider), HANDLER(SetValueText))

void UiSliderValueView::SetValueText() {
    if (_valueText && _slider)
        _valueText->SetText(StringCache::ToStringFast(engine::RoundToInt(_slider->Value() * 100)));
}

} // namespace Keldrath
