/*
 * Projects a world target into the camera's viewport each late frame and places the element at the
 * matching point of the root canvas. The group's alpha is settled first, and an element hidden by
 * it is not moved. Nothing happens until the canvas, a target and a camera are all there.
 */
#include "game/kit/markers/AlignToWorldObject.h"

#include "engine/maths/Maths.h"
#include "engine/ui/canvas/Canvas.h"

namespace TavrinLib::UI {

COMPONENT(AlignToWorldObject, FIELD(CanvasGroup), FIELD(Target), FIELD(ParentRectTransform), FIELD(WorldOffset),
          FIELD(ScreenOffset), FIELD(IsAlwaysOnScreen), FIELD(VisibleOnlyOnBorder), FIELD(LookAtOffscreenTarget),
          FIELD(OverrideCamera), FIELD(InverseOnBackSide))

void AlignToWorldObject::SafeStart() {
    Ref<engine::Canvas> canvas = engine::Canvas::RootOf(Owner());
    _root = canvas ? &canvas->Place() : nullptr;
}

void AlignToWorldObject::SetTarget(const Ref<engine::Transform>& target) {
    Target = target;
    UpdatePosition();
}

Ref<engine::Camera> AlignToWorldObject::Camera() const {
    // An explicit camera goes before the top one of the stack.
    if (OverrideCamera) return OverrideCamera;
    return _cameraStack ? _cameraStack->TopCamera() : nullptr;
}

void AlignToWorldObject::UpdatePosition() {
    Ref<engine::Camera> camera = _root && Target ? Camera() : nullptr;
    if (!camera) return;
    Vec3 point = camera->WorldToViewport(Target->Position() + WorldOffset);
    bool visible = true;
    // Gets the point before mirroring and clamping, so a target off the screen at x = 1.2 still
    // counts as being at the edge.
    UpdateCanvasGroupAlpha(point, visible);
    if (!visible) return;

    if (point.z < 0 && InverseOnBackSide) {
        // Behind the camera, (0.3, 0.4) becomes (0.7, -0.6), which clamping then brings to (0.7,
        // 0).
        point.x = 1 - point.x;
        point.y = point.y - 1; // below the screen: what lies behind is shown at the lower edge
    }
    if (IsAlwaysOnScreen) {
        point.x = engine::Clamp01(point.x);
        point.y = engine::Clamp01(point.y);
    }
    // Viewport shares become canvas units: (0.5, 0.5) on a canvas of 1920 by 1080 gives (960, 540)
    // before the offset.
    Place().SetLocalPosition(point.XY() * _root->Size() + ScreenOffset);
    if (LookAtOffscreenTarget) {
        Vec3 at = Place().Position();
        Place().SetRotation(Quat::Euler(0, 0, std::atan2(at.y, at.x) * Degrees));
    }
}

void AlignToWorldObject::UpdateCanvasGroupAlpha(Vec3 viewportPoint, bool& canvasVisible) {
    canvasVisible = true;
    if (!CanvasGroup) return;
    auto isAtEdge = [](float share) { return share < 0.01f || share > 0.99f; };
    float alpha = CanvasGroup->Alpha();
    if (!InverseOnBackSide) alpha = viewportPoint.z > 0 ? 1 : 0;
    if (!Target->Owner().IsActiveInHierarchy()) alpha = 0;
    if (VisibleOnlyOnBorder) alpha = isAtEdge(viewportPoint.x) || isAtEdge(viewportPoint.y) ? 1 : 0;
    CanvasGroup->SetAlpha(alpha);
    canvasVisible = !engine::Same(alpha, 0);
}

} // namespace TavrinLib::UI
