// The calendar of events that are open every year from a fixed day on, and what the screens remember of them: the last
// one that the player was told about, and how many of its battles were fought today.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/BattleDefs.h"

class MoneyModule;

class PeriodicEventsModule : public SharedLogicModule<PeriodicEventsModuleState> {
public:
    static constexpr int32_t DailyLimit = 3;

    ScheduledAction<int32_t> OnDailyCounterChanged;

    const String& LastNotifiedEventId() const { return State->LastNotifiedEventId; }
    DateTime LastPlayDateTime() const { return DateTime(State->LastPlayTimestamp); }
    int32_t DailyCounter() const { return State->DailyCounter; }
    Ref<PeriodicEventScheduleDef> GetActiveEvent(DateTime now) const;
    Ref<PeriodicEventScheduleDef> GetNextEvent(DateTime now, DateTime& startsOn) const;
    Ref<PeriodicEventScheduleDef> GetRelevantEventDef(DateTime now, const String& eventId) const; // open, else next
    DateTime GetEndDate(DateTime now, const String& defId) const;
    bool NewEventHasStartedSinceLastSession(DateTime now) const;
    bool DailyLimitReached(DateTime now) const;
    bool IsPeriodicEvent(const String& gameModeEventId) const;

    void SetEventIdNotified(String eventId) { State->LastNotifiedEventId = eventId; }
    void SetEventDailyCounter(int32_t count);
    void BuyResetEventDailyCount(MoneyType currencyType, int32_t amount);
    void SetLastEventPlayTimestamp(int64_t ticks) { State->LastPlayTimestamp = ticks; }
    void ResetDailyCounter() { SetEventDailyCounter(0); }

private:
    Service<List<Ref<PeriodicEventScheduleDef>>> _scheduleDefs;
    Service<Map<String, Ref<PeriodicEventScheduleDef>>> _scheduleDefDict;
    Service<MoneyModule> _moneyModule;
};
