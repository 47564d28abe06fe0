// Ties the battle's own types to the room service. Header only, since the state engine stands without rooms: include it
// where both are linked, in the client and the servers.
#pragma once

#include "battlerules/CustomTypes.h"
#include "rooms/Value.h"

// Call it once at start-up; again does no harm. Whoever lacks a type cannot read what others send.
inline void RegisterBattleTypes() {
    rooms::RegisterType<BotPlayerScores>('B', &BotPlayerScores::Serialize, &BotPlayerScores::Deserialize);
    rooms::RegisterType<Keldrath::TeamAssigment>('T', &Keldrath::TeamAssigment::Serialize,
                                                 &Keldrath::TeamAssigment::Deserialize);
    rooms::RegisterType<List<int32_t>>('L', &ListIntSerializer::Serialize, &ListIntSerializer::Deserialize);
    rooms::RegisterType<VelkarisPlugin::DataTypes::PlayerState>('S', &PlayerStateSerializer::SerializePlayerState,
                                                                &PlayerStateSerializer::DeserializePlayerState);
}
