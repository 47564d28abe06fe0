// On a trigger collider: projectiles, which pass through other triggers, end here, and whoever listens is told.
#pragma once

#include "engine/core/Component.h"

class TriggerForProjectile : public engine::Component {
public:
    Event<> ExternalCollision;

    void externallCollision() { ExternalCollision(); }
};
