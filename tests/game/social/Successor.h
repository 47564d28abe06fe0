// A second person's game on the servers that another has played on. Two games cannot share a process, so the first has
// ended by then.
#pragma once

#include "game/start/SteppedGame.h"

#include <memory>

inline std::unique_ptr<SteppedGame> Successor(std::unique_ptr<SteppedGame> first, SteppedGame::Options options) {
    namespace fs = std::filesystem;
    engine::TemporaryFolder kept;
    first->App().Run(2); // until the server has its commands
    first->Restart([&] { fs::copy(first->Folder() / "server", kept.Path() / "server", fs::copy_options::recursive); });
    first.reset();

    options.seed = 2;
    auto second = std::make_unique<SteppedGame>(options);
    second->Restart([&] {
        fs::remove_all(second->Folder());
        fs::copy(kept.Path(), second->Folder(), fs::copy_options::recursive);
    });
    return second;
}
