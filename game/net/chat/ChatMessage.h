// What the rest of the game sees of the chat's records: a received line, and what a filter found in a text.
#pragma once

#include "sharedlogic/layouts/ChatRecords.h"

namespace TavrinLib::ChatClient {

using ChatCommon::BanReason;
using ChatCommon::ChatProtocol;
using ChatCommon::ClientInfo;
using ChatCommon::CommandType;

// Name and text come from other people: never show them as markup unchecked.
struct ChatMessage {
    ChatMessage() = default;
    explicit ChatMessage(const ChatProtocol& record)
        : Time(record.Time), Channel(record.ChannelName), Private(!record.SendTo.IsNull()),
          FromToken(record.ClientInfo ? record.ClientInfo->Token : String()), ToToken(record.SendTo),
          FromName(record.ClientInfo ? record.ClientInfo->Name : String()), Message(record.Body),
          MessageMetadata(record.BodyMetadata) {}

    DateTime Time;
    String Channel;
    bool Private = false;
    String FromToken, ToToken, FromName, Message;
    Bytes MessageMetadata = nullptr;
};

using FilterReport = Map<BanReason, int32_t>; // how often each kind was found

} // namespace TavrinLib::ChatClient
