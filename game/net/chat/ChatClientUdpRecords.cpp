// What ChatClientUdp does with each record that arrives.
#include "game/net/chat/ChatClientUdp.h"

#include "base/Log.h"

#include <charconv>
#include <spdlog/spdlog.h>

namespace TavrinLib::ChatClient {

namespace ClientInfos = ChatCommon::ClientInfos;

// The whole text as a number, with a point in every language.
template <class T> static std::optional<T> SecondsIn(const String& text) {
    // The whole text must be used up: "60" passes, while "60s", " 60", an empty text and, for an
    // int32_t, "12.5" give nothing. The bound drops the "nan" and "inf" that a float can parse to,
    // and keeps a float within what TakeMute casts to int32_t.
    T value{};
    const char* end = text.CStr() + text.View().size();
    auto [stop, error] = std::from_chars(text.CStr(), end, value);
    return error == std::errc() && stop == end && std::abs(static_cast<double>(value)) < 2e9 ? std::optional(value)
                                                                                             : std::nullopt;
}

// Both callers check the list for null first. Null entries in it are left out, so the result can
// be shorter than the history.
static ChatEvents::Messages MessagesOf(const List<Ref<ChatProtocol>>& history) {
    ChatEvents::Messages messages;
    for (const Ref<ChatProtocol>& record : history)
        if (record) messages.emplace_back(*record);
    return messages;
}

// The lines that TakeHistory replays and those from SendMessageToSelf pass through here too, so a
// line is handled alike whatever its source. An answer that a callback awaits by its tag does not
// reach the switch.
void ChatClientUdp::ProcessPacket(const Ref<ChatProtocol>& record) {
    if (ProcessTaggedPacket(record)) return;
    const String& channel = record->ChannelName;
    switch (record->CommandType) {
    case CommandType::Message: return TakeMessage(*record);
    case CommandType::SendClientList: return TakeClientList(*record);
    case CommandType::SendHistory: return TakeHistory(*record);
    case CommandType::LoginResult: return TakeLoginResult(*record);
    case CommandType::StopFlood: return TakeMute(*record);
    case CommandType::BanGranted: return TakeBan(*record);
    case CommandType::ServiceMessage: return OnServiceMessage(record->Body);
    case CommandType::SendPrivateHistory:
        if (record->ClientInfo && record->MessageHistory)
            OnReceivePrivateMessageHistory(record->ClientInfo, MessagesOf(record->MessageHistory));
        return;
    case CommandType::ClientsChanged:
        // Only the channel's name is used here; the list itself is asked for, and TakeClientList
        // takes it when it comes.
        if (!UpdateChannelList) return;
        spdlog::debug("Requesting channel clients list");
        return Ask(CommandType::SendClientList, channel);
    // Kept so that TakeLoginResult can join these channels again after a new login.
    case CommandType::JoinedChannel: _extra_channels.Add(channel); return OnJoinChannel(channel);
    case CommandType::LeftChannel:
        _extra_channels.Remove(channel);
        if (channel == _channel) LeftMainChannel = true;
        return OnLeaveChannel(channel);
    default: return;
    }
}

bool ChatClientUdp::ProcessTaggedPacket(const Ref<ChatProtocol>& record) {
    AnswerCallback answered = _tagMap.GetOr(record->Tag, {});
    if (!answered) return false;
    // The entry goes before the call, so that a callback serves one answer and may itself change
    // _tagMap; the local copy keeps it alive meanwhile.
    _tagMap.Remove(record->Tag);
    answered(record);
    return true;
}

void ChatClientUdp::TakeMessage(const ChatProtocol& record) {
    // Until the main channel's history has come, its new lines must not move _lastMsg, or
    // TakeHistory would take the lines missed before them for seen and skip them.
    if (_awaitsHistory && record.ChannelName == _channel)
        _heardEarly.push_back(record.Time);
    else if (!record.ChannelName.IsNull())
        _lastMsg.Set(record.ChannelName, std::max(record.Time, _lastMsg.GetOr(record.ChannelName, DateTime())));
    ChatMessage message(record);
    if (message.Private) return OnReceivePrivateMessage(message);
    if (ClientInfos::Equals(record.ClientInfo, _clientInfo)) _banExpiry = DateTime(); // the server lets us speak again
    OnReceiveChannelMessage(message);
    OnReceiveMessage(message.FromName, message.Message);
}

void ChatClientUdp::TakeClientList(const ChatProtocol& record) {
    // The name in a version 0 record is not used: its list counts as the main channel's.
    String channel = _serverVersion == 0 ? _channel : record.ChannelName;
    if (!channel.IsNull()) _channelUsers.Set(channel, record.Clients);
    OnChannelUsersListUpdate(channel, record.Clients);
    if (channel.IsNullOrEmpty() || channel == _channel) OnChannelUsersUpdate(record.Clients);
}

void ChatClientUdp::TakeHistory(const ChatProtocol& record) {
    if (!record.MessageHistory) return;
    if (HistoryAsEvents) return OnChannelHistory(record.ChannelName, MessagesOf(record.MessageHistory));
    // Read before the loop, since each replayed line moves _lastMsg. With seen at 10:00, early
    // holding 10:03 and a history of 9:59, 10:01 and 10:03, only 10:01 is replayed, and _lastMsg
    // ends at 10:03.
    DateTime seen = record.ChannelName.IsNull() ? DateTime() : _lastMsg.GetOr(record.ChannelName, DateTime());
    std::vector<DateTime> early; // lines that were faster than those missed before them
    if (record.ChannelName == _channel) {
        // Cleared before the replay, or TakeMessage would put the old lines into _heardEarly
        // instead of moving _lastMsg.
        _awaitsHistory = false;
        early = std::exchange(_heardEarly, {});
    }
    for (const Ref<ChatProtocol>& line : record.MessageHistory)
        if (line && line->Time > seen && !std::ranges::count(early, line->Time)) ProcessPacket(line);
    for (DateTime time : early) _lastMsg.Set(_channel, std::max(time, _lastMsg.GetOr(_channel, DateTime())));
}

void ChatClientUdp::TakeLoginResult(const ChatProtocol& record) {
    if (record.Body.IsNull() || record.Body.ToLower() != "true") return Disconnect();
    _isLoggedIn = true;
    if (record.ClientInfo) {
        _serverVersion = 1;
        spdlog::debug("The chat token has arrived");
        _clientInfo = ClientInfos::Create(record.ClientInfo->Token, _playerName);
    } else {
        _clientInfo = New<ChatCommon::ClientInfo>({.Id = _auth_data, .Name = _playerName});
    }
    spdlog::debug("Chat server version {}", _serverVersion);
    _awaitsHistory = !HistoryAsEvents;
    _heardEarly.clear();
    OnConnected();
    LeftMainChannel = false;
    OnJoinChannel(record.ChannelName);
    RequestChannelMessageHistory(record.ChannelName.IsNull() ? _channel : record.ChannelName);
    RequestPrivateMessageHistory();
    for (const String& channel : _extra_channels) JoinChannel(channel);
}

void ChatClientUdp::TakeMute(const ChatProtocol& record) {
    std::optional<float> seconds = SecondsIn<float>(record.Body);
    if (!seconds) return;
    // The first event keeps the fraction and the second drops it: "12.5" gives 12.5 and 12.
    OnAutoBan(*seconds);
    OnBanGranted(_clientInfo, BanReason::Flood, static_cast<int32_t>(*seconds));
}

void ChatClientUdp::TakeBan(const ChatProtocol& record) {
    std::optional<int32_t> seconds = SecondsIn<int32_t>(record.Body);
    if (!seconds) return;
    // A further ban can only lengthen the wait: with _banExpiry at 12:10, a ban of 60 seconds at
    // 12:00 leaves it at 12:10.
    if (ClientInfos::Equals(record.ClientInfo, _clientInfo))
        _banExpiry = std::max(_banExpiry, DateTime::UtcNow().AddSeconds(*seconds));
    OnBanGranted(record.ClientInfo, record.BanReason, *seconds);
}

void ChatClientUdp::SendMessageToSelf(bool success, const Ref<ChatProtocol>& record, const SendCallback& sent) {
    // A version 0 server does not return the line, so a sent one is handled here as if it had
    // arrived.
    if (_serverVersion == 0 && success) ProcessPacket(record);
    if (_serverVersion == 0 && !success) Log::Error("Send message failed. size={}", record->Body.Size());
    if (sent) sent(success);
}

} // namespace TavrinLib::ChatClient
