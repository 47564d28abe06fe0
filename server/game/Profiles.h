// What players see of each other. A player's profile is read from the live state; those of bots are kept for a week.
#pragma once

#include "server/game/Hosts.h"
#include "server/game/Players.h"
#include "sharedlogic/layouts/PlayerProfileRecords.h"

namespace server {

class Profiles {
public:
    using ProfileDTO = ServerShared::PlayerProfile::ProfileDTO;
    Profiles(Database& database, Players& players, Hosts& hosts, Leagues& leagues)
        : _db(database), _players(players), _hosts(hosts), _leagues(leagues) {}

    Ref<ProfileDTO> Get(const Guid& id); // a plain one for an unknown id: screens draw nothing when one is missing
    void Put(const List<Ref<ProfileDTO>>& bots, const Guid& madeBy);

private:
    Ref<ProfileDTO> OfPlayer(const Guid& id);
    Ref<ProfileDTO> OfRival(const Bots::Rival& rival);

    Database& _db;
    Players& _players;
    Hosts& _hosts;
    Leagues& _leagues;
};

} // namespace server
