/*
 * Lays a set of optional changes over base and mission records. Each update function takes its
 * record by value, hands the fields to TakeGiven one by one and returns the result, so the
 * caller's own record keeps its fields. The two TakeGiven overloads decide what counts as given.
 */
#include "sharedlogic/layouts/BasesExtensions.h"

namespace S {

// For numbers, where 0 is a real value: an empty optional writes the field back to itself, while a
// given level of 0 does replace a 5.
template <class T> static void TakeGiven(T& field, const std::optional<T>& given) { field = given.value_or(field); }
// For strings, lists and references null means left out, so a field cannot be set back to null
// through Changes.
template <class T> static void TakeGiven(T& field, const T& given) {
    if (given != nullptr) field = given;
}

BaseInfo BaseInfoExtension::UpdateBaseInfo(BaseInfo base, const Changes& changes) {
    TakeGiven(base.Id, changes.id);
    TakeGiven(base.Level, changes.level);
    TakeGiven(base.AvailableBoatsList, changes.availableBoatsList);
    TakeGiven(base.ActiveMissionInfos, changes.activeMissionInfos);
    TakeGiven(base.MissionDailyPool, changes.missionDailyPool);
    TakeGiven(base.MissionInProgressList, changes.missionInProgressList);
    TakeGiven(base.NextMissionTimestamp, changes.nextMissionTimestamp);
    TakeGiven(base.PoolRefreshTimestamp, changes.poolRefreshTimestamp);
    TakeGiven(base.MissionMarkIds, changes.missionMarkIds);
    TakeGiven(base.BaseSlotsSubItems, changes.baseSlotsSubItems);
    TakeGiven(base.TransferedNotClaimedSubs, changes.transferedNotClaimedSubs);
    return base;
}

MissionInfo MissionInfoExtension::UpdateMissionInfo(MissionInfo mission, const Changes& changes) {
    TakeGiven(mission.Id, changes.id);
    TakeGiven(mission.InitTimestamp, changes.initTimestamp);
    TakeGiven(mission.MissionLevel, changes.missionLevel);
    TakeGiven(mission.WeightLocker, changes.weightLocker);
    TakeGiven(mission.FractionLocker, changes.fractionLocker);
    TakeGiven(mission.TierLocker, changes.tierLocker);
    TakeGiven(mission.Duration, changes.duration);
    TakeGiven(mission.Power, changes.power);
    TakeGiven(mission.MaxBoatsSlots, changes.slots);
    TakeGiven(mission.BonusReward, changes.bonusReward);
    return mission;
}

// No field is derived from another: {.duration = 4} leaves FinishTimestamp as it was, so a caller
// that needs the two to agree must give both.
MissionInProgressInfo MissionInProgressInfoExtension::UpdateMissionInfo(MissionInProgressInfo mission,
                                                                        const Changes& changes) {
    TakeGiven(mission.MissionId, changes.missionId);
    TakeGiven(mission.FinishTimestamp, changes.finishTimestamp);
    TakeGiven(mission.RuzivevedoOnMission, changes.ruzivevedoOnMission);
    TakeGiven(mission.MissionLevel, changes.missionLevel);
    TakeGiven(mission.Duration, changes.duration);
    TakeGiven(mission.Power, changes.power);
    TakeGiven(mission.BonusReward, changes.bonusReward);
    return mission;
}

} // namespace S
