#include "game/ui/hangar/hub/UIMainMenuButtonAnim.h"

#include "engine/motion/Tween.h"

namespace Keldrath {

COMPONENT(UIMainMenuButtonAnim, FIELD(_icon), FIELD(_glow))

void UIMainMenuButtonAnim::SetActive(bool active) {
    if (_icon) engine::Tween::Scale(_icon, Vec3(active ? 1.2f : 1), 0.2f);
    if (_glow) engine::Tween::Scale(_glow, Vec3(active ? 1.f : 0), 0.2f);
}

} // namespace Keldrath
