/*
 * Projects points and boxes with the camera that was set beforehand. The point overloads share one
 * projection and add a test and a clamp, while a box is projected corner by corner and enclosed in
 * a rectangle. The screen size for the default bounds is read once, in the constructor, but boxes
 * read it at each call.
 */
#include "game/legacy/battle/World2Screen.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

World2Screen::World2Screen() : _defaultBounds(Rect::Between({}, engine::Screen::Size())) {}

const engine::Camera& World2Screen::CurrentCamera() const {
    if (!_currentCamera) throw Error("Camera is not found, please use method SetCurrentCamera");
    return *_currentCamera;
}

Vec2 World2Screen::GetScreenPoint(Vec3 worldPosition) const {
    return CurrentCamera().WorldToScreen(worldPosition).XY();
}

Vec2 World2Screen::GetScreenPoint(Vec3 worldPosition, Rect screenBounds, bool& isOutOfBounds,
                                  bool isClampPosition) const {
    Vec2 point = GetScreenPoint(worldPosition);
    // A point is outside if clamping would move it, so one exactly on the edge is inside.
    isOutOfBounds = point != ClampPosition(point, screenBounds);
    return isClampPosition ? ClampPosition(point, screenBounds == Rect() ? _defaultBounds : screenBounds) : point;
}

Vec2 World2Screen::GetScreenPoint(Vec3 worldPosition, Rect screenBounds, bool isClampPosition) const {
    bool isOutOfBounds;
    return GetScreenPoint(worldPosition, screenBounds, isOutOfBounds, isClampPosition);
}

// With bounds from 0 to 100, 130 becomes 100 and -5 becomes 0.
Vec2 World2Screen::ClampPosition(Vec2 position, Rect bounds) {
    return {std::max(bounds.x, std::min(position.x, bounds.Max().x)),
            std::max(bounds.y, std::min(position.y, bounds.Max().y))};
}

Rect World2Screen::BoundsToScreen(const Bounds& bounds) const {
    // The limits start inside out, so that the first corner replaces both.
    Vec3 low(std::numeric_limits<float>::max()), high = -low;
    for (int corner = 0; corner < 8; corner++) {
        // The three bits of the number pick a side on each axis: 5 is binary 101, so x and z are
        // positive and y is negative.
        Vec3 side(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
        Vec3 point = GetScreenPoint(bounds.centre + bounds.half * side);
        low = Min(low, point);
        high = Max(high, point);
    }
    // The highest y becomes the top edge: on a screen 1000 high, a box from 200 to 300 starts at
    // 700.
    return {low.x, engine::Screen::Size().y - high.y, high.x - low.x, high.y - low.y};
}

Rect World2Screen::BoundsToScreen(const Bounds& bounds, Rect screenBounds, bool& isOutOfBounds) const {
    Rect rect = BoundsToScreen(bounds);
    // Rectangles that merely touch still count as inside. Both must be counted from the top left.
    isOutOfBounds = rect.x > screenBounds.Max().x || rect.y > screenBounds.Max().y || rect.Max().x < screenBounds.x ||
                    rect.Max().y < screenBounds.y;
    return rect;
}

Vec3 World2Screen::CalculateWorldPosition(Vec3 position) const {
    const engine::Transform& eye = CurrentCamera().Place();
    float depth = Dot(eye.Forward(), position - eye.Position());
    // A depth of -2 moves the point 2.02 forward, which leaves it 0.02 in front of the camera.
    return depth > 0 ? position : position - eye.Forward() * (1.01f * depth);
}
