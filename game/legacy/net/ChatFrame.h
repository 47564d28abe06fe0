// How a chat record travels to the TCP chat server: its length in four bytes, then the record in MessagePack. That is
// an array of its fields in their order, as is a ClientInfo; missing fields keep their defaults, extra ones are
// skipped.
#pragma once

#include "sharedlogic/layouts/ChatRecords.h"

namespace TavrinLib::Chat::ChatFrame {

constexpr uint32_t MaxLength = 1 << 20; // of a record that is taken

Bytes Write(const Ref<ChatCommon::ChatProtocol>& record);          // with the length
Ref<ChatCommon::ChatProtocol> Read(std::span<const uint8_t> body); // none for nil; throws FormatError

} // namespace TavrinLib::Chat::ChatFrame
