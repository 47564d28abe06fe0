// What others may see of a player, as far as the state knows it: all but the id and the season's scores. The game
// server answers with it, and a game without a server draws its own profile from it.
#pragma once

#include "sharedlogic/layouts/PlayerProfileRecords.h"

class SharedLogicCore;

Ref<ServerShared::PlayerProfile::ProfileDTO> PublicProfileOf(const SharedLogicCore& state, DateTime now);
