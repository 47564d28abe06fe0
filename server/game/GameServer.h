// The game server: keeps every player's state by running the client's commands, and answers all else that the client
// asks over HTTP. Belongs to one thread.
#pragma once

#include "server/Options.h"
#include "server/game/Letters.h"
#include "server/game/Profiles.h"

#include <deque>

namespace server {

class GameServer {
public:
    GameServer(Database& database, const Options& options);

    // A signed body in, an unsigned one out.
    Bytes Answer(const std::string& call, std::span<const uint8_t> body, const std::string& address);

    void AddMatchResult(const Guid& player, const S::MatchEnd& end, bool isLast = true);
    size_t StatesInMemory() const { return _hosts.InMemory(); }
    Players& Known() { return _players; }
    Profiles& PublicProfiles() { return _profiles; }
    bool WasGranted(const Guid& player, int64_t gift); // of a friend
    const Ref<Definitions>& Tables() const { return _definitions; }
    std::vector<Guid> TakeChangedPlayers() {
        return std::exchange(_changed, {});
    } // whose states moved on since the last time

private:
    struct Call { // a request and what comes of it
        const S::Request& request;
        const S::DataCollection& body;
        const std::string& address;
        Guid player;
        S::Response& response;
        Bytes data = nullptr;
    };
    using Handler = void (GameServer::*)(Call&);
    static const std::unordered_map<std::string_view, Handler>& Handlers();

    void Run(Handler handler, Call& call);
    void CheckSender(const Call& call);
    const Guid& KnownPlayer(const Call& call);
    bool FitsUs(const S::Request& request) const;
    void StoreResults();

    void InitRequest(Call& call);
    void LimitNewcomers(const Call& call);
    void ProcessCommandsBatch(Call& call);
    void SyncTime(Call&) {}
    void FindHost(Call& call);
    void DefsRequest(Call& call);
    void GetServerInbox(Call& call);
    void Promo(Call& call);
    void Feedback(Call& call);
    void LeagueRegister(Call& call);
    void LeagueDivisionRanks(Call& call);
    void LeagueTop(Call& call);
    void LeagueGlobalTop(Call& call);
    void GetProfiles(Call& call);
    void PutProfiles(Call& call);
    void SetFacebookId(Call& call);
    void GetProfileByFacebookId(Call& call);

    Database& _db;
    std::string _key;
    bool _groupB;
    Ref<S::DefsData> _defsData;
    Ref<Definitions> _definitions;
    Players _players;
    Leagues _leagues;
    Matches _matches;
    PromoCodes _promoCodes;
    Letters _letters;
    Hosts _hosts;
    Profiles _profiles;
    std::vector<Guid> _changed;
    std::unordered_map<std::string, std::deque<Guid>> _newcomers; // by address, the latest ones
    std::unordered_map<std::string, int64_t> _pages;              // by address, which its calls added to the file today
    int32_t _today = 0;
    struct NewResult {
        Guid player;
        S::MatchEnd end;
        bool isLast;
    };
    std::deque<NewResult> _results; // that are not stored yet
};

} // namespace server
