/*
 * Casts a line or a sphere and calls the way open when it hits nothing in the Foreground layer;
 * triggers do not count.
 */
#include "game/battle/bots/BotSight.h"

#include "engine/physics/Physics.h"

bool BotSight::IsClear(Vec3 from, Vec3 to) {
    return !engine::Physics::Line(from, to, engine::Layers::Of("Foreground"), engine::Triggers::Ignore);
}

// Sweeps a sphere of radius 14, so a gap that is wide enough to see through can still fail.
bool BotSight::IsNavigable(Vec3 from, Vec3 to) {
    constexpr float Clearance = 14;
    return !engine::Physics::Sphere(from, Clearance, (to - from).Normalized(), Distance(from, to),
                                    engine::Layers::Of("Foreground"), engine::Triggers::Ignore);
}
