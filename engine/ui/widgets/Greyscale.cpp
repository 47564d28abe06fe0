/*
 * Raises a mesh's share of grey.
 */
#include "engine/ui/widgets/Greyscale.h"

namespace engine {

void Greyscale::SetAmount(float amount) {
    if (_amount == amount) return;
    _amount = amount;
    Redraw();
}

// The larger value wins: an amount of 0.5 leaves a locked control's 0.8 alone.
void Greyscale::Change(Mesh2D& mesh, const Rect&) { mesh.grey = std::max(mesh.grey, std::clamp(_amount, 0.f, 1.f)); }

COMPONENT(Greyscale, BASE(MeshEffect), FIELD(_amount), HANDLER(SetAmount))

} // namespace engine
