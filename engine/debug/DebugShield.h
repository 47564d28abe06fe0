// Lies above the whole interface and takes presses that are meant for a debug window, so that the game beneath does not
// hear them too. The same goes for typing.
#pragma once

#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/canvas/PointerEvents.h"

namespace engine {

class DebugShield : public Graphic, public IHitFilter {
public:
    static void Set(bool takesPresses, bool takesTyping);
    static bool IsTyping();
    bool Accepts(Vec2, Camera*) override { return _takesPresses; }

protected:
    void Build(Mesh2D&) override {}

private:
    static Ref<DebugShield> _one;
    bool _takesPresses = false, _takesTyping = false;
};

} // namespace engine
