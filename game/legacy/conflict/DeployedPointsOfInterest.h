// The points of interest that were placed so far, in that order. Any thread.
#pragma once

#include "sharedlogic/layouts/GlobalConflictRecords.h"

#include <mutex>

namespace ServerShared::GlobalConflict {

class DeployedPointsOfInterest {
public:
    void AddDeployed(const Ref<PointOfInterest>& poi, bool skipExpired);
    Ref<PointOfInterest> GetTeamPoi(const String& poiId, const String& team) const; // or none
    bool HasTeamPoi(const String& poiId, const String& team) const { return !!GetTeamPoi(poiId, team); }
    List<Ref<PointOfInterest>> GetTeamPois(const String& team) const;
    int Count() const;

private:
    mutable std::mutex _lock;
    List<Ref<PointOfInterest>> _points;
};

// Chooses where a team's point goes. The rule is the servers'.
struct IPointOfInterestNodePicker {
    virtual ~IPointOfInterestNodePicker() = default;
    virtual Ref<NodeState> PickNode(const GlobalConflictState& conflictState, const String& team,
                                    const PointOfInterest& point, const DeployedPointsOfInterest& occupiedPoints) = 0;
};

} // namespace ServerShared::GlobalConflict
