/*
 * Writes the rotation anew in each frame; an axis that is not chosen keeps its present angle.
 */
#include "game/battle/cameras/RotationConstraint.h"

void RotationConstraint::OnFrame() {
    Vec3 now = Place().Euler();
    Place().SetEuler({_xAxis ? _rotation.x : now.x, _yAxis ? _rotation.y : now.y, _zAxis ? _rotation.z : now.z});
}

COMPONENT(RotationConstraint, FIELD(_rotation), FIELD(_xAxis), FIELD(_yAxis), FIELD(_zAxis))
