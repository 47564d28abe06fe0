/*
 * Works out from yearly schedule rows which event is open, which comes next and when it ends, and
 * keeps the player's daily battle count. The free functions turn a row and a year into a window of
 * dates, and the queries build on them with the time the caller passes in. The count and the time
 * of the last play are stored by separate commands, and DailyLimitReached reads them together.
 */
#include "sharedlogic/modules/PeriodicEventsModule.h"

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/MoneyModule.h"

MODULE(PeriodicEventsModule)
BIND_COMMAND(PeriodicEventsModule, SetEventIdNotified)
BIND_COMMAND(PeriodicEventsModule, SetEventDailyCounter)
BIND_COMMAND(PeriodicEventsModule, BuyResetEventDailyCount)
BIND_COMMAND(PeriodicEventsModule, SetLastEventPlayTimestamp)

namespace {

// A day that a year lacks, such as 29 February, becomes the month's last.
DateTime WindowStart(const PeriodicEventScheduleDef& row, int year) {
    DateTime month(year, row.DateStartMonth, 1);
    int days = (month.AddMonths(1) - month).Days();
    return month.AddDays(std::clamp(row.DateStartDay, 1, days) - 1);
}

DateTime WindowEnd(const PeriodicEventScheduleDef& row, int year) {
    return WindowStart(row, year).AddDays(row.DayLength);
}

// The year whose window is open, or 0. One that began last year may reach into this one.
int OpenYear(const PeriodicEventScheduleDef& row, DateTime now) {
    for (int year : {now.Year(), now.Year() - 1})
        if (WindowStart(row, year) <= now && now <= WindowEnd(row, year)) return year;
    return 0;
}

// The result lies strictly after now: an event that starts at this very moment, or is already
// open, gives next year's start.
DateTime NextStart(const PeriodicEventScheduleDef& row, DateTime now) {
    DateTime start = WindowStart(row, now.Year());
    return now >= start ? WindowStart(row, now.Year() + 1) : start;
}

} // namespace

Ref<PeriodicEventScheduleDef> PeriodicEventsModule::GetActiveEvent(DateTime now) const {
    return _scheduleDefs->Find([now](const Ref<PeriodicEventScheduleDef>& row) { return OpenYear(*row, now) != 0; });
}

Ref<PeriodicEventScheduleDef> PeriodicEventsModule::GetNextEvent(DateTime now, DateTime& startsOn) const {
    Ref<PeriodicEventScheduleDef> next;
    startsOn = {};
    for (const Ref<PeriodicEventScheduleDef>& row : *_scheduleDefs) {
        DateTime start = NextStart(*row, now);
        // The test of next lets the first row in while startsOn is still the default. On equal
        // starts the earlier row stays. An empty table returns null and leaves startsOn at the
        // default.
        if (next && start >= startsOn) continue;
        next = row;
        startsOn = start;
    }
    return next;
}

Ref<PeriodicEventScheduleDef> PeriodicEventsModule::GetRelevantEventDef(DateTime now, const String& eventId) const {
    Ref<PeriodicEventScheduleDef> next;
    // Several rows may share one event id. An open one wins at once; otherwise the row that starts
    // soonest is kept, and null means that no row has this id.
    for (const Ref<PeriodicEventScheduleDef>& row : *_scheduleDefs) {
        if (row->EventId != eventId) continue;
        if (OpenYear(*row, now)) return row;
        if (!next || NextStart(*row, now) < NextStart(*next, now)) next = row;
    }
    return next;
}

DateTime PeriodicEventsModule::GetEndDate(DateTime now, const String& defId) const {
    Ref<PeriodicEventScheduleDef> row = _scheduleDefDict->At(defId);
    // For an open row the year must be that of its start, as the window may have begun last year.
    // A closed one gives its coming end: for 7 days from 1 March, that is 8 March of this year
    // when asked in February, and of next year when asked in June.
    if (int year = OpenYear(*row, now)) return WindowEnd(*row, year);
    DateTime end = WindowEnd(*row, now.Year());
    return now > end ? WindowEnd(*row, now.Year() + 1) : end;
}

// Compares ids, not times, so it stays true during an event until SetEventIdNotified stores that
// event's id.
bool PeriodicEventsModule::NewEventHasStartedSinceLastSession(DateTime now) const {
    Ref<PeriodicEventScheduleDef> active = GetActiveEvent(now);
    return (active ? active->EventId : String()) != State->LastNotifiedEventId;
}

bool PeriodicEventsModule::DailyLimitReached(DateTime now) const {
    // Nothing here resets the counter when a day passes. An old count of 3 simply stops mattering
    // once a day or more lies between the last play and now.
    return Calendar::Since(State->LastPlayTimestamp, now).Days() <= 0 && State->DailyCounter >= DailyLimit;
}

bool PeriodicEventsModule::IsPeriodicEvent(const String& gameModeEventId) const {
    return _scheduleDefs->Any(
        [&](const Ref<PeriodicEventScheduleDef>& row) { return row->EventId == gameModeEventId; });
}

void PeriodicEventsModule::SetEventDailyCounter(int32_t count) {
    State->DailyCounter = count;
    OnDailyCounterChanged.Schedule(count);
}

// The price comes with the command, so it must not pay the player nor overdraw.
void PeriodicEventsModule::BuyResetEventDailyCount(MoneyType currencyType, int32_t amount) {
    if (amount < 0 || !_moneyModule->EnoughMoney(currencyType, amount)) return;
    _moneyModule->Spend(currencyType, amount, "ResetPeriodicEvent", "None");
    // Goes through SetEventDailyCounter, so that listeners are told of the 0. The time of the last
    // play stays as it was.
    ResetDailyCounter();
}
