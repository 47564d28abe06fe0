// Changed copies of the bases' records. What is given replaces the field; what is left out keeps it. Lists are shared
// with the record that they came from.
//
//     MissionInProgressInfoExtension::UpdateMissionInfo(mission, {.duration = 4});
#pragma once

#include "sharedlogic/layouts/BasesRecords.h"

#include <optional>

namespace S {

namespace BaseInfoExtension {
struct Changes {
    String id = nullptr;
    std::optional<int32_t> level;
    List<Ref<SubmarineItem>> availableBoatsList = nullptr;
    List<MissionInfo> activeMissionInfos = nullptr, missionDailyPool = nullptr;
    List<MissionInProgressInfo> missionInProgressList = nullptr;
    std::optional<int64_t> nextMissionTimestamp, poolRefreshTimestamp;
    List<String> missionMarkIds = nullptr;
    List<Ref<SubmarineItem>> baseSlotsSubItems = nullptr, transferedNotClaimedSubs = nullptr;
};
BaseInfo UpdateBaseInfo(BaseInfo base, const Changes& changes);
inline BaseInfo Copy(const BaseInfo&, const BaseInfo& oldBaseInfo) { return oldBaseInfo; }
} // namespace BaseInfoExtension

namespace MissionInfoExtension {
struct Changes {
    String id = nullptr;
    std::optional<int64_t> initTimestamp;
    std::optional<int32_t> missionLevel;
    String weightLocker = nullptr, fractionLocker = nullptr, tierLocker = nullptr;
    std::optional<int32_t> duration, power, slots;
    Ref<ChestsRewardDef> bonusReward;
};
MissionInfo UpdateMissionInfo(MissionInfo mission, const Changes& changes);
} // namespace MissionInfoExtension

namespace MissionInProgressInfoExtension {
struct Changes {
    String missionId = nullptr;
    std::optional<int64_t> finishTimestamp;
    List<Ref<SubmarineItem>> ruzivevedoOnMission = nullptr;
    std::optional<int32_t> missionLevel, duration, power;
    Ref<ChestsRewardDef> bonusReward;
};
MissionInProgressInfo UpdateMissionInfo(MissionInProgressInfo mission, const Changes& changes);
} // namespace MissionInProgressInfoExtension

} // namespace S
