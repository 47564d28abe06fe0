/*
 * Picks the direct children whose names start with "Propeller" once, at the start, and turns them
 * about z in each frame.
 */
#include "game/battle/vessels/PropellerTurn.h"

#include "engine/core/Time.h"

COMPONENT(PropellerTurn, FIELD(speed))

void PropellerTurn::OnStarted() {
    for (engine::Transform* part : Place().Children())
        if (part->Owner().Name().StartsWith("Propeller")) _propellers.emplace_back(part);
}

void PropellerTurn::OnFrame() {
    for (const Ref<engine::Transform>& propeller : _propellers) propeller->Turn({0, 0, speed * engine::Time::Delta});
}
