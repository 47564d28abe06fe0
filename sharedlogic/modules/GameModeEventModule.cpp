/*
 * Moves points up a ladder of reward steps for each event. AddScore puts points on the step that
 * PresentStep picks, ClaimEventReward opens the chest of a completed step, and FinishStep marks it
 * claimed and carries the surplus on. FirstStep is the base of it all: it reads the claimed list
 * and the scores and finds the lowest step that is, or is not, complete. The advert times and
 * counts are kept apart and do not affect the points.
 */
#include "sharedlogic/modules/GameModeEventModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"

MODULE(GameModeEventModule)
BIND_COMMAND(GameModeEventModule, AddScore)
BIND_COMMAND(GameModeEventModule, UpdateCooldownTimestamp)
BIND_COMMAND(GameModeEventModule, UpdateThisDayShowTimes)
BIND_COMMAND(GameModeEventModule, ClaimEventReward)

void GameModeEventModule::UpdateState() {
    // States may come without these containers. AddScore calls this before it writes a score, and
    // FinishStep counts on both being there.
    if (!State->ScoreTowardsReward) State->ScoreTowardsReward = {};
    if (!State->ClaimedEventRewards) State->ClaimedEventRewards = {};
}

// Picks by lowest Order, not by place in the table; of two steps with the same Order the earlier
// row wins. Null when no unclaimed step fits.
Ref<GameModeEventRewardsDef> GameModeEventModule::FirstStep(const String& eventId, bool completed) const {
    Ref<GameModeEventRewardsDef> first;
    for (const Ref<GameModeEventRewardsDef>& step : *_eventRewardsDefs) {
        if (step->EventId != eventId || (State->ClaimedEventRewards && State->ClaimedEventRewards.Contains(step->Id)))
            continue;
        // A step without a score entry is never complete, even if it needs 0 points.
        bool done = State->ScoreTowardsReward && State->ScoreTowardsReward.Has(step->Id) &&
                    PointsOf(step->Id) >= step->ScoreNeeded;
        if (done == completed && (!first || step->Order < first->Order)) first = step;
    }
    return first;
}

Ref<GameModeEventRewardsDef> GameModeEventModule::PresentStep(const String& eventId) const {
    Ref<GameModeEventRewardsDef> completed = FirstStep(eventId, true);
    // A completed step stays the present one until it is claimed, so new points pile up on it as
    // surplus and do not start the next step.
    return completed ? completed : FirstStep(eventId, false);
}

bool GameModeEventModule::HasAnyUnclaimedReward() const {
    return _eventDefs->Any([this](const Ref<GameModeEventDef>& event) { return HasUnclaimedEventReward(event->Id); });
}

EventProgressInfo GameModeEventModule::GetProgressInfoTowardsNextReward(const String& eventId) const {
    Ref<GameModeEventRewardsDef> step = PresentStep(eventId);
    // The score may be higher than the need while a completed step waits. Without a step both
    // numbers are 0.
    return step ? EventProgressInfo{PointsOf(step->Id), step->ScoreNeeded} : EventProgressInfo();
}

String GameModeEventModule::GetChestIdForCurrentEvent(const String& eventId) const {
    Ref<GameModeEventRewardsDef> step = PresentStep(eventId);
    return step ? step->ChestId : String("");
}

int64_t GameModeEventModule::GetLastAdsDate(const String& eventId) const {
    return State->LastTimeAdsTimestamp ? State->LastTimeAdsTimestamp.GetOr(eventId, 0) : 0;
}

int32_t GameModeEventModule::GetAdsWatchedInThisDayTimes(const String& eventId) const {
    return State->AdsWatchedInThisDayTimes ? State->AdsWatchedInThisDayTimes.GetOr(eventId, 0) : 0;
}

void GameModeEventModule::AddScore(String eventId, int32_t ammount, String source, String itemId) {
    // Scores cannot be lowered this way: zero and negative amounts end here, before any listener
    // is told.
    if (ammount < 1) return;
    UpdateState();
    // If the event has no step to fill, the points are stored nowhere, yet the two actions below
    // are still scheduled.
    if (Ref<GameModeEventRewardsDef> step = PresentStep(eventId))
        State->ScoreTowardsReward.Set(step->Id, PointsOf(step->Id) + ammount);
    OnPointEarned.Schedule(ammount, source, itemId);
    OnPointChanged.Schedule();
}

void GameModeEventModule::UpdateCooldownTimestamp(String eventId, int64_t cooldownTimeTicks) {
    if (!State->LastTimeAdsTimestamp) State->LastTimeAdsTimestamp = {};
    State->LastTimeAdsTimestamp.Set(eventId, cooldownTimeTicks);
}

// Replaces the stored count, so the caller passes the new total and not an increase.
void GameModeEventModule::UpdateThisDayShowTimes(String eventId, int32_t times) {
    if (!State->AdsWatchedInThisDayTimes) State->AdsWatchedInThisDayTimes = {};
    State->AdsWatchedInThisDayTimes.Set(eventId, times);
}

// A box that is still cooling down leaves the step unclaimed, so that the player may come again.
Ref<PirateBoxResult> GameModeEventModule::ClaimEventReward(String eventId, String eventType) {
    Ref<GameModeEventRewardsDef> step = FirstStep(eventId, true);
    // The chest named by the step must be in the box table; otherwise nothing is opened and the
    // step stays claimable.
    if (!step || !_pirateBoxDefs->Any([&](const Ref<PirateBoxDef>& box) { return box->Id == step->ChestId; }))
        return nullptr;
    Ref<PirateBoxResult> opened = _submrarineRouletteModule->OpenPirateBox(step->ChestId, eventType);
    // Finishing comes after opening, so a failed opening costs no points.
    if (opened) FinishStep(step);
    return opened;
}

// A step that needs 100 and holds 130 is closed at 100, and the next one gets the other 30 on top
// of what it has.
void GameModeEventModule::FinishStep(const Ref<GameModeEventRewardsDef>& step) {
    int32_t surplus = PointsOf(step->Id) - step->ScoreNeeded;
    Ref<GameModeEventRewardsDef> next;
    // The nearest higher Order within the same event; gaps in the numbering do no harm.
    for (const Ref<GameModeEventRewardsDef>& other : *_eventRewardsDefs)
        if (other->EventId == step->EventId && other->Order > step->Order && (!next || other->Order < next->Order))
            next = other;
    // The last step is not marked claimed, which is what lets it be earned again. With 250 points
    // and a need of 100 it keeps 150 and can be claimed once more at once.
    if (!next) return State->ScoreTowardsReward.Set(step->Id, std::max(0, surplus));
    // From here on FirstStep passes this step over, so the next one becomes the present step.
    State->ClaimedEventRewards.Add(step->Id);
    State->ScoreTowardsReward.Set(step->Id, step->ScoreNeeded);
    State->ScoreTowardsReward.Set(next->Id, PointsOf(next->Id) + surplus);
    OnPointSpent.Schedule(step->ScoreNeeded, step->Id);
    OnPointChanged.Schedule();
}
