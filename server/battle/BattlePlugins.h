// The rules that run beside every battle room.
#pragma once

#include "rooms/Host.h"
#include "sharedlogic/layouts/BattleRecords.h"

namespace server {

// Results go to each player whose vessel took part, as it named itself: the match id is the room's name.
// Twice for each player: when the match ends, since this server may go with the game that shows it, and soon afterwards
// with the last figures.
using MatchResults = std::function<void(const Guid& player, const S::MatchEnd& end, bool isLast)>;

// What the battles ask of the servers around them.
struct Ashore {
    std::function<int()> playersOnline = [] { return 0; }; // in the dock or in a battle
    std::function<bool(const Guid& player, const String& address)> isFrom = [](auto&, auto&) { return true; };
};
void AddBattlePlugins(rooms::Host& host, MatchResults results, Ashore ashore = {});

} // namespace server
