// The persisted player: one document that holds the state of every module as bytes.
#pragma once

#include "sharedlogic/layouts/BattleRecords.h"
#include "sharedlogic/layouts/Types.h"

// UserId: the player's GUID. ModulesDict: each module's state under the module's class name. Version: migration level.
RECORD(S, UserProfile, (1, UserId, Bytes), (2, CommandSerialNumber, int32_t),
       (3, ModulesDict, Made<Map<String, Bytes>>), (4, Version, int32_t), (5, SerializationVersion, int32_t),
       (6, SharedLogicVersion, uint32_t))

RECORD(S, IntKeyPair, (1, Key, String), (2, Value, int32_t))

RECORD(S, StringKeyPair, (1, Key, String), (2, Value, String))

// The save format of older clients. The maps at the end travel as the two lists of pairs: call BeforeSerialize before
// writing and AfterDeserialize after reading.
RECORD(S, LegacyUserProfile, (1, UnlockedLockers, Made<List<String>>), (2, SpottedItems, Made<List<String>>),
       (3, Ingame, int32_t), (4, Real, int32_t), (5, RealInapp, int32_t), (6, IngameInapp, int32_t),
       (7, OwnedProperty, Made<List<String>>), (8, UserId, Bytes), (9, CommandSerialNumber, int32_t),
       (10, Version, int32_t), (11, _ints, Made<List<Ref<IntKeyPair>>>), (12, _strings, Made<List<Ref<StringKeyPair>>>),
       (14, RandomSeed, int32_t), (16, BattleResults, Made<List<Ref<BattleResult>>>),
       (NoKey, Ints, Made<Map<String, int32_t>>), (NoKey, Strings, Made<Map<String, String>>))

namespace S {
void BeforeSerialize(LegacyUserProfile& profile);
void AfterDeserialize(LegacyUserProfile& profile);
} // namespace S

RECORD(S, ModuleData, (0, ModuleName, String), (1, Data, Bytes))

// The state of a module that consists of named sub-modules.
RECORD(TavrinLib::SharedLogic::Modules, CompositeModuleState, (0, ModulesDict, Made<Map<String, Bytes>>))

RECORD(TavrinLib::SharedLogic::Modules, EmptyState)
