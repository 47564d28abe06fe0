// The player's quests: counts what other modules report, marks quests complete, pays their rewards once, and puts
// another quest in the place of a finished one. SubmarineQuests is the game's form of it and answers for this class
// too.
#pragma once

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/modules/QuestTypes.h"
#include "sharedlogic/tables/RewardDefs.h"

class RandomModule;

class QuestModule : public SharedLogicModule<QuestModuleState> {
public:
    ScheduledAction<> OnListChanged;
    ScheduledAction<String> OnNewQuest;
    ScheduledAction<String, float> OnQuestCompletedIncrement; // quest, progress
    ScheduledAction<Ref<QuestDef>> OnQuestCompleted;
    ScheduledAction<> OnTimeUpdated;
    ScheduledAction<String> OnQuestError;
    ScheduledAction<TimeSpan> OnRerollFailed;
    ScheduledAction<int32_t> QuestCooldownStarted;
    Event<String> OnQuestCompletedInternal;

    List<Ref<QuestState>> QuestStates() const { return Clone(State->Quests); }
    bool IsQuestInCooldown(DateTime time, const String& questId) const;
    TimeSpan GetCooldown(const QuestState& quest, const QuestDef& def, DateTime time) const {
        return Calendar::Left(quest.Timestamp, TimeSpan(def.CooldownTime * TimeSpan::TicksPerSecond), time);
    }
    bool IsEverydayQuestInCooldown(const Ref<QuestState>& quest) const;
    List<Ref<QuestDef>> ComplitedQuestByClass(const String& questClass) const; // complete and claimed
    bool CompletedQuestsForClass(const String& questClass) const;              // some are complete, not yet claimed
    bool HasActiveQuests(DateTime now) const { return HasCounting(now, nullptr); }
    bool HasQuestsToReroll(DateTime now, const String& questClass) const { return HasCounting(now, questClass); }
    TimeSpan GetTimeFromLastReroll(DateTime now) const { return Calendar::Since(State->LastQuestRerollTimestamp, now); }
    bool IsRerollInCooldown(DateTime now) const { return GetTimeFromLastReroll(now) < RerollCooldown(); }
    bool InQuestReroll() const { return State->QuestRerollCounter >= MaxRerollCounter(); }
    TimeSpan GetTimeToNextReroll(DateTime now) const {
        return Calendar::Left(State->LastQuestRerollTimestamp, RerollCooldown(), now);
    }
    int32_t RerollCounter() const { return State->QuestRerollCounter; }
    TimeSpan GetAdsRevenueX2Cooldown(DateTime now) const {
        return Calendar::Left(State->LastQuestRevenueX2Timestamp, RevenueCooldown(), now);
    }
    virtual bool AnyCompletedQuests() const;
    virtual TimeSpan RerollCooldown() const { return TimeSpan(24, 0, 0); }
    virtual TimeSpan RevenueCooldown() const { return TimeSpan(3, 0, 0); }
    virtual int32_t MaxRerollCounter() const { return 2; }

    void IncrementQuestByTypeSL(String questType, int32_t increment) { IncrementQuestByType(questType, increment); }
    void IncrementQuestById(String questId, int32_t delta);
    void GiveQuestRevenue(String questId, bool doubleRevenue);
    void RemoveQuest(String questId);
    void CleanAbsentQuests();
    void SetAdsRevenueX2TimeStamp() { State->LastQuestRevenueX2Timestamp = CommandTimestamp().Ticks(); }
    void RerollQuest(String questId);
    void QuestWatchAds(String id);

    void IncrementQuestByType(const String& questType, int32_t increment);
    void SyncMissingQuests(); // at every login
    void AdoptFromBefore();   // at every login: quests of profiles from before an update
    void RemoveQuestByClass(const String& questClass);
    // Pays what is complete and waits to be claimed. Gives what that was.
    List<Ref<ChestsRewardDef>> PayCompleted(const String& questClass);
    void ResetQuestByType(const String& questType);
    bool CheckQuestErrors(); // false when a quest without a row was removed
    void AddQuest(const Ref<QuestState>& quest);

    void MakeDefaultState() override;

protected:
    virtual int64_t GetQuestTimestamp(const String&, DateTime time) const { return time.Ticks(); }
    virtual int32_t GetInitialCompleted(const String&) const { return 0; }
    virtual int32_t PlayerLevel() const { return 1; }
    virtual void SetupRevenue(const Ref<QuestState>& quest) = 0; // fixes the rewards when the quest comes
    virtual void GiveRevenue(const Ref<QuestState>& quest, bool doubleRevenue) = 0;

    Ref<QuestDef> DefOf(const Ref<QuestState>& quest) const { return _questDefsDictionary->GetOr(quest->Id, nullptr); }
    Ref<QuestState> FindQuest(const String& questId) const;

    Service<List<Ref<QuestDef>>> _questDefs;
    Service<Map<String, Ref<QuestDef>>> _questDefsDictionary;
    Service<List<Ref<ChestsRewardDef>>> _chestsRewardDefs;
    Service<RandomModule> _randomModule;

private:
    bool IsInCooldown(const Ref<QuestState>& quest, const Ref<QuestDef>& def, DateTime time) const;
    bool HasCounting(DateTime now, const String& questClass) const;
    template <class Test> void Increment(Test test, int32_t increment);
    void CompleteReached(DateTime time);
    void InsertQuest(int32_t index, const Ref<QuestState>& quest);
    void ReplaceQuestOnNewRandom(const String& questId, DateTime time);
};
