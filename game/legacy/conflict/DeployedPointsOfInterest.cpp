/*
 * Keeps the placed points in one list under one lock, which each method holds while it reads or
 * adds.
 */
#include "game/legacy/conflict/DeployedPointsOfInterest.h"

namespace ServerShared::GlobalConflict {

void DeployedPointsOfInterest::AddDeployed(const Ref<PointOfInterest>& poi, bool skipExpired) {
    // A point whose `NextDeploy` has passed counts as expired.
    if (!poi || (skipExpired && poi->NextDeploy < DateTime::UtcNow())) return;
    std::lock_guard held(_lock);
    _points.Add(poi);
}

Ref<PointOfInterest> DeployedPointsOfInterest::GetTeamPoi(const String& poiId, const String& team) const {
    std::lock_guard held(_lock);
    // With duplicates, the one added first wins.
    for (const Ref<PointOfInterest>& poi : _points)
        if (poi->Id == poiId && poi->OwnerTeam == team) return poi;
    return nullptr;
}

List<Ref<PointOfInterest>> DeployedPointsOfInterest::GetTeamPois(const String& team) const {
    std::lock_guard held(_lock);
    // The caller gets a list of its own and can walk it without the lock.
    List<Ref<PointOfInterest>> found;
    for (const Ref<PointOfInterest>& poi : _points)
        if (poi->OwnerTeam == team) found.Add(poi);
    return found;
}

int DeployedPointsOfInterest::Count() const {
    std::lock_guard held(_lock);
    return _points.Count();
}

} // namespace ServerShared::GlobalConflict
