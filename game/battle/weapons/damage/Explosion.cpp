/*
 * Adds one impulse of torque, `vector` times `power`; an object without a body is left alone.
 */
#include "game/battle/weapons/damage/Explosion.h"

#include "engine/physics/Body.h"

COMPONENT(Explosion, FIELD(power), FIELD(vector))

void Explosion::OnEnabled() {
    if (Ref<engine::Body> body = Find<engine::Body>()) body->AddTorque(vector * power, engine::Impulse);
}
