/*
 * Counts the hits that the projectile trigger reports until they reach the limit; a touch or an
 * outside call leads to Death at once. From then on each frame lifts the body.
 */
#include "game/battle/effects/props/WhaleAnimationsController.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/motion/Animator.h"
#include "game/battle/weapons/TriggerForProjectile.h"
#include "game/scenery/motion/TargetFollower.h"

COMPONENT(WhaleAnimationsController, FIELD(projectilesToDeath), FIELD(_animator), HANDLER(Death))

void WhaleAnimationsController::OnCreated() {
    Find<TriggerForProjectile>()->ExternalCollision.Subscribe(this, &WhaleAnimationsController::projectileCounter);
}

void WhaleAnimationsController::projectileCounter() {
    if (++_projectileCount >= projectilesToDeath) Death();
}

// Further hits may call this again, which only repeats the same settings. The follower is switched
// off so that it no longer steers the body.
void WhaleAnimationsController::Death() {
    _dead = true;
    if (Ref<TargetFollower> boid = Find<TargetFollower>()) boid->SetEnabled(false);
    if (_animator) _animator->SetBool("Dead", true);
}

void WhaleAnimationsController::OnFrame() {
    constexpr float FloatsAt = -15, Speed = 6;
    Vec3 position = Place().Position();
    // A body already at or above -15 stays where it is; one at -45 needs 30 / 6 = 5 seconds.
    if (!_dead || position.y >= FloatsAt) return;
    position.y = engine::MoveTowards(position.y, FloatsAt, Speed * engine::Time::Delta);
    Place().SetPosition(position);
}
