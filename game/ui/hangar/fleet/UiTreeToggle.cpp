#include "game/ui/hangar/fleet/UiTreeToggle.h"

#include "engine/motion/Tween.h"

namespace Keldrath {

COMPONENT(UiTreeToggle, FIELD(_toggle), FIELD(_filter), FIELD(_tree))

void UiTreeToggle::OnCreated() { _toggle->OnChange.Subscribe(this, &UiTreeToggle::OnToggle); }
void UiTreeToggle::OnEnabled() {
    Place().SetLocalScale(Vec3(_toggle->On() ? 1.1f : 1));
    if (_toggle->On()) _tree->SetFilter(_filter);
}
void UiTreeToggle::OnToggle(bool on) {
    engine::Tween::Scale(this, Vec3(on ? 1.1f : 1), 0.2f);
    if (on) _tree->SetFilter(_filter);
}

} // namespace Keldrath
