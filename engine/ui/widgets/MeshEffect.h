// Base of components that change the look of the graphic on their object while they are enabled.
#pragma once

#include "engine/ui/canvas/Graphic.h"

namespace engine {

class MeshEffect : public Switchable, public IMeshEffect {
protected:
    void Redraw(); // `Change` would do something else now
    void OnEnabled() override { Redraw(); }
    void OnDisabled() override { Redraw(); }
    void OnFieldsWritten() override { Redraw(); }
};

} // namespace engine
