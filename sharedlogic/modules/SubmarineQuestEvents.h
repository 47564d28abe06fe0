// The weekly events of this game: the box for all quests of the week, and how many of them are done.
#pragma once

#include "sharedlogic/modules/QuestEventsModule.h"

class SubmarineRouletteModule;

class SubmarineQuestEvents : public QuestEventsModule {
public:
    // A week has ended, and what had been earned and not claimed was granted: quests' rewards and the event's box.
    ScheduledAction<List<Ref<ChestsRewardDef>>> OnEndedEventPaid;

    int32_t GetQuestGroupfromIndex() const { return State->WeekIndex % (MaxQuestGroupIndex() + 1); }
    int32_t GetEventQuestCount() const;
    int32_t GetEventQuestCountComplited() const; // complete and claimed
    bool IsComplitedEvent() const { return GetEventQuestCountComplited() >= GetEventQuestCount(); }
    bool IsCliamReward() const { return State->CliamReward; }
    Ref<PirateBoxDef> GetEventBox(const Ref<QuestEventDef>& def) const;

    void EventRewardClaimed() { State->CliamReward = true; }

protected:
    void PayWhatWaits() override;
    void CheckUnclamedReward(int32_t weekIndex) override;

private:
    Service<SubmarineRouletteModule> _rouletteModule;
    Service<List<Ref<QuestEventDef>>> _questEventDefs;
    Service<List<Ref<PirateBoxDef>>> _pirateBoxDefs;
};
