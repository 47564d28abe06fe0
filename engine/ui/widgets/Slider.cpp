/*
 * Keeps a number within a range and maps it to the track's share and back. Changes from dragging
 * and from code both pass through SetValue, which fits the value, redraws and then reports it.
 * Values from fields are fitted too, but without an event.
 */
#include "engine/ui/widgets/Slider.h"

#include "engine/maths/Maths.h"

namespace engine {

float Slider::Fit(float value) const {
    if (!std::isfinite(value)) return _value;
    if (_whole) value = Round(value);
    // The range may run backwards, while std::clamp needs the lower bound first: from 10 to 0, a
    // value of 12 becomes 10.
    return std::clamp(value, std::min(_min, _max), std::max(_min, _max));
}

void Slider::SetValue(float value) {
    value = Fit(value);
    if (value == _value) return;
    _value = value;
    Show();
    OnChange(value);
}

float Slider::Normalized() const { return InverseLerp(_min, _max, _value); }
void Slider::SetNormalized(float share) { SetValue(Lerp(_min, _max, share)); }

void Slider::SetRange(float min, float max, bool whole) {
    _min = min;
    _max = max;
    _whole = whole;
    SetValue(_value);
    // SetValue skips drawing when the value stays, yet its share may differ: 5 is half of 0 to 10
    // but a quarter of 0 to 20.
    Show();
}

void Slider::Show() {
    Track::Show();
    if (_fillRect) Span(*_fillRect, 0, Normalized());
}

void Slider::OnCreated() { OnFieldsWritten(); }

void Slider::OnFieldsWritten() {
    if (_normalized >= 0) _value = Lerp(_min, _max, _normalized);
    _normalized = -1;
    _value = Fit(_value);
    Track::OnFieldsWritten();
}

COMPONENT(Slider, BASE(Track), FIELD(_min), FIELD(_max), FIELD(_whole), FIELD(_value), FIELD(_normalized),
          FIELD(_fillRect), EVENT(OnChange, "change"), HANDLER(SetValue), HANDLER(SetNormalized))

} // namespace engine
