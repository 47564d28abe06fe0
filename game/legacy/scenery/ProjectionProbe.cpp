/*
 * Takes the object's world position through the camera's inverse matrix and then the device's form
 * of its projection, and logs the result with two decimals.
 */
#include "game/legacy/scenery/ProjectionProbe.h"

#include "engine/render/Camera.h"
#include "engine/render/Draw.h"

COMPONENT(ProjectionProbe, FIELD(_targetCamera))

void ProjectionProbe::OnFrame() {
    const Mat4 projection = engine::Draw::DeviceProjection(_targetCamera->Projection());
    const Vec3 p = (projection * _targetCamera->Place().InverseMatrix()).Project(Place().Position());
    Log::Info("({:.2f}, {:.2f}, {:.2f})", p.x, p.y, p.z);
}
