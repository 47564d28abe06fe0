// One cell of the navigation grid. The grid owns its cells; paths and bots point at them for as long as the level
// lasts.
#pragma once

#include "base/Vec.h"

#include <vector>

struct Node {
    int x = 0, y = 0, z = 0; // its indices in the grid
    bool isWalkable = true;
    bool isAvaliableForPathfind = true;
    Vec3 worldPosition; // of its centre

    // Scratch values of the running search: only the path finder's thread touches them.
    float gCost = 0, hCost = 0;
    Node* parentNode = nullptr;
    float fCost() const { return gCost + hCost; }
};

using NodePath = std::vector<Node*>; // in travel order
