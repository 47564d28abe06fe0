// Results of battles, as the battle plug-in gave them: they wait in the player's inbox until the command that applies
// them came, and prove that command.
#pragma once

#include "server/Database.h"
#include "sharedlogic/layouts/BattleRecords.h"
#include "sharedlogic/layouts/ServerRecords.h"

namespace server {

class Matches {
public:
    explicit Matches(Database& database) : _db(database) {}
    // One that is not the last lies there for a moment before it is handed out, since the player takes one alone.
    void Add(const Guid& player, const S::MatchEnd& end, bool isLast);
    bool Has(const Guid& player, const String& match, MatchResult result);
    void MarkApplied(const Guid& player, const String& match);
    List<Ref<S::ServerMessage>> Waiting(const Guid& player);

private:
    Database& _db;
};

} // namespace server
