/*
 * Adds a step along the world's axes each frame, so movement from elsewhere is kept. The vertical
 * uses the cosine: at game time 0 the step is (0, 1, 0) times Force.
 */
#include "game/legacy/scenery/SinusMovement.h"

#include "engine/core/Time.h"

COMPONENT(SinusMovement, FIELD(Speed, "speed"), FIELD(Force, "force"), FIELD(RotateForce, "rotateForce"),
          FIELD(Rotate, "rotate"))

void SinusMovement::OnLateFrame() {
    const Vec3 phase = Speed * static_cast<float>(engine::Time::Game);
    const Vec3 swing(std::sin(phase.x), std::cos(phase.y), std::sin(phase.z));
    Place().Move(swing * Force, engine::World);
    if (Rotate) Place().Turn(swing * RotateForce);
}
