/*
 * Scales the marker once, at its start: a camera of size 2500 makes it 2.5 times as large as the
 * template.
 */
#include "game/battle/cameras/MinimapMarkerConstraint.h"

#include "engine/core/Tags.h"
#include "engine/render/Camera.h"

void MinimapMarkerConstraint::OnStarted() {
    Ref<engine::Object> map = engine::Tags::First("MinimapCamera");
    if (Ref<engine::Camera> camera = map ? map->Find<engine::Camera>() : nullptr)
        Place().SetLocalScale(Place().LocalScale() * (camera->size / 1000));
}

COMPONENT(MinimapMarkerConstraint)
