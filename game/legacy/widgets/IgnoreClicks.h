// Elements that pointers treat in a special way.
#pragma once

#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/canvas/PointerEvents.h"

// Never hit, with all that lies below.
class IgnoreClicks : public engine::Behaviour, public engine::IHitFilter {
public:
    bool Accepts(Vec2, engine::Camera*) override { return false; }
};

// Hit only while its object is shown.
class IgnoreUiRaycastWhenInactive : public engine::Behaviour, public engine::IHitFilter {
public:
    bool Accepts(Vec2, engine::Camera*) override { return Owner().IsActiveInHierarchy(); }
};

namespace Keldrath {

// Takes presses and draws nothing.
class UIRaycastTarget : public engine::Graphic {
protected:
    void Build(engine::Mesh2D&) override {}
};

} // namespace Keldrath
