// Fills the global container with every service of the game. A game folder that has services brings a function
// `RegisterServices`, which is called here.
#pragma once

#include "game/core/Task.h"

namespace Keldrath {

class TaskInitDependencyInjection : public Task {
public:
    void Run() override;
};

} // namespace Keldrath
