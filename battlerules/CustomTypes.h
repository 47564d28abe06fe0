// The battle's own types that travel through a room: in properties, events and calls. `RegisterBattleTypes` in
// RoomTypes.h makes a client or server know them all.
#pragma once

#include "battlerules/BotPlayerScores.h"
#include "sharedlogic/layouts/PluginRecords.h"

ENUM_HERE(TeamId, TEAM_A, TEAM_B, TEAM_UNDEFINED)

namespace Keldrath {
struct TeamAssigment {
    int32_t PhotonViewId = 0;
    TeamId Team = TeamId::TEAM_A;

    static constexpr size_t classSize = 6;
    static Bytes Serialize(const TeamAssigment& assignment);
    static TeamAssigment Deserialize(std::span<const uint8_t> bytes); // FormatError unless there are 6
};
} // namespace Keldrath

namespace ListIntSerializer {
constexpr int MaxCount = 8'190;
Bytes Serialize(const List<int32_t>& list);                // throws for none, and for more than MaxCount
List<int32_t> Deserialize(std::span<const uint8_t> bytes); // FormatError
} // namespace ListIntSerializer

namespace PlayerStateSerializer {
Bytes SerializePlayerState(const VelkarisPlugin::DataTypes::PlayerState& state);
VelkarisPlugin::DataTypes::PlayerState DeserializePlayerState(std::span<const uint8_t> bytes); // FormatError
} // namespace PlayerStateSerializer
