/*
 * Holds an on/off state and keeps its mark and group in step with it. SetOn shows the mark, lets
 * the group switch others off, and only then tells listeners. A toggle is registered while enabled
 * and leaves when disabled, keeping its state.
 */
#include "engine/ui/widgets/Toggle.h"

#include "engine/ui/widgets/ToggleGroup.h"

namespace engine {

void Toggle::SetOn(bool on) {
    if (_on == on) return;
    _on = on;
    ShowMark();
    if (_group && IsOn()) _group->Changed(*this);
    if (_on == on) OnChange(on); // a listener of another toggle may have turned it back, and told so
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
    if (_group == group) return;
    if (_group && IsOn()) _group->Leave(*this);
    _group = group;
    if (_group && IsOn()) _group->Register(this);
}

void Toggle::OnPointerClick(PointerEvent&) {
    // The only one on in a group that needs one cannot be clicked off, though SetOn still can do
    // it.
    if (!Reacts() || (_on && _group && _group->Needs(*this))) return;
    SetOn(!_on);
}

void Toggle::OnEnabled() {
    if (_group) _group->Register(this);
}

void Toggle::OnDisabled() {
    Control::OnDisabled();
    if (_group) _group->Leave(*this);
}

void Toggle::OnFieldsWritten() {
    Control::OnFieldsWritten();
    ShowMark();
}

void Toggle::ShowMark() {
    if (_mark) _mark->SetActive(_on);
}

COMPONENT(Toggle, BASE(Control), FIELD(_on), FIELD(_group), FIELD(_mark), EVENT(OnChange, "change"), HANDLER(SetOn))

} // namespace engine
