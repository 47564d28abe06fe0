/*
 * Works out which cells of a level a boat may occupy, then answers lookups on them. On start the
 * cells come from the cache asset if it fits, otherwise from ray and box queries against terrain,
 * roofs and obstacles, and are then written to the asset if there is one. Lookups turn a world
 * position into indices and widen the search around a blocked cell. They share `retList`, so a
 * result must be used before the next neighbour query. The frame callback only serves the debug
 * drawing.
 */
#include "game/battle/navigation/GridBase.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/debug/DebugWindows.h"
#include "engine/maths/Maths.h"
#include "engine/physics/Physics.h"
#include "engine/terrain/TerrainCollider.h"
#include "game/battle/navigation/PathfindMaster.h"
#include "game/battle/navigation/PathfinderNodes.h"

using namespace engine;

COMPONENT(GridBase, FIELD(maxX), FIELD(maxY), FIELD(maxZ), FIELD(offset), FIELD(scale), FIELD(scaleCollisionOffset),
          FIELD(PathfinderNodesArray), FIELD(OverridePathfinderNodesArray), FIELD(_terrainColliders),
          FIELD(_roofColliders), FIELD(_layerMask), FIELD(debugMode), FIELD(dummyPathFind), FIELD(WalkableGizmoAlpha),
          FIELD(NonWalkableGizmoAlpha), FIELD(PathWalkableGizmoAlpha), FIELD(startPosition), FIELD(endPosition),
          FIELD(startGo), FIELD(endGo))

void GridBase::OnCreated() { instance = this; }

void GridBase::OnStarted() {
    instance = this;
    if (LoadCache()) return;
    Build();
    if (PathfinderNodesArray) PathfinderNodesArray->SaveNodesArray(*grid);
}

// Cached cells are taken as stored, world positions included. After a change to `offset`, `scale`,
// terrain or obstacles the old cells stay in use until a run with `OverridePathfinderNodesArray`
// set builds and saves them anew.
bool GridBase::LoadCache() {
    if (!PathfinderNodesArray || OverridePathfinderNodesArray) return false;
    if (PathfinderNodesArray->Count() != static_cast<size_t>(maxX * maxY * maxZ)) return false; // empty, or another's
    grid = std::make_shared<NodeGrid>(PathfinderNodesArray->LoadeNodeaArray(maxX, maxY, maxZ));
    return true;
}

void GridBase::Build() {
    if (_terrainColliders.empty()) _terrainColliders.push_back(Scenes::Find<TerrainCollider>());
    if (!_terrainColliders.front()) throw Error("The navigation grid needs a terrain collider in its level");

    NodeGrid built{maxX, maxY, maxZ};
    built.cells.reserve(static_cast<size_t>(maxX * maxY * maxZ));
    // This nesting order must match `NodeGrid::IndexOf`, which expects z to run fastest, then y:
    // cells are appended, not placed by index.
    for (int x = 0; x < maxX; ++x)
        for (int y = 0; y < maxY; ++y)
            for (int z = 0; z < maxZ; ++z) {
                // The halves are whole numbers: 10 cells run from -5 to 4, so `offset` is the
                // centre of cell 5, and 3 cells run from -1 to 1. `FindNodeByPosition` adds the
                // same halves back, so both must change together.
                Vec3 steps(static_cast<float>(x - maxX / 2), static_cast<float>(y - maxY / 2),
                           static_cast<float>(z - maxZ / 2));
                Vec3 at = scale * steps + offset;
                // The checks stop at the first that fails, so the box query is made only for
                // points that terrain and roofs leave free.
                bool free = IsAboveTerrain(at) && IsBelowRoofs(at) &&
                            Physics::Box(at, scaleCollisionOffset, {}, _layerMask, Triggers::Ignore).empty();
                built.cells.push_back({.x = x, .y = y, .z = z, .isWalkable = free, .worldPosition = at});
            }
    grid = std::make_shared<NodeGrid>(std::move(built));
}

// Drops a ray through the point's column onto each terrain. The point must lie on or above every
// surface hit, and at least one must be hit: a column without terrain is not walkable. A cave in
// one terrain settles the matter at once, whatever the others say.
bool GridBase::IsAboveTerrain(Vec3 point) const {
    bool found = false, buried = false;
    for (const Ref<Collider>& terrain : _terrainColliders) {
        // The ray starts at world height `Height()`, whatever `offset` is. With 3 layers of 20 it
        // starts at 60 and reaches down to -540.
        std::optional<Hit> top = terrain->Ray({point.x, Height(), point.z}, -Vec3::Up(), 10 * Height());
        if (!top) continue;
        found = true;
        if (top->point.y <= point.y) continue;
        if (IsInCave(*terrain, point, top->point, Vec3::Up())) return true;
        buried = true;
    }
    return found && !buried;
}

// The mirror image of `IsAboveTerrain`: rays rise from `-Height()` to `Height()`, and a point
// above a roof's underside is buried unless it is in a cave. Here a column without a hit is free,
// so a level without roofs passes everywhere.
bool GridBase::IsBelowRoofs(Vec3 point) const {
    bool buried = false;
    for (const Ref<Collider>& roof : _roofColliders) {
        std::optional<Hit> bottom = roof->Ray({point.x, -Height(), point.z}, Vec3::Up(), 2 * Height());
        if (!bottom || bottom->point.y >= point.y) continue;
        if (IsInCave(*roof, point, bottom->point, -Vec3::Up())) return true;
        buried = true;
    }
    return !buried;
}

// A point behind the outer surface is in a cave when the collider has a further surface on either side of it.
bool GridBase::IsInCave(const Collider& collider, Vec3 point, Vec3 surface, Vec3 outwards) const {
    std::optional<Hit> inner = collider.Ray(point, outwards, 2 * Height());
    // A hit within 0.1 of the outer surface counts as that same surface, which means there is no
    // cave ceiling in between.
    return inner && Distance(inner->point, surface) > 0.1f && collider.Ray(point, -outwards, 2 * Height());
}

Node* GridBase::GetNode(int x, int y, int z) const { return grid ? grid->At(x, y, z) : nullptr; }

Node* GridBase::GetNodeFromVector3(Vec3 indices) const {
    return GetNode(RoundToInt(indices.x), RoundToInt(indices.y), RoundToInt(indices.z));
}

// The inverse of the placing in `Build`, rounded to the nearest cell. With 10 cells of 20 and no
// offset, x = 47 gives 2.35 steps, rounded to 2, hence cell 7, whose centre is at 40.
Node* GridBase::FindNodeByPosition(Vec3 position) const {
    Vec3 steps = (position - offset) / scale;
    return GetNode(RoundToInt(steps.x) + maxX / 2, RoundToInt(steps.y) + maxY / 2, RoundToInt(steps.z) + maxZ / 2);
}

// Covers a cube of cells, 26 entries for a `deep` of 1. At the border `GetNode` clamps the
// indices, so the list can hold a border cell several times and even `node` itself. The grid must
// exist, as the cells are read without a check.
const NodePath& GridBase::GetNeighbours(const Node* node, bool searchingForWalkable, int deep) {
    retList.clear();
    for (int dx = -deep; dx <= deep; ++dx)
        for (int dy = -deep; dy <= deep; ++dy)
            for (int dz = -deep; dz <= deep; ++dz) {
                if (dx == 0 && dy == 0 && dz == 0) continue;
                Node* near = GetNode(node->x + dx, node->y + dy, node->z + dz);
                if (near->isWalkable || !searchingForWalkable) retList.push_back(near);
            }
    return retList;
}

// Widens the cube one step at a time and stops at the first that holds a walkable cell. Among its
// cells the one nearest to `worldPosition` wins, which need not be the one nearest to the centre
// of `n`. The largest dimension as limit lets the cube reach the whole grid from any cell.
Node* GridBase::FindClosestWalkable(const Node* n, Vec3 worldPosition) {
    auto distance = [&](const Node* node) { return (node->worldPosition - worldPosition).LengthSquared(); };
    for (int deep = 1; deep <= std::max({maxX, maxY, maxZ}); ++deep)
        if (!GetNeighbours(n, true, deep).empty()) return std::ranges::min(retList, {}, distance);
    return nullptr;
}

Node* GridBase::FindWalkable(Vec3 position) {
    Node* node = FindNodeByPosition(position);
    // A missing node means that there is no grid yet, and it is passed on as it is.
    return !node || node->isWalkable ? node : FindClosestWalkable(node, position);
}

void GridBase::ShowPath(const NodePath& path, int64_t ticks, Colour colour) {
    if (DebugWindows::Shown()) _shownPaths.push_back({path, colour, Time::Real + 0.5f});
}

void GridBase::OnFrame() {
    // Asks anew in each frame, so the drawn way follows the markers when they are moved.
    if (dummyPathFind) RequestTestPath();
    if (debugMode && DebugWindows::Shown()) DrawCells();
    std::erase_if(_shownPaths, [](const ShownPath& shown) { return shown.until < Time::Real; });
    for (const auto& [path, colour, until] : _shownPaths)
        for (size_t i = 0; i + 2 < path.size(); ++i)
            DebugWindows::Line(path[i]->worldPosition, path[i + 1]->worldPosition, colour);
}

void GridBase::RequestTestPath() {
    // A marker that is not set is created at its default position. After that its own position
    // counts.
    auto cellOf = [this](Ref<Object>& marker, const char* name, Vec3 position) {
        if (!marker) {
            marker = Object::Create(name, &Owner());
            marker->Place().SetPosition(position);
        }
        return FindNodeByPosition(marker->Place().Position());
    };
    Node* start = cellOf(startGo, "startGo", startPosition);
    Node* end = cellOf(endGo, "endGo", endPosition);
    // `Bound` is needed because the answer comes in a later frame, when this grid may be gone.
    PathfindMaster::GetInstance()->RequestPathfind(
        start, end, Bound(this, [this](const NodePath& path, int64_t ticks, Colour) { ShowPath(path, ticks, {}); }));
}

void GridBase::DrawCells() const {
    for (const Node& node : grid->cells) {
        // Red cells are blocked, green ones free, and yellow ones walkable but closed to paths.
        // Each is drawn as a cross whose arms reach an eighth of the cell spacing to either side.
        Colour colour = !node.isWalkable              ? Colour(1, 0, 0, NonWalkableGizmoAlpha)
                        : node.isAvaliableForPathfind ? Colour(0, 1, 0, WalkableGizmoAlpha)
                                                      : Colour(1, 1, 0, PathWalkableGizmoAlpha);
        for (Vec3 axis : {Vec3::Right(), Vec3::Up(), Vec3::Forward()})
            DebugWindows::Line(node.worldPosition - axis * scale / 8, node.worldPosition + axis * scale / 8, colour);
    }
}
