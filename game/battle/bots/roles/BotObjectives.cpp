/*
 * Finds the objective that a bot should head for, and a spot within it. Each search runs through
 * its controller's whole list, starts from none and keeps the nearest objective that IsOn accepts.
 * Approach then gives a point to steer for.
 */
#include "game/battle/bots/roles/BotObjectives.h"

#include "engine/maths/Maths.h"
#include "engine/maths/Random.h"
#include "engine/physics/Collider.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/capture/CapturePointsController.h"
#include "game/battle/modes/grab/GrabPointsController.h"
#include "game/battle/modes/grab/PointForGrab.h"

namespace {

template <class Objective> void KeepNearer(Ref<Objective>& nearest, const Ref<Objective>& other, Vec3 from) {
    if (!BotObjectives::IsOn(other)) return;
    // The <= lets the later of two equals win: at distances 40, 25 and 25 the third is kept.
    if (!nearest || Distance(other->Place().Position(), from) <= Distance(nearest->Place().Position(), from))
        nearest = other;
}

} // namespace

bool BotObjectives::IsOn(const Ref<ObjectiveVolume>& objective) { return objective && objective->Owner().IsActive(); }

Ref<CapturePoint> BotObjectives::NearestZone(Vec3 from) {
    Ref<CapturePoint> nearest;
    for (const Ref<CapturePoint>& zone : CapturePointsController::CapturePoints) KeepNearer(nearest, zone, from);
    return nearest;
}

Ref<PointForGrab> BotObjectives::NearestGrabPoint(Vec3 from) {
    Ref<PointForGrab> nearest;
    for (const auto& point : GrabPointsController::PointsForGrab) KeepNearer(nearest, point.key, from);
    return nearest;
}

Vec3 BotObjectives::Approach(const ObjectiveVolume& objective, Vec3 from, float leastDepth, float mostDepth) {
    Vec3 centre = objective.Place().Position();
    // Depths 0.2 and 0.6 give a point from one to three fifths of the way in. Without a collider
    // there is no edge to start from, so the centre serves.
    Ref<engine::Collider> collider = objective.Find<engine::Collider>();
    if (!collider) return centre;
    return engine::Lerp(collider->Closest(from), centre, engine::Random::Shared().Range(leastDepth, mostDepth));
}
