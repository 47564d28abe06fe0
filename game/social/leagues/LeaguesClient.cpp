/*
 * Sends the registration and the three ranking queries through the request queue, stores the
 * answers in public fields and raises an event after each. The ranking queries share one path:
 * AskForRanks sends the request, and UpdateRanks_Result picks the list, the rank and the event by
 * type. They carry the player id that Login has stored, so Login has to come first. Each answer is
 * stored by itself, so the three rankings may stem from different moments.
 */
#include "game/social/leagues/LeaguesClient.h"

#include "base/MessagePack.h"
#include "game/services/gameserver/RequestQueue.h"
#include "sharedlogic/modules/SettingsModuleBase.h"

namespace TavrinLib::Leagues {

int32_t LeaguesClient::TopAmountGlobal() const { return _settingsModule->LeaguesTopAmountGlobal(); }
int32_t LeaguesClient::TopAmountDivision() const { return _settingsModule->LeaguesTopAmountDivision(); }

// The identity is stored before the request goes out. IsInitialized therefore turns true at once
// for a player id that is not empty, while the season and the player info keep their old values
// until the answer is there.
void LeaguesClient::Login(const Guid& playerId, const String& name, const String& facebookId, bool shouldClean) {
    if (shouldClean) Clean();
    PlayerId = playerId;
    PlayerName = name;
    FacebookId = facebookId;
    auto header =
        New<S::Request>({.LeagueRegister = New<S::LeagueRegisterRequest>({PlayerId, PlayerName, FacebookId})});
    auto onAnswer = [this](const Ref<S::Response>&, const Ref<DataCollection>& data) {
        auto answer = MessagePack::Read<S::LeagueRegisterResponse>(data->Data);
        CurrentSeason = answer.CurrentSeason;
        SeasonStart = answer.SeasonStart;
        SeasonEnd = answer.SeasonEnd;
        leaguePlayerInfo = answer.PlayerInfo;
        // Raised last, so that listeners find the season and its dates already renewed.
        PlayerInfoUpdated(leaguePlayerInfo);
    };
    _requestQueue->SendRequest("LeagueRegisterRequest", header, Bound(this, onAnswer), nullptr, nullptr, true);
}

// Leaves the identity, the season and the player info alone. All six fields are reset before the
// first event, so a listener that reads several rankings finds them all cleared.
void LeaguesClient::Clean() {
    GlobalRank = LeagueRank = DivisionRank = 0;
    GlobalRanks = LeagueRanks = DivisionRanks = nullptr;
    GlobalRanksUpdated();
    LeagueRanksUpdated();
    DivisionRanksUpdated();
}

void LeaguesClient::Update() {
    UpdateDivisionRanks();
    UpdateLeagueRanks();
    UpdateGlobalRanks();
}

void LeaguesClient::UpdateDivisionRanks() {
    AskForRanks("LeagueDivisionRanksRequest", {.LeagueDivisionRanks = New<S::LeagueDivisionRanksRequest>({PlayerId})},
                RanksType::Division);
}

void LeaguesClient::UpdateLeagueRanks() {
    AskForRanks("LeagueTopRequest", {.LeagueTop = New<S::LeagueTopRequest>({PlayerId, TopAmountDivision()})},
                RanksType::League);
}

void LeaguesClient::UpdateGlobalRanks() {
    AskForRanks("LeagueGlobalTopRequest",
                {.LeagueGlobalTop = New<S::LeagueGlobalTopRequest>({PlayerId, TopAmountGlobal()})}, RanksType::Global);
}

void LeaguesClient::AskForRanks(const char* call, const S::Request& header, RanksType type) {
    // The answers of all three calls have the same form, so the type travels with the handler to
    // tell them apart.
    auto onAnswer = [this, type](const Ref<S::Response>&, const Ref<DataCollection>& data) {
        auto answer = MessagePack::Read<S::LeagueTopResponse>(data->Data);
        UpdateRanks_Result(type, answer.Ranks, answer.PlayerRank);
    };
    _requestQueue->SendRequest(call, New<S::Request>(header), Bound(this, onAnswer), nullptr, nullptr, true);
}

void LeaguesClient::UpdateRanks_Result(RanksType type, const Ranks& ranks, int32_t ownRank) {
    // List and rank are stored before the event, so listeners read a matching pair. An answer for
    // Division with rank 7 sets DivisionRanks, then DivisionRank to 7, and raises
    // DivisionRanksUpdated.
    auto take = [&](Ranks& list, int32_t& rank, const Event<>& updated) {
        list = ranks;
        rank = ownRank;
        updated();
    };
    switch (type) {
    case RanksType::Global: return take(GlobalRanks, GlobalRank, GlobalRanksUpdated);
    case RanksType::Division: return take(DivisionRanks, DivisionRank, DivisionRanksUpdated);
    case RanksType::League: return take(LeagueRanks, LeagueRank, LeagueRanksUpdated);
    }
}

} // namespace TavrinLib::Leagues
