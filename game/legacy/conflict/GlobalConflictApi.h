// The calls of the service that runs a global conflict, and the numbers under which they travel in a request's
// `GlobalConflictApiCall`. This is the contract only: the client makes none of them. Each answers later, by its
// callback.
#pragma once

#include "sharedlogic/layouts/GlobalConflictRecords.h"
#include "sharedlogic/layouts/ServerRecords.h"

#include <functional>

namespace ServerShared::GlobalConflict {

// The results become the parameters of the callback. `Callback<>` takes none and only tells that
// the call is done.
template <class... Result> using Callback = std::function<void(Result...)>;

// Takes no id: the service itself knows which conflict is current, and the other interfaces are
// then given that conflict's id where they ask for one.
struct IConflictsSchedule {
    virtual ~IConflictsSchedule() = default;
    virtual void GetCurrentConflict(Callback<Ref<GlobalConflictState>> callback) = 0;
};

struct IPlayers {
    virtual ~IPlayers() = default;
    // Has no conflict id, unlike the registration below: the name goes with the user, not with one
    // conflict.
    virtual void SetName(const String& userId, const String& name, Callback<> callback) = 0;
    // Ties a user to a team within one conflict, and answers with the state of that player.
    virtual void Register(const String& conflictId, const String& userId, const String& teamId,
                          Callback<Ref<PlayerState>> callback) = 0;
    virtual void GetPlayer(const String& userId, const String& conflictId, Callback<Ref<PlayerState>> callback) = 0;
    virtual void GetTeamPlayersStat(const String& conflict, Callback<Ref<TeamPlayersStat>> callback) = 0;
};

struct IDonationStage {
    virtual ~IDonationStage() = default;
    // Carries neither conflict nor team, so the service has to find both from the user. The empty
    // callback brings back no new total.
    virtual void Donate(const String& userId, int32_t amount, Callback<> callback) = 0;
};

struct IBattle {
    virtual ~IBattle() = default;
    // Both modifiers are passed whatever the outcome, and `win` tells which side the player was
    // on. The node is given by its number, as in the conflict's map.
    virtual void RegisterBattleResult(const String& playerId, int32_t nodeId, bool win, Decimal winMod, Decimal loseMod,
                                      Callback<> callback) = 0;
};

// Two tables, by donations and by win points, with the same pair of questions for each: the user's
// own place, and one page of the players.
struct ILeaderboards {
    using Page = Callback<List<Ref<PlayerState>>>;
    virtual ~ILeaderboards() = default;
    // `myTeamOnly` chooses between a place within the user's team and one among all players. The
    // answer is the place alone, without the player's state.
    virtual void GetDonationTopMyPosition(const String& userId, bool myTeamOnly, const String& conflictId,
                                          Callback<int64_t> callback) = 0;
    virtual void GetDonationTop(const String& conflictId, const String& team, int32_t page, int32_t pageSize,
                                Page callback) = 0;
    virtual void GetWinPointsTopMyPosition(const String& userId, bool myTeamOnly, const String& conflictId,
                                           Callback<int64_t> callback) = 0;
    virtual void GetWinPointsTop(const String& conflictId, const String& teamId, int32_t page, int32_t pageSize,
                                 Page callback) = 0;
};

struct IConflictResults {
    virtual ~IConflictResults() = default;
    virtual void GetResult(const String& conflictId, Callback<Ref<S::ConflictResult>> callback) = 0;
};

// Points are asked for by team, but placed in the name of a player.
struct IPointOfInterest {
    virtual ~IPointOfInterest() = default;
    virtual void GetTeamPointsOfInterest(const String& conflictId, const String& teamId,
                                         Callback<List<Ref<PointOfInterest>>> callback) = 0;
    // Here `poiId` names the point and `nodeId` the place on the map. The callback's bool is the
    // whole answer, so a refusal comes without a reason.
    virtual void DeployPointOfInterest(const String& conflictId, const String& playerId, const String& team,
                                       int32_t nodeId, const String& poiId, Callback<bool> callback) = 0;
};

struct IDebug {
    virtual ~IDebug() = default;
    virtual void AddTime(int32_t secondsToAdd, Callback<> callback) = 0;
    // The two overloads differ only in their first parameter, an id or a whole definition.
    // Overloads cannot share a number on the wire, so each has its own below, 801 and 802.
    virtual void StartConflict(const String& id, Callback<String> callback) = 0;
    virtual void StartConflict(const Ref<GlobalConflictState>& prototype, Callback<String> callback) = 0;
    virtual void ListConflictPrototypes(Callback<List<String>> callback) = 0;
};

// Gathers one implementation of each interface. The references start out empty, so whoever builds
// this must fill in those that will be used.
struct GlobalConflictApi {
    Ref<IConflictsSchedule> ConflictsScheduleApi;
    Ref<IPlayers> PlayersApi;
    Ref<IDonationStage> DonationApi;
    Ref<IBattle> BattleApi;
    Ref<ILeaderboards> LeaderboardsApi;
    Ref<IConflictResults> ConflictResultsApi;
    Ref<IPointOfInterest> PointOfInterestApi;
    Ref<IDebug> DebugApi;
};

// Each service has a hundred of its own, from 100 to 800, and its calls count up from there. Both
// ends must agree on these numbers, so a new call takes the next free one and existing ones stay
// as they are.
struct GlobalConflictApiTypes {
    struct ConflictsSchedule {
        static constexpr int32_t GetCurrentConflict = 100;
    };
    struct Players {
        // The order differs from that of the interface: `SetName` is declared first there but has
        // the last number, 203. The numbers must not be derived from the order of declaration.
        static constexpr int32_t Register = 200, GetPlayer = 201, GetTeamPlayersStat = 202, SetName = 203;
    };
    struct DonationStage {
        static constexpr int32_t Donate = 300;
    };
    struct Battle {
        static constexpr int32_t RegisterBattleResult = 400;
    };
    struct Leaderboards {
        static constexpr int32_t GetDonationTopMyPosition = 500, GetDonationTop = 501, GetWinPointsTopMyPosition = 502,
                                 GetWinPointsTop = 503;
    };
    struct ConflictResults {
        static constexpr int32_t GetResult = 600;
    };
    struct PointsOfInterest {
        // 701 stands for `DeployPointOfInterest`; only the constant's name has the ending "Async".
        static constexpr int32_t GetTeamPointsOfInterest = 700, DeployPointOfInterestAsync = 701;
    };
    struct Debug {
        static constexpr int32_t AddTime = 800, StartConflictById = 801, StartConflictByProto = 802,
                                 ListConflictPrototypes = 803;
    };
};

} // namespace ServerShared::GlobalConflict
