/*
 * Redraws the graphic on the same object, if there is one.
 */
#include "engine/ui/widgets/MeshEffect.h"

namespace engine {

void MeshEffect::Redraw() {
    if (Ref<Graphic> graphic = Find<Graphic>()) graphic->Redraw();
}

COMPONENT(MeshEffect)

} // namespace engine
