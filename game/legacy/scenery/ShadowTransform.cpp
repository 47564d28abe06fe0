/*
 * At the origin itself there is no direction, so the last one stays.
 */
#include "game/legacy/scenery/ShadowTransform.h"

COMPONENT(ShadowTransform)

void ShadowTransform::OnFrame() {
    if (Vec3 away = Place().Position(); away != Vec3()) Place().SetForward(away.Normalized());
}
