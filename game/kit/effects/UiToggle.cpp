/*
 * Turns changes of the toggle into the events OnSelected and OnUnselect, whose own subscribers
 * here start the tweens for size and position. Enabling takes a shorter way: it sets the final
 * look at once, without tweens or events. Select works apart from both and only switches the
 * content.
 */
#include "game/kit/effects/UiToggle.h"

namespace Keldrath {

COMPONENT(UiToggle, FIELD(_content), EVENT(OnSelected, "selected"), EVENT(OnUnselect, "unselect"), HANDLER(Select))

static constexpr float SelectedScale = 1.2f, SelectedX = 265, PlainX = 255, SlideSeconds = 0.2f;

void UiToggle::OnCreated() {
    _toggle = Find<engine::Toggle>();
    if (_toggle) _toggle->OnChange.Subscribe(this, &UiToggle::OnToggled);
    OnSelected.Subscribe(this, [this] { MoveTo(SelectedScale, SelectedX); });
    OnUnselect.Subscribe(this, [this] { MoveTo(1, PlainX); });
}

void UiToggle::OnEnabled() {
    bool on = _toggle && _toggle->On();
    Vec3 at = Place().LocalPosition();
    Place().SetLocalScale(Vec3(on ? SelectedScale : 1));
    Place().SetLocalPosition({on ? SelectedX : PlainX, at.y, at.z});
    // No event is raised on this path, so the content of a toggle that is already on is shown
    // directly.
    if (on) Select(true);
}

void UiToggle::OnToggled(bool on) { on ? OnSelected() : OnUnselect(); }

void UiToggle::MoveTo(float scale, float x) {
    // Tweens still running from the last change would pull against the new ones.
    _grow.Kill();
    _slide.Kill();
    _grow = engine::Tween::Scale(this, Vec3(scale), SlideSeconds);
    _slide = engine::Tween::LocalX(this, x, SlideSeconds);
}

void UiToggle::Select(bool selected) {
    if (_content) _content->SetActive(selected);
}

} // namespace Keldrath
