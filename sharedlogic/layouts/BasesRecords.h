// Bases, their missions and the boats that lie there.
#pragma once

#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/layouts/Types.h"

// A mission that a base offers. Its lockers say which boats may go.
RECORD(S, MissionInfo, (1, Id, String), (2, InitTimestamp, int64_t), (3, MissionLevel, int32_t),
       (7, WeightLocker, String), (8, FractionLocker, String), (9, TierLocker, String), (10, Duration, int32_t),
       (11, Power, int32_t), (12, MaxBoatsSlots, int32_t), (13, BonusReward, Ref<ChestsRewardDef>))

// A mission under way with the boats sent on it. Duration: hours.
RECORD(S, MissionInProgressInfo, (4, MissionId, String), (6, FinishTimestamp, int64_t),
       (7, RuzivevedoOnMission, List<Ref<SubmarineItem>>), (8, MissionLevel, int32_t), (9, Duration, int32_t),
       (10, Power, int32_t), (11, BonusReward, Ref<ChestsRewardDef>))

RECORD(S, BaseInfo, (5, Id, String), (6, Level, int32_t), (8, ActiveMissionInfos, List<MissionInfo>),
       (9, MissionDailyPool, List<MissionInfo>), (10, MissionInProgressList, List<MissionInProgressInfo>),
       (11, NextMissionTimestamp, int64_t), (12, PoolRefreshTimestamp, int64_t), (13, MissionMarkIds, List<String>),
       (16, AvailableBoatsList, List<Ref<SubmarineItem>>), (17, BaseSlotsSubItems, List<Ref<SubmarineItem>>),
       (18, TransferedNotClaimedSubs, List<Ref<SubmarineItem>>))

RECORD(TavrinLib::SharedLogic::Modules, BasesState, (4, AvailableBasesInfoList, List<BaseInfo>),
       (5, RerollCurrentTimes, int32_t), (6, RerollTimestamp, int64_t))
