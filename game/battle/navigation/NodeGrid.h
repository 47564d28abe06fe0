// The cells of a level in one block, z running fastest, then y. `GridBase` and the searches under way share it, so that
// a search may finish while its level unloads.
#pragma once

#include "game/battle/navigation/Node.h"

struct NodeGrid {
    int maxX = 0, maxY = 0, maxZ = 0;
    std::vector<Node> cells;

    size_t IndexOf(int x, int y, int z) const { return static_cast<size_t>((x * maxY + y) * maxZ + z); }
    size_t IndexOf(const Node& node) const { return IndexOf(node.x, node.y, node.z); }
    // Indices beyond the grid give the nearest border cell.
    Node* At(int x, int y, int z) {
        return &cells[IndexOf(std::clamp(x, 0, maxX - 1), std::clamp(y, 0, maxY - 1), std::clamp(z, 0, maxZ - 1))];
    }
};
