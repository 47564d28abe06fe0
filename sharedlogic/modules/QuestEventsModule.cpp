#include "sharedlogic/modules/QuestEventsModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/RandomModule.h"
#include "sharedlogic/modules/SubmarineQuests.h"

BIND_COMMAND(QuestEventsModule, UpdateEvent)

int32_t QuestEventsModule::GetWeekIndex(DateTime now) {
    int32_t day = now.DayOfYear() - 1;
    int32_t firstWeekday = now.DayOfWeek() - day % 7;
    int32_t offset = (1 - firstWeekday + 14) % 7;
    if (offset != 0 && offset >= 4) offset -= 7;
    if (day >= offset) return (day - offset) / 7 + 1;
    return GetWeekIndex(DateTime(now.Year() - 1, 12, 31)); // the last week of the year before
}

int32_t QuestEventsModule::MaxQuestGroupIndex() const {
    int32_t highest = 0;
    for (const Ref<QuestDef>& def : *_questDefs)
        if (def->QuestClass == QuestClass::Weekly) highest = std::max(highest, def->QuestGroupIndex);
    return highest;
}

void QuestEventsModule::UpdateEvent() {
    int32_t week = EventWeekIndex(CommandTimestamp());
    if (week == State->WeekIndex) return;
    PayWhatWaits();
    _questModule->RemoveQuestByClass(QuestClass::Weekly);
    int32_t group = week % (MaxQuestGroupIndex() + 1);
    List<Ref<QuestDef>> candidates;
    for (const Ref<QuestDef>& def : *_questDefs)
        if (def->QuestClass == QuestClass::Weekly && def->QuestGroupIndex == group) candidates.Add(def);
    for (int32_t added = 0; added < QuestsOnBeginningOfEvent && !candidates.IsEmpty(); ++added) {
        int32_t index = _randomModule->RandomInt(candidates.Count());
        _questModule->AddQuest(New<QuestState>({.Id = candidates[index]->Id, .Timestamp = CommandTimestamp().Ticks()}));
        candidates.RemoveAt(index);
    }
    CheckUnclamedReward(week);
    State->WeekIndex = week;
    State->CliamReward = false;
}
