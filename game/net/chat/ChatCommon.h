// The numbers of the chat's protocol, and how its clients are told apart.
#pragma once

#include "sharedlogic/layouts/ChatCipher.h"

namespace TavrinLib::ChatCommon {

struct Consts {
    static constexpr const char* ChatAppId = "VKChat";
    static constexpr int32_t ChatPort = 8001;
    static constexpr bool DefaultDeliveryMethod = true; // reliable and in order

    // What a server goes by; the client reads none of these.
    static constexpr int32_t ChatChannelHistorySize = 20, BadMessageLimit = 4;
    static constexpr bool AllowMultichannel = false, FloodProtection = false;
    static constexpr int32_t FloodMessagesPerMinute = 60, FloodDataPerMinute = 20000;
    static constexpr int32_t FloodInBanMessageCountLevelUp = 5, FloodMaxLevel = 9;
    static constexpr float FloodMessagesPerc = 0.7f;

    static ChatCipher Init(std::string_view key) { return ChatCipher(key); } // for a secure connection
};

namespace ClientInfos {

inline Ref<ClientInfo> Create(const String& token, const String& name) {
    return New<ClientInfo>({.Name = name, .Token = token});
}

// Without `AuthData`, which travels with the login alone.
inline Ref<ClientInfo> Copy(const ClientInfo& client) {
    return New<ClientInfo>({.Id = Clone(client.Id), .Name = client.Name, .Token = client.Token});
}

inline bool Equals(const Ref<ClientInfo>& a, const Ref<ClientInfo>& b) { return a && b && a->Token == b->Token; }
inline size_t GetHashCode(const ClientInfo& client) {
    return client.Token.IsNull() ? 0 : std::hash<String>()(client.Token);
}

} // namespace ClientInfos

} // namespace TavrinLib::ChatCommon
