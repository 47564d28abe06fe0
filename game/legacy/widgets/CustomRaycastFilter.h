// Lets presses through only inside one area of the screen, which all filters share: so a tutorial locks everything but
// the control that it explains. Without an area every press counts.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/canvas/PointerEvents.h"
#include "engine/ui/layout/UiTransform.h"

class CustomRaycastFilter : public engine::Behaviour, public engine::IHitFilter {
public:
    static void SetRayCastArea(const Ref<engine::UiTransform>& area) { _allowRaycastRect = area; }
    bool Accepts(Vec2 point, engine::Camera* camera) override;

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    static inline Ref<engine::UiTransform> _allowRaycastRect;
    bool _dontDestroy = false; // stays beside other filters; set in the template
};

// Marks the element that is the area.
class AllowRaycastArea : public engine::Behaviour {
protected:
    void OnStarted() override { CustomRaycastFilter::SetRayCastArea(&engine::UiTransform::Of(*this)); }
};
