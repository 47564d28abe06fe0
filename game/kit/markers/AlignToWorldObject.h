// Keeps an interface element over something in the world: a name over a boat, an arrow at the screen's edge. Its
// container spans the root canvas, with its origin at the lower left corner.
#pragma once

#include "base/Container.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/kit/framework/CameraStack.h"

namespace TavrinLib::UI {

class AlignToWorldObject : public InitableMonoBehaviour {
public:
    Ref<engine::CanvasGroup> CanvasGroup; // hides the element where that is told
    Ref<engine::Transform> Target;
    Ref<engine::UiTransform> ParentRectTransform; // only kept
    Vec3 WorldOffset;
    Vec2 ScreenOffset; // canvas units
    bool IsAlwaysOnScreen = false;
    bool VisibleOnlyOnBorder = false;
    bool LookAtOffscreenTarget = false; // turns, as an arrow does
    Ref<engine::Camera> OverrideCamera;
    bool InverseOnBackSide = false; // mirrors targets behind the camera, and hides nothing

    void SetTarget(const Ref<engine::Transform>& target);
    virtual Ref<engine::Camera> Camera() const;
    // What the group's alpha becomes for a target at that viewport point.
    virtual void UpdateCanvasGroupAlpha(Vec3 viewportPoint, bool& canvasVisible);

protected:
    void SafeStart() override;
    void OnLateFrame() override { UpdatePosition(); }

private:
    void UpdatePosition();

    Service<CameraStack> _cameraStack;
    Ref<engine::UiTransform> _root; // of the canvas; none before the start
};

} // namespace TavrinLib::UI
