// The records of the friends protocol as bytes, and back. What cannot be read is a FormatError.
#pragma once

#include "base/MessagePack.h"
#include "sharedlogic/layouts/FriendsRecords.h"

namespace FriendsClient::FriendServerSerializer {

template <class T> Bytes Serialize(const T& record) { return MessagePack::Write(record); }
template <class T> T Deserialize(const Bytes& data) { return MessagePack::Read<T>(data); }
template <class T> T Clone(const T& record) { return Deserialize<T>(Serialize(record)); }

} // namespace FriendsClient::FriendServerSerializer
