/*
 * Empties the event mask of the camera it finds, once, at start.
 */
#include "game/scenery/water/EventMaskSetter.h"

#include "engine/render/Camera.h"

COMPONENT(EventMaskSetter)

void EventMaskSetter::OnStarted() { Find<engine::Camera>()->EventMask = {}; }
