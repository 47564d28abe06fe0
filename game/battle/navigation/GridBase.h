// The navigation grid of a level: coarse cells that say where a boat may sail. It is worked out from terrain and
// obstacles when the component starts, so it stands after them in the level. Bots map positions to its cells and ask
// `PathfindMaster` for the way between two. Cells never change afterwards.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/core/Layers.h"
#include "game/battle/navigation/NodeGrid.h"

class PathfinderNodes;

class GridBase : public engine::Behaviour {
public:
    static Ref<GridBase> GetInstance() { return instance; } // none outside a level

    int maxX = 10, maxY = 3, maxZ = 10;        // cells along each axis
    Vec3 offset;                               // the grid's centre in the world
    Vec3 scale;                                // from one cell to the next
    Vec3 scaleCollisionOffset;                 // half the size of the box that must be free around a cell
    Ref<PathfinderNodes> PathfinderNodesArray; // optional
    bool OverridePathfinderNodesArray = false; // that cache is written, but not read

    // Never outside the grid: beyond it they give the nearest border cell. None only before the grid has started.
    Node* GetNode(int x, int y, int z) const;
    Node* GetNodeFromVector3(Vec3 indices) const;
    Node* FindNodeByPosition(Vec3 position) const;
    // The cells up to `deep` steps around; the list is valid until the next call.
    const NodePath& GetNeighbours(const Node* node, bool searchingForWalkable, int deep);
    Node* FindClosestWalkable(const Node* n, Vec3 worldPosition); // around n; none when no cell is walkable
    Node* FindWalkable(Vec3 position);                            // the cell there, or the closest walkable one

    // Accepted and ignored: vessels do not block each other's paths.
    void ChangeNodesPathAccessibility(const NodePath& nodes, bool accessible) {}
    void ChangeNodesPathAccessibility(Node* node, bool accessible) {}

    void ShowPath(const NodePath& path, int64_t ticks, Colour colour); // debug lines, for half a second
    const std::shared_ptr<NodeGrid>& Cells() const { return grid; }

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    struct ShownPath {
        NodePath path;
        Colour colour;
        float until;
    };
    bool LoadCache();
    void Build();
    bool IsAboveTerrain(Vec3 point) const;
    bool IsBelowRoofs(Vec3 point) const;
    bool IsInCave(const engine::Collider& collider, Vec3 point, Vec3 surface, Vec3 outwards) const;
    float Height() const { return scale.y * static_cast<float>(maxY); }
    void RequestTestPath();
    void DrawCells() const;

    static inline Ref<GridBase> instance; // empty once its level is gone
    std::shared_ptr<NodeGrid> grid;
    NodePath retList;
    std::vector<Ref<engine::Collider>> _terrainColliders; // none given: the scene's terrain
    std::vector<Ref<engine::Collider>> _roofColliders;
    engine::LayerSet _layerMask; // of obstacles

    // Aids for level designers, drawn while the debug windows are shown.
    bool debugMode = false;     // draws every cell
    bool dummyPathFind = false; // draws the way between two markers that can be moved
    float WalkableGizmoAlpha = 0.5f, NonWalkableGizmoAlpha = 0.1f, PathWalkableGizmoAlpha = 0.75f;
    Vec3 startPosition{450, 50, 50}, endPosition{300, 100, -100};
    Ref<engine::Object> startGo, endGo;
    std::vector<ShownPath> _shownPaths;
};
