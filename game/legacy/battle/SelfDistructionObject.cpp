/*
 * Moves by 0.75 units a second until its first collision, which ends it.
 */
#include "game/legacy/battle/SelfDistructionObject.h"

#include "engine/core/Time.h"
#include "engine/physics/Collision.h"

COMPONENT(SelfDistructionObject, HANDLER(Distruct))

void SelfDistructionObject::OnFrame() {
    constexpr float Speed = 0.75f;
    Place().Move(Vec3::Forward() * (Speed * engine::Time::Delta));
}

void SelfDistructionObject::OnCollisionEnter(const engine::Collision& collision) {
    Ref<engine::Object> other = collision.Object();
    Log::Info(other->Name());
    // Sent upwards, because the collider touched may sit on a child of the object that handles
    // damage.
    other->Send("Damage", 9999, engine::Up);
    Distruct();
}
