/*
 * Turns its object each frame while on, and enables or disables the graphic to match.
 */
#include "engine/ui/widgets/Spinner.h"

#include "engine/core/Time.h"

namespace engine {

void Spinner::SetOn(bool on) {
    if (_on == on) return;
    _on = on;
    Show();
}

void Spinner::OnCreated() { // it turns about its middle, wherever it was anchored
    auto& place = UiTransform::Of(*this);
    // Makes up for the pivot's move, so the image stays put: 100 wide with pivot 0, it shifts by
    // 50.
    place.SetAnchoredPosition(place.AnchoredPosition() + place.Size() * (Vec2(0.5f) - place.Pivot()));
    place.SetPivot(Vec2(0.5f));
}

void Spinner::Show() {
    if (Ref<Graphic> image = Find<Graphic>()) image->SetEnabled(_on);
}

void Spinner::OnFrame() {
    // The cap keeps a long frame to 30 degrees at most.
    if (_on) Place().Turn({0, 0, -300 * std::min(Time::RealDelta, 0.1f)});
}

COMPONENT(Spinner, FIELD(_on), HANDLER(SetOn))

} // namespace engine
