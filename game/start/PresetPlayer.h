// Players that tests and developers start as (`--as`). A new player is taken there by ordinary commands, so the server
// agrees with the result.
#pragma once

#include "base/Enum.h"
#include "game/core/Task.h"

ENUM_HERE(PresetPlayer, none, trained, veteran)

namespace Keldrath {

class TaskPresetPlayer : public Task {
public:
    explicit TaskPresetPlayer(PresetPlayer preset) : _preset(preset) {}
    void Run() override;

private:
    PresetPlayer _preset;
};

} // namespace Keldrath
