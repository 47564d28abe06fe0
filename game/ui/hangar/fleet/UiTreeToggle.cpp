#include "game/ui/hangar/fleet/UiTreeToggle.h"

#include "engine/motion/Tween.h"

namespace Keldrath {

COMPONENT(UiTreeToggle, FIELD(_toggle), FIELD(_filter), FIELD(_tree))

void UiTreeToggle::OnCreated() { _toggle->OnChange.Subscribe(this, &UiTreeToggle::OnToggle); }
void UiTreeToggle::OnEnabled() {
    Place().SetLocalScale(ScaleOf(_toggle->On()));
    Place().SetLocalPosition({XOf(_toggle->On()), Place().LocalPosition().y, Place().LocalPosition().z});
    if (_toggle->On()) _tree->SetFilter(_filter);
}
void UiTreeToggle::OnToggle(bool on) {
    engine::Tween::Scale(this, ScaleOf(on), 0.2f);
    engine::Tween::LocalX(this, XOf(on), 0.2f);
    if (on) _tree->SetFilter(_filter);
}

} // namespace Keldrath
