/*
 * Copies the target's position late in each frame, after the ordinary frame updates.
 */
#include "game/legacy/widgets/Anchor2d.h"

namespace TavrinLib::UI {

COMPONENT(Anchor2d, FIELD(_target))

void Anchor2d::OnLateFrame() {
    if (_target) Place().SetPosition(_target->Position());
}

} // namespace TavrinLib::UI
