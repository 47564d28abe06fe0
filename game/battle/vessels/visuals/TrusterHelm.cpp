/*
 * Compares position and heading with the last frame and switches the thruster holders to match the
 * turn. OnStarted makes the effects first, on the ShipTrusters beside it.
 */
#include "game/battle/vessels/visuals/TrusterHelm.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "game/battle/vessels/visuals/ShipTrusters.h"

COMPONENT(TrusterHelm)

void TrusterHelm::OnStarted() {
    _thrusters = Find<ShipTrusters>();
    _thrusters->InstanceTrusters();
}

void TrusterHelm::OnFrame() {
    constexpr float Slow = 6, Turning = 5; // metres and degrees a second
    const Vec3 position = Place().Position(), ahead = Place().Forward();
    const float moved = Distance(position, std::exchange(_position, position));
    float turned = engine::SignedAngle(std::exchange(_ahead, ahead), ahead, Vec3::Up());
    // Above 6 metres a second a turn counts as ordinary steering, and all thrusters rest.
    if (moved > Slow * engine::Time::Delta) turned = 0;
    const float least = Turning * engine::Time::Delta;
    for (ShipTrusterHolder& holder : _thrusters->Holders()) {
        // RIGHT pushes on a positive turn, every other type on a negative one. In a frame of 0.02
        // seconds the turn must exceed 0.1 degrees.
        const bool pushes = holder.trusterMovementType == TrusterMovement::RIGHT ? turned > least : turned < -least;
        if (holder.Active() != pushes) holder.SetActive(pushes);
    }
}
