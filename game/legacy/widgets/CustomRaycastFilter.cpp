/*
 * Checks each press against the shared area, which is looked up when a filter starts.
 */
#include "game/legacy/widgets/CustomRaycastFilter.h"

#include "engine/core/Scenes.h"

void CustomRaycastFilter::OnCreated() {
    // The count includes this filter, so more than one means that another is there already, and
    // this one gives way.
    if (!_dontDestroy && engine::Scenes::All<CustomRaycastFilter>().size() > 1) Destroy();
}

void CustomRaycastFilter::OnStarted() {
    if (auto area = engine::Scenes::Find<AllowRaycastArea>()) SetRayCastArea(&engine::UiTransform::Of(*area));
}

bool CustomRaycastFilter::Accepts(Vec2 point, engine::Camera*) {
    return !_allowRaycastRect || _allowRaycastRect->Contains(point);
}

COMPONENT(CustomRaycastFilter, FIELD(_dontDestroy))
COMPONENT(AllowRaycastArea)
