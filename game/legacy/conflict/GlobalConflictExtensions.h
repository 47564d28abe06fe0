// What servers and clients ask of a conflict's map and of its points of interest, answered the same way for all.
#pragma once

#include "sharedlogic/layouts/GlobalConflictRecords.h"

namespace ServerShared::Sources::GlobalConflict::GlobalConflictExtensions {

using ServerShared::GlobalConflict::GlobalConflictState;
using ServerShared::GlobalConflict::NodeState;
using ServerShared::GlobalConflict::PlayerState;
using ServerShared::GlobalConflict::PointOfInterest;

Ref<NodeState> GetNode(const GlobalConflictState& conflict, int32_t id); // throws when there is none
bool OwnedByTeam(const NodeState& node, const String& team);
// The neighbours of what the team holds, bases left out; one that neighbours two comes twice.
List<Ref<NodeState>> GetReachableNodes(const GlobalConflictState& conflict, const String& team,
                                       bool includeOwned = false);

bool IsGeneralPoi(const PointOfInterest& poi);
bool IsTeamValid(const PointOfInterest& poi, const Ref<PlayerState>& player);
bool IsGeneralValid(const PointOfInterest& poi, const Ref<PlayerState>& player);
bool IsDeployed(const PointOfInterest& poi, DateTime time = DateTime::UtcNow(), int32_t onNode = 0); // 0: any
bool IsDeployable(const PointOfInterest& poi, const Ref<PlayerState>& player = {}, DateTime time = DateTime::UtcNow());

} // namespace ServerShared::Sources::GlobalConflict::GlobalConflictExtensions
