// A data asset that keeps the cells of a navigation grid, for levels whose grid takes too long to work out at each
// load.
#pragma once

#include "game/battle/navigation/NodeGrid.h"

class PathfinderNodes {
public:
    size_t Count() const { return _flatNodesArray.size(); }
    void SaveNodesArray(const NodeGrid& grid);
    NodeGrid LoadeNodeaArray(int xSize, int ySize, int zSize) const { return {xSize, ySize, zSize, _flatNodesArray}; }

private:
    std::vector<Node> _flatNodesArray;
};
