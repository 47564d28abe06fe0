// A game without a window for tests: services, shipped tables, and a new player whose profile is only in memory.
// Nothing is sent anywhere.
//
//     GameWorld world;
//     world.App.Make("hud/Radar");
//     world.App.Run(2);
#pragma once

#include "engine/core/Headless.h"
#include "sharedlogic/engine/SharedLogicCore.h"

class GameWorld {
public:
    explicit GameWorld(engine::AppMode mode = engine::AppMode::Headless, int width = 1280, int height = 720);
    void StartAnew(); // another new player, as after a fresh start

    engine::Headless App;
    Ref<SharedLogicCore> Player;
};
