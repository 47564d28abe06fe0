// Weekly events: three quests of one group, which changes with the calendar week. Screens issue UpdateEvent, which
// starts the event of a new week. SubmarineQuestEvents adds the reward and answers for this class too.
#pragma once

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class RandomModule;
class SubmarineQuests;

class QuestEventsModule : public SharedLogicModule<QuestEventsState> {
public:
    static constexpr int32_t QuestsOnBeginningOfEvent = 3;

    // 1 to 53: weeks begin on Monday, the first one has four days of the year at least.
    static int32_t GetWeekIndex(DateTime now);
    // That of the week's Monday, so that a new year does not begin a new event in mid-week.
    static int32_t EventWeekIndex(DateTime now) { return GetWeekIndex(BeginOfEventTimestamp(now)); }
    int32_t SavedWeekIndex() const { return State->WeekIndex; }
    int32_t MaxQuestGroupIndex() const;

    static DateTime BeginOfEventTimestamp(DateTime now) { return Calendar::Week(now); }
    static DateTime EndOfEventTimestamp(DateTime now) { return BeginOfEventTimestamp(now).AddDays(7); }
    static TimeSpan Duration(DateTime now) { return EndOfEventTimestamp(now) - BeginOfEventTimestamp(now); }
    static TimeSpan RemainTime(DateTime now) { return EndOfEventTimestamp(now) - now; }
    static TimeSpan TimeFromEventStart(DateTime now) { return now - BeginOfEventTimestamp(now); }
    static float NormalizedDuration(DateTime now) {
        return static_cast<float>(TimeFromEventStart(now).TotalSeconds() / Duration(now).TotalSeconds());
    }

    void UpdateEvent();

protected:
    virtual void PayWhatWaits() {} // before the event ends
    virtual void CheckUnclamedReward(int32_t) {}

    Service<SubmarineQuests> _questModule;
    Service<List<Ref<QuestDef>>> _questDefs;

private:
    Service<RandomModule> _randomModule;
};
