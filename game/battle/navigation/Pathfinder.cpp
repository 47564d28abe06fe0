/*
 * Finds the cheapest way between two cells with A*. The constructor takes a share of the grid on
 * the main thread, `FindPath` fills `foundPath` and `ticks` on the worker, and `NotifyComplete`
 * hands them over afterwards. Costs and parents are kept in the shared cells and are not reset
 * between searches. What counts as found or closed is therefore kept per search, and a cell's
 * values are read only once this search has set them.
 */
#include "game/battle/navigation/Pathfinder.h"

#include "game/battle/navigation/GridBase.h"

#include <chrono>
#include <queue>

namespace {

// An entry of the open list. Of equally good cells the one that was found first goes first.
struct OpenCell {
    // Copies of the cell's costs at the time of the push: the cell's own may fall later, which
    // would break the order of the heap.
    float fCost, hCost;
    int found;
    Node* node;
    bool operator>(const OpenCell& other) const {
        // Equal totals go to the cell estimated closer to the target, then to the one found
        // earlier, so equal searches give equal paths.
        return std::tie(fCost, hCost, found) > std::tie(other.fCost, other.hCost, other.found);
    }
};

} // namespace

Pathfinder::Pathfinder(Node* start, Node* target, PathfindingJobComplete callback)
    : _grid(GridBase::GetInstance()->Cells()), startPosition(start), endPosition(target),
      completeCallback(std::move(callback)) {}

void Pathfinder::FindPath() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
    auto began = std::chrono::steady_clock::now();
    // An exception that escaped here would end the program, as this runs on the worker's thread.
    try {
        if (_grid && startPosition && endPosition) FindPathActual(startPosition, endPosition);
    } catch (const std::exception&) {
        foundPath.clear();
    }
    ticks = std::chrono::duration_cast<Ticks>(std::chrono::steady_clock::now() - began).count();
}

void Pathfinder::NotifyComplete() const {
    if (completeCallback) completeCallback(foundPath, ticks, Colour(0, 0, 0, 0));
}

// A straight or vertical step costs 10 and a level diagonal 14. For differences of 3, 2 and 1 in
// x, y and z that is 10 * (2 + 2) + 14 = 54. It serves both as the cost of a step and as the
// estimate, which therefore never exceeds the true cost, so closed cells need not be opened again.
int Pathfinder::GetDistance(const Node& a, const Node& b) {
    int dx = std::abs(a.x - b.x), dy = std::abs(a.y - b.y), dz = std::abs(a.z - b.z);
    return 10 * (std::abs(dx - dz) + dy) + 14 * std::min(dx, dz);
}

void Pathfinder::FindPathActual(Node* start, Node* target) {
    constexpr int Unseen = 0, Closed = -1;
    std::vector<int> foundAs(_grid->cells.size(), Unseen); // of open cells, their number in the order of finding
    std::priority_queue<OpenCell, std::vector<OpenCell>, std::greater<>> openSet;
    int foundSoFar = 0;
    start->gCost = start->hCost = 0;
    openSet.push({0, 0, ++foundSoFar, start});

    while (!openSet.empty()) {
        Node* current = openSet.top().node;
        openSet.pop();
        if (std::exchange(foundAs.at(_grid->IndexOf(*current)), Closed) == Closed)
            continue; // a cheaper entry came first
        // When start and target are the same cell, the path is empty too.
        if (current == target) return RetracePath(start, current);

        for (Node* next : GetNeighbours(*current)) {
            int& found = foundAs.at(_grid->IndexOf(*next));
            float cost = current->gCost + static_cast<float>(GetDistance(*current, *next));
            // The order of the tests matters: for an unseen cell `gCost` is left over from an
            // earlier search.
            if (found == Closed || (found != Unseen && cost >= next->gCost)) continue;
            // A cell that is reached more cheaply later keeps its first number. It is pushed
            // again, and its older entry is dropped when it comes up.
            if (found == Unseen) found = ++foundSoFar;
            next->gCost = cost;
            next->hCost = static_cast<float>(GetDistance(*next, *target));
            next->parentNode = current;
            openSet.push({next->fCost(), next->hCost, found, next});
        }
    }
}

void Pathfinder::RetracePath(const Node* startNode, Node* endNode) {
    // Stops before the start, whose parent may stem from an earlier search.
    for (Node* node = endNode; node != startNode; node = node->parentNode) foundPath.push_back(node);
    std::ranges::reverse(foundPath);
}

// Clamping at the border and the change of level can put a cell in the list twice, or add the
// current one. The search passes over these, as they are closed or no cheaper.
const NodePath& Pathfinder::GetNeighbours(const Node& node) {
    retList.clear();
    for (int dx = -1; dx <= 1; ++dx)
        for (int dy = -1; dy <= 1; ++dy)
            for (int dz = -1; dz <= 1; ++dz) {
                if (dx == 0 && dy == 0 && dz == 0) continue;
                if (Node* next = GetNeighbourNode(node, dx, dy, dz)) retList.push_back(next);
            }
    return retList;
}

// A blocked cell is replaced by the one below or above it. No diagonal step leads past a blocked corner.
Node* Pathfinder::GetNeighbourNode(const Node& current, int dx, int dy, int dz) const {
    int x = current.x + dx, y = current.y + dy, z = current.z + dz;
    // A diagonal from (4, 1, 4) to (5, 1, 5) needs both (5, 1, 4) and (4, 1, 5) to be open at the
    // current level.
    if (dx != 0 && dz != 0 && !(GetOpenNode(x, current.y, current.z) && GetOpenNode(current.x, current.y, z)))
        return nullptr;
    // The level asked for comes first. A climb from level 1 to 2 tries 2, 1, 3, so one step may
    // rise two levels, and `GetDistance` then charges for both.
    for (int level : {y, y - 1, y + 1})
        if (Node* node = GetOpenNode(x, level, z)) return node;
    return nullptr;
}

Node* Pathfinder::GetOpenNode(int x, int y, int z) const {
    Node* node = _grid->At(x, y, z);
    return node->isWalkable && node->isAvaliableForPathfind ? node : nullptr;
}
