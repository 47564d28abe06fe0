// Lets a trigger bring the local player to a stop.
#pragma once

#include "engine/core/Component.h"

class PlayerStopper : public engine::Component {
public:
    void StopPlayer();
};
