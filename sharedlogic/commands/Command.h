// The envelopes in which a command is stored and sent: the command's record lies in a container, the container in a
// stamped command, and commands travel in batches.
#pragma once

#include "sharedlogic/layouts/Types.h"

// Names the record in CommandData by its command id.
RECORD(S, CommandContainer, (1, CommandId, int32_t), (2, DebugInfo, String), (3, CommandData, Document<Bytes>))

// Timestamp: ticks. SerialNumber: one more than that of the profile. SerializedCommandData: a CommandContainer.
RECORD(TavrinLib::SharedLogicBase, Command, (0, Timestamp, int64_t), (1, SerialNumber, int32_t),
       (2, SerializedCommandData, Bytes))

// Commands that ran under the same logic and design data, with the state's control hash after the last.
RECORD(TavrinLib::SharedLogicBase, CommandBatch, (0, commandsList, Made<List<Ref<Command>>>), (1, controlHash, int32_t),
       (2, SharedLogicCrc, uint32_t), (3, DefinitionsVersion, uint32_t), (4, IsEditor, bool))
