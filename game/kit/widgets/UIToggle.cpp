/*
 * Reports to its UIToggleGroup when its value really changes, judged against the value last seen.
 * It listens only while enabled, so each enabling reads the value afresh to take in what changed
 * meanwhile.
 */
#include "game/kit/widgets/UIToggle.h"

#include "game/kit/widgets/UIToggleGroup.h"

COMPONENT(UIToggle, BASE(engine::Toggle))

void UIToggle::OnEnabled() {
    Toggle::OnEnabled();
    _isOn = On();
    OnChange.Subscribe(this, &UIToggle::OnValueChanged);
}

void UIToggle::OnDisabled() {
    OnChange.Unsubscribe(this, &UIToggle::OnValueChanged);
    Toggle::OnDisabled();
}

void UIToggle::OnValueChanged(bool on) {
    if (on == _isOn) return;
    _isOn = on;
    Ref<UIToggleGroup> group = Group().As<UIToggleGroup>();
    if (group && (on || !group->AnyOn())) group->NotifySelectedChanged(); // else the one that went on reports
}
