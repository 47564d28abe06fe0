// Projects points and boxes of the world through one camera, for markers. Everything throws without a camera.
#pragma once

#include "base/Ref.h"
#include "base/Vec.h"

namespace engine {
class Camera;
}

class World2Screen {
public:
    World2Screen();
    void SetCurrentCamera(const Ref<engine::Camera>& camera) { _currentCamera = camera; }

    Vec2 GetScreenPoint(Vec3 worldPosition) const;
    // An all-zero rectangle clamps to the screen as it was when this object was made.
    Vec2 GetScreenPoint(Vec3 worldPosition, Rect screenBounds, bool& isOutOfBounds, bool isClampPosition) const;
    Vec2 GetScreenPoint(Vec3 worldPosition, Rect screenBounds, bool isClampPosition) const;
    static Vec2 ClampPosition(Vec2 position, Rect bounds);

    Rect BoundsToScreen(const Bounds& bounds) const; // counted from the top left
    Rect BoundsToScreen(const Bounds& bounds, Rect screenBounds, bool& isOutOfBounds) const;
    Vec3 CalculateWorldPosition(Vec3 position) const; // what lies behind the camera comes just in front of it

private:
    const engine::Camera& CurrentCamera() const;

    Ref<engine::Camera> _currentCamera;
    Rect _defaultBounds;
};
