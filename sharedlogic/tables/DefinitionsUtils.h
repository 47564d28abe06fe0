// Applies the table pages that the game server sent to the tables in memory.
#pragma once

#include "sharedlogic/engine/IGameDefinitions.h"
#include "sharedlogic/layouts/ServerRecords.h"

namespace DefinitionsUtils {

// All pages or none: when one does not parse, the tables stay as they were and the error reaches the caller.
void UpdateDefinitions(const DefsData& data, IGameDefinitions& definitions);

} // namespace DefinitionsUtils
