#include "sharedlogic/modules/SubmarineQuestEvents.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/SubmarineQuests.h"

MODULE(SubmarineQuestEvents, QuestEventsModule)
BIND_COMMAND(SubmarineQuestEvents, EventRewardClaimed)

int32_t SubmarineQuestEvents::GetEventQuestCount() const {
    int32_t group = GetQuestGroupfromIndex(), count = 0;
    for (const Ref<QuestDef>& def : *_questDefs)
        if (def->QuestClass == QuestClass::Weekly && def->QuestGroupIndex == group) ++count;
    return count;
}

int32_t SubmarineQuestEvents::GetEventQuestCountComplited() const {
    int32_t group = GetQuestGroupfromIndex(), count = 0;
    for (const Ref<QuestDef>& def : _questModule->ComplitedQuestByClass(QuestClass::Weekly))
        if (def->QuestGroupIndex == group) ++count;
    return count;
}

Ref<PirateBoxDef> SubmarineQuestEvents::GetEventBox(const Ref<QuestEventDef>& def) const {
    return _pirateBoxDefs->Find([&](const Ref<PirateBoxDef>& box) { return box->Id == def->ChestId; });
}

// The quests of the week that ends are gone by now, so only a group without any is ever recorded.
void SubmarineQuestEvents::CheckUnclamedReward(int32_t weekIndex) {
    if (!State->UnclamedEvent) State->UnclamedEvent = {};
    if (State->CliamReward || !IsComplitedEvent() || State->UnclamedEvent.Contains(weekIndex)) return;
    State->UnclamedEvent.Add(weekIndex);
}
