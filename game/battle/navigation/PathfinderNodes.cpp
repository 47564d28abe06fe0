/*
 * Copies a grid's cells in their own order, which `NodeGrid::IndexOf` relies on when they are
 * loaded again.
 */
#include "game/battle/navigation/PathfinderNodes.h"

#include "engine/core/Component.h"

DATA(Node, FIELD(x), FIELD(y), FIELD(z), FIELD(isWalkable), FIELD(isAvaliableForPathfind), FIELD(worldPosition))
DATA(PathfinderNodes, FIELD(_flatNodesArray))

void PathfinderNodes::SaveNodesArray(const NodeGrid& grid) {
    _flatNodesArray = grid.cells;
    // Saved cells are open to paths, whatever their state in the grid.
    for (Node& node : _flatNodesArray) node.isAvaliableForPathfind = true;
}
