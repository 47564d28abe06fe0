/*
 * Answers questions about a conflict without changing it. The map functions build on each other:
 * reachable nodes come from the links of owned nodes, each resolved by its id. The tests of points
 * combine team, general level and time, and the caller may supply the time, so that several
 * answers refer to one moment.
 */
#include "game/legacy/conflict/GlobalConflictExtensions.h"

namespace ServerShared::Sources::GlobalConflict::GlobalConflictExtensions {

using ServerShared::GlobalConflict::NodeStatus;

Ref<NodeState> GetNode(const GlobalConflictState& conflict, int32_t id) {
    for (const Ref<NodeState>& node : conflict.Map->Nodes)
        if (node->Id == id) return node;
    throw Error(Format("The map has no node {}", id).Std());
}

bool OwnedByTeam(const NodeState& node, const String& team) {
    // A base counts as its team's even when `Owner` names nobody.
    return node.Owner == team || (node.NodeStatus == NodeStatus::Base && node.BaseForTeam == team);
}

List<Ref<NodeState>> GetReachableNodes(const GlobalConflictState& conflict, const String& team, bool includeOwned) {
    List<Ref<NodeState>> reachable;
    for (const Ref<NodeState>& held : conflict.Map->Nodes) {
        if (!OwnedByTeam(*held, team)) continue;
        for (int32_t id : held->LinkedNodes) {
            // A link to an id that the map lacks throws here and ends the whole search.
            Ref<NodeState> node = GetNode(conflict, id);
            if (node->NodeStatus != NodeStatus::Base && (includeOwned || node->Owner != team)) reachable.Add(node);
        }
    }
    return reachable;
}

bool IsGeneralPoi(const PointOfInterest& poi) { return poi.GeneralLevel > 0; }

bool IsTeamValid(const PointOfInterest& poi, const Ref<PlayerState>& player) {
    return poi.OwnerTeam.IsNullOrEmpty() || (player && player->TeamId == poi.OwnerTeam);
}

bool IsGeneralValid(const PointOfInterest& poi, const Ref<PlayerState>& player) {
    // The level must match exactly: a general of level 3 cannot use a point of level 2.
    return !IsGeneralPoi(poi) || (player && player->GeneralLevel == poi.GeneralLevel);
}

bool IsDeployed(const PointOfInterest& poi, DateTime time, int32_t onNode) {
    // Strictly later, while `IsDeployable` accepts equality, so at any one moment a point is never
    // both.
    return poi.NodeId > 0 && poi.NextDeploy > time && (onNode == 0 || onNode == poi.NodeId);
}

bool IsDeployable(const PointOfInterest& poi, const Ref<PlayerState>& player, DateTime time) {
    return !poi.Auto && IsGeneralValid(poi, player) && IsTeamValid(poi, player) && poi.NextDeploy <= time;
}

} // namespace ServerShared::Sources::GlobalConflict::GlobalConflictExtensions
