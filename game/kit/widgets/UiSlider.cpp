/*
 * Eases the bar towards its target frame by frame, while the text shows the target at once.
 * SetValue only stores the target; OnFrame moves the bar and refreshes the text.
 */
#include "game/kit/widgets/UiSlider.h"

#include "engine/maths/Smooth.h"

COMPONENT(UiSlider, FIELD(_slider), FIELD(_valueText), FIELD(_highlight), FIELD(_showMaximumInText),
          FIELD(_highlightColor), FIELD(_value))

void UiSlider::OnCreated() {
    if (!_slider) _slider = Find<engine::Slider>();
    if (_valueText) _defaultColor = _valueText->Colour();
}

void UiSlider::OnFrame() {
    if (_realValue != _value) {
        _realValue = engine::Smooth(_realValue, _value, _realValueRef, SLIDERS_SMOOTH_SPEED);
        // Snaps to the target once close, which ends the smoothing. The tolerance grows with the
        // target: 0.05 for 500, but never below 0.0001.
        if (std::abs(_realValue - _value) < 1e-4f * std::max(1.f, std::abs(_value))) _realValue = _value;
    }
    if (_slider) _slider->SetValue(_realValue);
    if (_valueText) ShowText();
}

void UiSlider::ShowText() {
    _valueText->SetColour(_highlight ? _highlightColor : _defaultColor);
    float maximum = _showMaximumInText && _slider ? _slider->Max() : 0;
    // Text is formatted only on a change. The shown maximum starts at -1, so a first value of 0
    // with a maximum of 0 is still written.
    if (_shownValue == _value && _shownMaximum == maximum) return;
    _shownValue = _value;
    _shownMaximum = maximum;
    _valueText->SetText(_showMaximumInText ? Format("{:.7g}/{:.7g}", _value, maximum) : Format("{:.7g}", _value));
}
