/*
 * Advances an angle by the time of each frame and derives the position afresh from it and the
 * starting point, so rounding errors don't pile up in the position.
 */
#include "game/scenery/motion/Wanderer.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"

COMPONENT(Wanderer, FIELD(_radius), FIELD(_heightRange), FIELD(_speed), FIELD(_angle))

void Wanderer::OnFrame() {
    _angle += _speed * engine::Time::Delta;
    const float height = engine::Lerp(_heightRange.x, _heightRange.y, std::sin(2 * _angle) + 0.5f);
    Place().SetPosition(_startingPosition + Vec3(std::sin(_angle) * _radius, height, std::cos(_angle) * _radius));
}
