/*
 * Turns a screen point into a line and tests rectangles against it. Without a camera the line runs
 * along +z through the point itself; with one, the camera's ray replaces both values. On gives the
 * meeting point in the rectangle's own units. Hits builds on it under a camera, but compares
 * screen corners for overlays.
 */
#include "engine/ui/canvas/PointerRay.h"

#include "engine/render/Camera.h"

namespace engine {

PointerRay::PointerRay(Vec2 screenPoint, const Camera* camera)
    : _origin(screenPoint), _direction(0, 0, 1), _isOverlay(!camera) {
    if (!camera) return;
    CameraRay ray = camera->Ray(screenPoint);
    _origin = ray.origin;
    _direction = ray.direction;
}

std::optional<Vec2> PointerRay::On(const UiTransform& place) const {
    const Mat4& m = place.Matrix();
    Vec3 x = m[0].XYZ(), y = m[1].XYZ(), at = m[3].XYZ(), normal = Cross(x, y);
    float slope = Dot(normal, _direction), area = normal.LengthSquared();
    if (std::abs(slope) < 1e-12f || area < 1e-20f) return {};
    float distance = Dot(normal, at - _origin) / slope;
    // Under a camera this lies behind the ray's origin. An overlay has no such start, so either
    // sign counts.
    if (distance < 0 && !_isOverlay) return {};
    Vec3 point = _origin + _direction * distance - at;
    // Solves point = x * u + y * v, also for skewed axes: x = (2, 0, 0), y = (0, 1, 0) and point =
    // (6, 3, 0) give (3, 3).
    return Vec2(Dot(Cross(point, y), normal) / area, Dot(Cross(x, point), normal) / area);
}

// Corners are compared as they lie on the screen, so that a point exactly on an edge is not lost to rounding.
bool PointerRay::Hits(const UiTransform& place) const {
    if (!_isOverlay) {
        std::optional<Vec2> local = On(place);
        return local && place.Rect().Contains(*local);
    }
    std::array<Vec3, 4> corners = place.WorldCorners();
    Vec2 point = _origin.XY(), lower = corners[0].XY(), left = corners[1].XY(), upper = corners[2].XY(),
         right = corners[3].XY();
    auto side = [point](Vec2 from, Vec2 to) {
        Vec2 edge = to - from, way = point - from;
        return edge.x * way.y - edge.y * way.x;
    };
    Vec2 up = left - lower, along = right - lower;
    float turn = along.x * up.y - along.y * up.x > 0 ? 1.f : -1.f; // mirrored ones go the other way round
    // The strict tests also keep a rectangle without width or height from being hit.
    return side(lower, right) * turn >= 0 && side(left, lower) * turn >= 0 && side(right, upper) * turn > 0 &&
           side(upper, left) * turn > 0;
}

bool PointerRay::SeesFront(const UiTransform& place) const { return Dot(place.Forward(), _direction) > 0; }

} // namespace engine
