// A patrol route for the sentries of stealth missions: the children of this object, in their order, walked there and
// back. A vessel that spawns next to the object is linked to the route. The level's grid must have started before.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;

class MovingPath : public engine::Behaviour {
public:
    static constexpr int SearchDisatance = 20;
    static inline Map<Ref<PlayerController>, Ref<MovingPath>> PlayerLinks; // who follows which route

    // The waypoint to head for. Give the centre of the walker's cell: when that is the waypoint, the next one follows.
    Vec3 NextNode(Vec3 currNodePos);

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Link(const Ref<PlayerController>& player);

    std::vector<Vec3> _path; // centres of walkable cells
    size_t _nextNode = 0;
    int _nextNodeUnclamped = 0; // waypoints reached
    bool _drawRoute = false;    // while the debug windows are shown
};
