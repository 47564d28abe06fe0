// Wire shapes that show level designers where marks lie. They last one frame, and show only while the debug windows are
// open.
#pragma once

#include "engine/core/Transform.h"

namespace Gizmos {
void Circle(Vec3 centre, Vec3 axis, float radius, Colour colour);
void Cone(Vec3 tip, Vec3 direction, float degrees, Colour colour); // as long as the direction
void Slots(const engine::Transform& root, Colour colour);          // a ball around each child
} // namespace Gizmos
