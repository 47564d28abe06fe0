// The client's side of the leagues: registers the player for the season and fetches the three rankings. It keeps the
// last answer of each, and never asks by itself.
#pragma once

#include "base/Container.h"
#include "base/Event.h"
#include "sharedlogic/layouts/ServerRecords.h"

class RequestQueue;
class SettingsModuleBase;

namespace TavrinLib::Leagues {

enum class RanksType { Global = 0, Division = 1, League = 2 };

class LeaguesClient : public Referable {
public:
    using Ranks = List<Ref<S::LeaguePlayerInfo>>;

    Event<> GlobalRanksUpdated, LeagueRanksUpdated, DivisionRanksUpdated;
    Event<const Ref<S::LeaguePlayerInfo>&> PlayerInfoUpdated;

    void Login(const Guid& playerId, const String& name, const String& facebookId, bool shouldClean);
    bool IsInitialized() const { return !PlayerId.IsEmpty(); }
    void Clean();  // forgets the rankings
    void Update(); // asks for all three
    void UpdateDivisionRanks();
    void UpdateLeagueRanks();
    void UpdateGlobalRanks();
    int32_t TopAmountGlobal() const;
    int32_t TopAmountDivision() const; // which is also the length of the league's top

    // For reading.
    Guid PlayerId;
    String PlayerName = "", FacebookId = "";
    int32_t CurrentSeason = 0;
    DateTime SeasonStart, SeasonEnd;
    Ref<S::LeaguePlayerInfo> leaguePlayerInfo;
    int32_t GlobalRank = 0, LeagueRank = 0, DivisionRank = 0;                    // the player's own; 1 is the first
    Ranks GlobalRanks = nullptr, LeagueRanks = nullptr, DivisionRanks = nullptr; // null until they have come

private:
    void AskForRanks(const char* call, const S::Request& header, RanksType type);
    void UpdateRanks_Result(RanksType type, const Ranks& ranks, int32_t ownRank);

    Service<RequestQueue> _requestQueue;
    Service<SettingsModuleBase> _settingsModule;
};

} // namespace TavrinLib::Leagues

using TavrinLib::Leagues::LeaguesClient;
