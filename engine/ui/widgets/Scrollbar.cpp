/*
 * Holds a value and a size, both kept within 0 to 1. `MoveTo` also raises `OnDragged`, which sets
 * its moves apart from values written through `SetValue`.
 */
#include "engine/ui/widgets/Scrollbar.h"

namespace engine {

void Scrollbar::SetValue(float value) {
    value = std::clamp(value, 0.f, 1.f);
    // NaN comes through the clamp unchanged and is turned away here.
    if (value == _value || std::isnan(value)) return;
    _value = value;
    Show();
    OnChange(value);
}

void Scrollbar::SetSize(float size) {
    size = std::clamp(size, 0.f, 1.f);
    if (size == _size || std::isnan(size)) return;
    _size = size;
    Show();
}

void Scrollbar::MoveTo(float share) {
    float before = _value;
    SetValue(share);
    // Compares what was stored, as `SetValue` may clamp or refuse the share.
    if (_value != before) OnDragged(_value);
}

COMPONENT(Scrollbar, BASE(Track), FIELD(_value), FIELD(_size), EVENT(OnChange, "change"), HANDLER(SetValue),
          HANDLER(SetSize))

} // namespace engine
