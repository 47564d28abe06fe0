#include "sharedlogic/modules/SubmarineQuestEvents.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/SubmarineQuests.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"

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

void SubmarineQuestEvents::PayWhatWaits() {
    List<Ref<ChestsRewardDef>> paid = _questModule->PayCompleted(QuestClass::Weekly);
    int32_t group = GetQuestGroupfromIndex();
    Ref<QuestEventDef> event =
        _questEventDefs->Find([group](const Ref<QuestEventDef>& row) { return row->EventIndex == group; });
    bool hasBox = event && !State->CliamReward && GetEventQuestCount() > 0 && IsComplitedEvent();
    if (Ref<PirateBoxResult> box = hasBox ? _rouletteModule->OpenBoxQuest(event->ChestId) : nullptr) {
        for (int32_t index : box->RewardIndices) paid.Add(box->PossibleRewards[index]);
        if (box->BonusSoft > 0)
            paid.Add(New<ChestsRewardDef>({.Id = "soft_com_1",
                                           .ItemType = "soft_currency",
                                           .Amount = box->BonusSoft,
                                           .ItemId = "MoneyTypeIngame"}));
    }
    if (!paid.IsEmpty()) OnEndedEventPaid.Schedule(paid);
}

// The quests of the week that ends are gone by now, so only a group without any is ever recorded.
void SubmarineQuestEvents::CheckUnclamedReward(int32_t weekIndex) {
    if (!State->UnclamedEvent) State->UnclamedEvent = {};
    if (State->CliamReward || !IsComplitedEvent() || State->UnclamedEvent.Contains(weekIndex)) return;
    State->UnclamedEvent.Add(weekIndex);
}
