// How a chat record travels: its JSON text with the length in front, enciphered with the key that chat client and chat
// server share.
#pragma once

#include "sharedlogic/layouts/ChatRecords.h"

#include <array>

namespace TavrinLib::ChatCommon {

class ChatCipher {
public:
    // 32 hexadecimal digits. Client and server take theirs from their settings; this is what those start with.
    static constexpr std::string_view Key = "5b0e9c27d1f84a63b8e2715cf0943da6";

    explicit ChatCipher(std::string_view key = Key); // FormatError for anything else

    Bytes Encrypt(std::span<const uint8_t> payload) const;
    Bytes Decrypt(std::span<const uint8_t> message) const; // FormatError when it is no whole number of blocks

    // Without the cipher.
    static Bytes Write(const ChatProtocol& record);
    static Ref<ChatProtocol> Read(std::span<const uint8_t> payload); // FormatError for what is no record

    Bytes Pack(const ChatProtocol& record) const { return Encrypt(Write(record).Span()); }
    Ref<ChatProtocol> Unpack(std::span<const uint8_t> message) const { return Read(Decrypt(message).Span()); }

private:
    std::array<uint32_t, 4> _key;
};

} // namespace TavrinLib::ChatCommon
