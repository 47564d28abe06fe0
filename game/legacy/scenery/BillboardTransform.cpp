/*
 * Takes the direction from the object to the camera as its forward axis.
 */
#include "game/legacy/scenery/BillboardTransform.h"

#include "engine/render/Camera.h"

COMPONENT(BillboardTransform)

void BillboardTransform::OnWillRender(engine::Camera& camera) {
    Place().SetForward((camera.Place().Position() - Place().Position()).Normalized());
}
