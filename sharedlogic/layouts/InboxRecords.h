// Letters that the game server leaves in a player's inbox. They travel as JSON inside a ServerMessage.
#pragma once

#include "base/EngineSystemLanguage.h"
#include "sharedlogic/layouts/ServerRecords.h"

RECORD(ServerShared::Messaging, LocalizedMessageText, (NoKey, Locale, EngineSystemLanguage), (NoKey, Title, String),
       (NoKey, Text, String))

RECORD(ServerShared::Messaging, LocalizedMessageCustomReward, (NoKey, Id, String), (NoKey, Amount, int32_t))

RECORD(ServerShared::Messaging, LocalizedMessageReward, (NoKey, IdType, String), (NoKey, Id, String),
       (NoKey, Amount, int32_t))

// Id makes the message: two with the same one are the same letter.
RECORD(ServerShared::Messaging, LocalizedMessage, (NoKey, Id, int64_t), (NoKey, DeliveryDate, DateTime),
       (NoKey, WelcomeMessage, bool), (NoKey, Message, List<Ref<LocalizedMessageText>>),
       (NoKey, ChestRewards, List<String>), (NoKey, CustomRewards, List<Ref<LocalizedMessageCustomReward>>))

namespace ServerShared::Messaging::LocalizedMessageHelper {

Ref<S::ServerMessage> ToServerMessage(const Ref<LocalizedMessage>& message);
Ref<LocalizedMessage> FromServerMessage(const Ref<S::ServerMessage>& message); // FormatError for what is no letter

} // namespace ServerShared::Messaging::LocalizedMessageHelper
