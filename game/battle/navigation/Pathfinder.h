// One A* search between two cells of the grid. `PathfindMaster` makes it on the main thread and runs it on its worker.
// A search writes its costs into the shared cells, so only one may run at a time.
#pragma once

#include "game/battle/navigation/NodeGrid.h"

#include <functional>
#include <memory>

// The path, how long the search took in ticks of 100 ns, and a colour that only `GridBase::ShowPath` reads.
using PathfindingJobComplete = std::function<void(const NodePath& path, int64_t ticks, Colour colour)>;

class Pathfinder {
public:
    Pathfinder(Node* start, Node* target, PathfindingJobComplete callback); // in the present level's grid

    NodePath foundPath; // the cells after the start, up to the target; empty when there is no way
    int64_t ticks = 0;

    void FindPath(); // a search that fails leaves an empty path
    void NotifyComplete() const;
    static int GetDistance(const Node& a, const Node& b);

private:
    void FindPathActual(Node* start, Node* target);
    void RetracePath(const Node* startNode, Node* endNode);
    const NodePath& GetNeighbours(const Node& node);
    Node* GetNeighbourNode(const Node& current, int dx, int dy, int dz) const;
    Node* GetOpenNode(int x, int y, int z) const; // none when paths may not lead through it

    std::shared_ptr<NodeGrid> _grid;
    Node *startPosition, *endPosition;
    PathfindingJobComplete completeCallback;
    NodePath retList;
};
