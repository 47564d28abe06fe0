// Standing events, each with a ladder of rewards that points fill. What a claimed step had too much goes to the next
// one; the last step can be earned again and again. Also what the screens remember of adverts watched for points.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/PirateBoxResult.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/BattleDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

class SubmarineRouletteModule;

struct EventProgressInfo {
    int32_t CurrentScoreTowardsReward = 0;
    int32_t NeedScoreForReward = 0;
};

class GameModeEventModule : public SharedLogicModule<GameModeEventState> {
public:
    ScheduledAction<int32_t, String, String> OnPointEarned; // amount, source, item id
    ScheduledAction<int32_t, String> OnPointSpent;          // amount, step
    ScheduledAction<> OnPointChanged;

    bool HasUnclaimedEventReward(const String& eventId) const { return !!FirstStep(eventId, true); }
    bool HasAnyUnclaimedReward() const;
    bool HasClaimedAllRewardsForThisEvent(const String&) const { return false; }
    EventProgressInfo GetProgressInfoTowardsNextReward(const String& eventId) const;
    String GetChestIdForCurrentEvent(const String& eventId) const;
    int64_t GetLastAdsDate(const String& eventId) const;
    int32_t GetAdsWatchedInThisDayTimes(const String& eventId) const;

    void AddScore(String eventId, int32_t ammount, String source, String itemId);
    void UpdateCooldownTimestamp(String eventId, int64_t cooldownTimeTicks);
    void UpdateThisDayShowTimes(String eventId, int32_t times);
    Ref<PirateBoxResult> ClaimEventReward(String eventId, String eventType);
    void UpdateState();

private:
    int32_t PointsOf(const String& stepId) const {
        return State->ScoreTowardsReward ? State->ScoreTowardsReward.GetOr(stepId, 0) : 0;
    }
    Ref<GameModeEventRewardsDef> FirstStep(const String& eventId, bool completed) const; // of those not claimed
    Ref<GameModeEventRewardsDef> PresentStep(const String& eventId) const;
    void FinishStep(const Ref<GameModeEventRewardsDef>& step);

    Service<List<Ref<GameModeEventRewardsDef>>> _eventRewardsDefs;
    Service<List<Ref<GameModeEventDef>>> _eventDefs;
    Service<List<Ref<PirateBoxDef>>> _pirateBoxDefs;
    Service<SubmarineRouletteModule> _submrarineRouletteModule;
};
