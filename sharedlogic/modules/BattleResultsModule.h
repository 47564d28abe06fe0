// The end of every battle's road: keeps results until their rewards are claimed, completes them with the game server's
// figures, computes and grants the rewards, and counts battles by mode and boat. BattleRewards.cpp holds the formulas.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/BattleRecords.h"
#include "sharedlogic/tables/BattleDefs.h"
#include "sharedlogic/tables/FleetDefs.h"

// Names suffice here, since these modules appear just as parameters of Service members.
class CampaignGameModeModule;
class ExperienceModule;
class FriendsModule;
class GameModeEventModule;
class LeaguesModule;
class MoneyModule;
class PremiumModule;
class RuzivevedoModule;
class SubmarineQuests;
class VeridirozOzovodedAvizuz;

// Only the game server has one: it knows whether a match ended as a client was told.
class IMatchInfo : public Referable {
public:
    virtual ~IMatchInfo() = default;
    // A false answer makes MatchEnd throw before it changes the result.
    virtual bool Validate(const String& matchId, MatchResult result, const String& playerId) = 0;
};

// The queries and calculations are const. State changes in the commands, while FullBattleReward
// without an argument fills a cache outside the state.
class BattleResultsModule : public SharedLogicModule<BattleResultsModuleState> {
public:
    // Scheduled by ClaimReward once the rewards are granted and the result is marked, just before
    // it is taken from the list.
    ScheduledAction<> OnBattleResultClaimed;
    // Raised at the end of RegisterResult, when the battle and a win are already counted. A
    // repeated report of a stored match does not raise it.
    Event<Ref<BattleResult>> OnBattleResultInternal;
    // Raised after the result has left the state, so listeners must use the argument: a search by
    // match id finds nothing.
    Event<Ref<BattleResult>> OnBattleResultCliamedInternal;

    // May be null as long as nothing was registered, so test it before walking it.
    const List<Ref<BattleResult>>& Results() const { return State->BattleResults; }
    Ref<BattleResult> Result() const; // the latest that waits to be claimed
    // This query and the next ask about unclaimed results with a closed room and differ in
    // Finished alone. A result whose room is open satisfies neither.
    bool HasUnregisterResultNoFinish() const { return HasWaiting(false); }
    bool HasUnregisterResultIsFinish() const { return HasWaiting(true); }
    // Not const because it may fill the cache. The reference is to that cache, so its contents
    // change with the next GiveRewards.
    const Map<String, float>& FullBattleReward();
    Map<String, float> FullBattleReward(const BattleResult& result) const; // of one that need not be the latest
    int32_t BattlesCount() const;
    int32_t BattleWinCount() const;
    int32_t BattlesCountByRoundType(RoundType roundType) const;
    int32_t BattlesWinCountByRoundType(RoundType roundType) const;
    Ref<TaggedBattleStat> MostPlayedSubmarine() const;
    float GetBuffCoeff(const String& mechanicTag) const;
    Ref<ConsumableModuleDef> TryGetEmblem(const String& mechanicTag) const;

    void RegisterResult(Ref<BattleResult> battleResult);
    void MatchEnd(Ref<S::MatchEnd> matchEnd);
    void GiveRewards(String matchId);
    void ClaimReward(String matchId);

    // GiveRewards stores the results of these first four calculations, using the row of the
    // player's present level. ClaimReward pays the stored figures and does not calculate again.
    int32_t CalculateExperience(const BattleRewardDef& row, const BattleResult& result) const;
    int32_t CalculateMoney(const BattleRewardDef& row, const BattleResult& result) const;
    int32_t CalculateTrophies(const BattleResult& result) const;
    int32_t CalculateEventScore(const BattleResult& result) const;
    Decimal CalculateWeightExpKoeff(const BattleRewardDef& row, const BattleResult& result, Decimal factor) const;
    Decimal CalculateWeightMoneyKoeff(const BattleRewardDef& row, const BattleResult& result, Decimal factor) const;
    Decimal CalculateWeightTrophyKoeff(const BattleResult& result, Decimal factor) const;
    // What each part of the rewards comes from, in the order in which the screen lists them.
    Map<String, float> GetFullRewards(const BattleRewardDef& row, const BattleResult& result) const;

private:
    bool HasWaiting(bool finished) const;
    // Null for an unknown match, on which the later commands return quietly. RegisterResult uses
    // it to spot duplicates.
    Ref<BattleResult> FindResult(const String& matchId) const;
    Ref<BattleRewardDef> PresentRow() const;
    // The result is not const because a daily bonus, if the boat has one, is written to its
    // DailyReward.
    void CountWin(BattleResult& result, const Ref<SubmarineItem>& boat);
    void SettleOutcome(BattleResult& result, const S::MatchEnd& end, const Map<String, String>& extra);
    void ReportWin(const SubmarineDef& boat);
    void ApplyFigures(PlayerScores& line, const Map<String, String>& extra) const;

    bool IsEventMatch(const BattleResult& result) const;
    float CampaignShare(const BattleResult& result, int32_t allowance) const;
    Decimal BaseExperience(const BattleRewardDef& row, const BattleResult& result) const;
    Decimal Performance(const BattleRewardDef& row, const BattleResult& result) const;
    Decimal ModulesShare(const BattleRewardDef& row, const BattleResult& result) const;
    Decimal ExperienceBase(const BattleRewardDef& row, const BattleResult& result) const;
    Decimal MoneyBase(const BattleRewardDef& row, const BattleResult& result) const;
    Decimal TrophyBase(const BattleResult& result) const;
    Decimal BattleKoeffExp(const BattleResult& result) const;
    Decimal BattleKoeffMoney(const BattleResult& result) const;
    RuzivevedOtats BoatStats(const BattleResult& result) const;

    // Null means not worked out yet.
    Map<String, float> _fullBattleReward = nullptr; // of the latest result; not part of the state

    // Keyed by the level written as text.
    Service<Map<String, Ref<BattleRewardDef>>> _battleRewardDefDict;
    Service<Map<String, Ref<ConsumableModuleDef>>> _consumableModuleDefDict;
    // Rows are searched by ModuleId, and a module need not have one.
    Service<List<Ref<ConsumableModuleBuffDef>>> _consumableModuleBuffDefs;
    // Keyed by a boat's ItemId.
    Service<Map<String, Ref<SubmarineDef>>> _submarineDefDict;
    Service<List<Ref<SurviveModeRewardsDef>>> _surviveModeRewardsDefs;
    Service<Map<int32_t, Ref<SurviveModeRewardsDef>>> _surviveModeRewardsDefsDict;
    Service<Map<String, Ref<GameModeEventDef>>> _gameModeEventDefDict;
    Service<MoneyModule> _moneyModule;
    Service<ExperienceModule> _experienceModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<PremiumModule> _premiumModule;
    Service<LeaguesModule> _leaguesModule;
    Service<SubmarineQuests> _questModule;
    Service<VeridirozOzovodedAvizuz> _settingsModule;
    Service<CampaignGameModeModule> _campaignGameModeModule;
    Service<GameModeEventModule> _gameModeEventModule;
    Service<FriendsModule> _friendsModule;
    // May be null, and MatchEnd then takes the reported outcome without a check.
    Service<IMatchInfo> _matchInfo;
};
