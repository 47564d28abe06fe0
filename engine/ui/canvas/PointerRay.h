// The line through a screen point along which a canvas is seen. Overlays are seen straight from the front.
#pragma once

#include "engine/ui/layout/UiTransform.h"

#include <optional>

namespace engine {

class Camera;

class PointerRay {
public:
    PointerRay(Vec2 screenPoint, const Camera* camera);

    // Where it meets the plane of a place, in that one's own units.
    std::optional<Vec2> On(const UiTransform& place) const;
    bool Hits(const UiTransform& place) const; // lower edges belong to the rectangle, upper ones do not
    bool SeesFront(const UiTransform& place) const;

private:
    Vec3 _origin, _direction;
    bool _isOverlay;
};

} // namespace engine
