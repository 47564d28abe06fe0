// The state of every player as the server knows it: the last snapshot that both sides loaded, and the commands since
// then, run on the same modules and tables as on the device. The server never changes a state by itself.
//
// A host stays in memory for the whole session. Building it anew between two batches would part records that live ones
// share, and with them the hashes; from snapshot and log it comes out the same.
//
// The state after the last accepted batch is stored too, and a login goes on from that: replayed under the tables of an
// update, the same commands would come out differently, or not at all.
#pragma once

#include "server/game/Leagues.h"
#include "server/game/Matches.h"
#include "server/game/PromoCodes.h"
#include "sharedlogic/engine/SharedLogicCore.h"
#include "sharedlogic/layouts/ServerRecords.h"

namespace server {

class Hosts {
public:
    Hosts(Database& database, std::filesystem::path folder, Ref<Definitions> definitions, Leagues& leagues,
          Matches& matches, PromoCodes& promoCodes)
        : _db(database), _folder(std::move(folder)), _definitions(std::move(definitions)), _leagues(leagues),
          _matches(matches), _promoCodes(promoCodes) {}

    // Writes the state once; both sides go on from these bytes. Makes a new player's state. Where nothing that is
    // stored can be read, it is kept aside first, in a file whose name comes with the answer.
    Bytes StartSession(const Guid& player, String& keptAside);
    // Runs what is new in the batch. Gives the code of the answer and, with a refusal, the state that holds.
    S::ResponseCode Run(const Guid& player, const CommandBatch& batch, int announced, String& debugInfo,
                        Bytes& actualProfile);
    const SharedLogicCore& State(const Guid& player) { return *Get(player).logic; } // of a known player, for reading
    Bytes Serialized(const Guid& player) { return Get(player).logic->SerializedState(); }
    void Restore(const Guid& player, const Bytes& state); // in place of all that is stored of the player
    bool HasBatches(const Guid& player);                  // since the last login
    void Forget(const Guid& player) { _hosts.erase(player); }
    void ForgetIdle();
    void DropUnused(const Guid& player); // unless he has ever done anything
    size_t InMemory() const { return _hosts.size(); }

    // What the modules reported while a batch ran. It takes effect when the batch is accepted.
    struct Reports {
        std::vector<int64_t> leaguePoints;
        std::vector<int32_t> claimedSeasons;
        std::vector<String> redeemedCodes;
    };

private:
    struct Host {
        Ref<SharedLogicCore> logic;
        std::shared_ptr<Reports> reports;
        bool isInPlaceOfOld = false; // new, because what is stored cannot be read
        DateTime usedAt;
    };

    Host& Get(const Guid& player); // built from what is stored when it is not in memory
    Host Load(const Guid& player);
    Host Replay(const Guid& player);
    Host Build(const Guid& player, const Bytes& snapshot);
    std::optional<Host> TryBuild(const Guid& player, const Bytes& state); // none when there is none that can be read
    Bytes Stored(Sql query, const Guid& player);
    String KeepAside(const Guid& player);
    List<Ref<Command>> StoredCommands(const Guid& player);
    void Accept(const Guid& player, const List<Ref<Command>>& commands, const Reports& reports);

    Database& _db;
    std::filesystem::path _folder;
    Ref<Definitions> _definitions;
    Leagues& _leagues;
    Matches& _matches;
    PromoCodes& _promoCodes;
    std::unordered_map<Guid, Host> _hosts;
};

} // namespace server
