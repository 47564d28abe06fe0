// The servers that the game brings along, so that nobody needs an account or a network. They run in this process for as
// long as this object lives, unless the settings name other servers or none at all.
#pragma once

#include "game/services/VelkarisConfig.h"
#include "server/LocalServers.h"

#include <optional>

class OwnServers {
public:
    void StartFor(VelkarisConfig& config); // and writes their addresses there

private:
    std::optional<server::LocalServers> _servers;
};
