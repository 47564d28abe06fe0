// Which rules each plug-in name stands for. Clients choose the name by the kind of match.
#pragma once

#include "server/battle/BattlePlugin.h"

#include <array>

namespace server::battle {

struct BattleMode {
    const char* plugin;
    BattlePlugin::Rulebook rules;
};
extern const std::array<BattleMode, 8> BattleModes;

} // namespace server::battle
