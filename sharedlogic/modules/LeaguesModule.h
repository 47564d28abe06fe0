// The player's side of the seasonal leagues, whose ladder the game server keeps: the league held, the best one ever,
// and the claiming of a season's rewards.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/layouts/PirateBoxResult.h"
#include "sharedlogic/tables/BattleDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

class RouletteModule;
class SubmarineChestModule;

// Only the game server has one: the league service.
class ILeagueServerModuleApi : public Referable {
public:
    virtual ~ILeagueServerModuleApi() = default;
    virtual Ref<SeasonEndInfo> PullSeasonEndInfo(const Guid& playerId, int32_t season) = 0; // none when there is none
    virtual void Score(const Guid& playerId, int64_t score) = 0;
};

class LeaguesModule : public SharedLogicModule<LeaguesState> {
public:
    Event<int32_t> OnLeagueLevelChangedInternal;

    int32_t CurrentLeagueLevel() const { return State->CurrentLeague; }
    int32_t MaxLeagueLevel() const { return State->MaxLeague; }
    bool IsClaimed(int32_t seasonId) const { return State->ClaimedSeasons && State->ClaimedSeasons.Contains(seasonId); }
    Ref<LeagueDef> GetLeagueDef(int32_t level) const;
    // Of a level that no league has: empty text and 0.
    String GetLeagueName(int32_t level) const;
    float GetUpCoeff(int32_t level) const;
    float GetDownCoeff(int32_t level) const;
    Ref<LeagueRewardDef> GetRewardDef(const Ref<LeagueDef>& leagueDef, int32_t place) const;
    Ref<LeagueRewardDef> GetRewardDef(const Ref<SeasonEndInfo>& seasonEndInfo) const;
    List<Ref<LeagueRewardDef>> GetRewardDefs(int32_t leagueLvl, int32_t lenghtDivision) const; // none without tiers
    Ref<ChestDef> GetRewardChest(const Ref<SeasonEndInfo>& seasonEndInfo) const;
    List<Ref<ChestsRewardDef>> GetLeagueEmblemRewards(const Ref<SeasonEndInfo>& seasonEndInfo) const;

    Ref<PirateBoxResult> ClaimRewards(Ref<SeasonEndInfo> seasonEndInfo);
    Ref<ChestDef> ClaimChest(Ref<SeasonEndInfo> seasonEndInfo);
    void Score(int64_t score);
    void ScoreSL(int64_t score) { Score(score); }

private:
    void MarkClaimed(int32_t season);
    List<Ref<ChestsRewardPoolListDef>> PoolsOf(const Ref<ChestDef>& chest) const;
    void Grant(const Ref<ChestsRewardDef>& reward);

    Service<List<Ref<LeagueDef>>> _leagueDefs;
    Service<List<Ref<LeagueRewardDef>>> _leagueRewardDefs;
    Service<List<Ref<ChestDef>>> _chestDefs;
    Service<List<Ref<ChestsRewardDef>>> _rewardDefs;
    Service<List<Ref<ChestsRewardPoolDef>>> _rewardPoolDefs;
    Service<List<Ref<ChestsRewardPoolListDef>>> _rewardPoolListDefs;
    Service<SubmarineChestModule> _chestModule;
    Service<RouletteModule> _rouletteModule;
    Service<ILeagueServerModuleApi> _leagueServer;
};
