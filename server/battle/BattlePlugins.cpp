/*
 * Registers one battle plug-in with the host for each mode in the table.
 */
#include "server/battle/BattlePlugins.h"

#include "battlerules/RoomTypes.h"
#include "server/battle/BattleModes.h"

namespace server {

void AddBattlePlugins(rooms::Host& host, MatchResults results, Ashore ashore) {
    RegisterBattleTypes();
    for (const battle::BattleMode& mode : battle::BattleModes)
        host.AddPlugin(mode.plugin, [&mode, results, ashore](rooms::HostRoom& room) {
            // Each room gets its own copies of results and ashore; mode may be a reference because
            // the table is global.
            return std::make_unique<battle::BattlePlugin>(room, mode.rules, results, ashore);
        });
}

} // namespace server
