// What other players see of a player.
#pragma once

#include "sharedlogic/layouts/Types.h"

RECORD(ServerShared::PlayerProfile, Achievement, (0, Time, DateTime), (1, DefId, String), (2, SlotId, int32_t))

RECORD(ServerShared::PlayerProfile, PlayerTitle, (0, Time, DateTime), (1, DefId, String))

// The statistics are open maps, whose keys the writer and the reader agree on.
RECORD(ServerShared::PlayerProfile, ProfileDTO, (0, PlayerId, Guid), (1, UpdateTime, Now),
       (2, Achievements, Made<List<Ref<Achievement>>>), (3, Title, Ref<PlayerTitle>),
       (4, StrStats, Made<Map<String, String>>), (5, IntStats, Made<Map<String, int64_t>>), (6, IsBot, bool),
       (7, Nick, String), (8, Avatar, String), (9, Country, String), (10, Level, int32_t),
       (11, Expiry, Starts<DateTime, DateTime::MaxTicks>), (12, CreatedBy, Guid), (13, Version, int32_t),
       (14, BinStats, Made<Map<String, Bytes>>))

RECORD(ServerShared::PlayerProfile, ProfileDTOArray, (0, Array, List<Ref<ProfileDTO>>))
