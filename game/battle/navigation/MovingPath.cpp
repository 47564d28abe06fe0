/*
 * Snaps the waypoints to walkable cells once, on start, and then hands out their centres one after
 * another as the walker reports reaching them. The place along the route belongs to the route, so
 * walkers linked to the same one share it. `PlayerLinks` is common to all routes, so each takes
 * out its own entries when it is destroyed.
 */
#include "game/battle/navigation/MovingPath.h"

#include "engine/debug/DebugWindows.h"
#include "engine/maths/Maths.h"
#include "game/battle/navigation/GridBase.h"
#include "game/battle/player/PlayerController.h"

using namespace engine;

COMPONENT(MovingPath, FIELD(_drawRoute))

void MovingPath::OnCreated() { PlayerController::GlobalOnPlayerSpawn.Subscribe(this, &MovingPath::Link); }

void MovingPath::OnStarted() {
    for (const Transform* waypoint : Place().Children())
        if (const Node* cell = GridBase::GetInstance()->FindWalkable(waypoint->Position()))
            _path.push_back(cell->worldPosition);
}

void MovingPath::OnDestroyed() {
    // The walkers are collected first, so that the map does not change while it is being iterated.
    std::vector<Ref<PlayerController>> walkers;
    for (const auto& link : PlayerLinks)
        if (link.value.TryGet() == this) walkers.push_back(link.key);
    for (const Ref<PlayerController>& walker : walkers) PlayerLinks.Remove(walker);
}

void MovingPath::Link(const Ref<PlayerController>& player) {
    if (Distance(player->Place().Position(), Place().Position()) <= SearchDisatance) PlayerLinks.Set(player, this);
}

// With three waypoints the counter runs 1, 2, 3, 4 and `PingPong` turns it into the indices 1, 2,
// 1, 0. A single waypoint is returned as it is, since the span to bounce in would be zero. An
// empty route gives the zero vector.
Vec3 MovingPath::NextNode(Vec3 currNodePos) {
    if (_path.empty()) return {};
    if (_path.size() > 1 && Same(currNodePos, _path[_nextNode]))
        _nextNode = static_cast<size_t>(
            PingPong(static_cast<float>(++_nextNodeUnclamped), static_cast<float>(_path.size() - 1)));
    return _path[_nextNode];
}

void MovingPath::OnFrame() {
    if (!_drawRoute) return;
    for (size_t i = 1; i < _path.size(); ++i) DebugWindows::Line(_path[i - 1], _path[i], Colour(1, 0, 1, 1));
}
