/*
 * Runs a chat connection as a state machine that Update polls, sending first and then receiving.
 * Connect opens the transport, and its success sends the login directly, while other records wait
 * in _todoJobs until _isLoggedIn. Requests made while not connected wait in _pendingRequests until
 * OnConnected is raised. Connect also decides on encryption, which then holds for both directions.
 * A failed attempt, a lost connection and an explicit call all end in Disconnect.
 */
#include "game/net/chat/ChatClientUdp.h"

#include "base/Json.h"
#include "base/Log.h"
#include "game/core/IInternetReachability.h"
#include "rooms/Network.h"

namespace TavrinLib::ChatClient {

using ChatCommon::ChatCipher;
using ChatCommon::Consts;

// At most so many UTF-16 units, and no half characters.
static String CutToLength(const String& text, size_t most) {
    std::string_view all = text.View();
    size_t end = 0;
    for (size_t units = 0; end < all.size(); end++) {
        auto byte = static_cast<uint8_t>(all[end]);
        // Bytes of the form 10xxxxxx continue a character and cost nothing; a lead byte from 0xF0
        // up starts one that takes two units. With most 2, a letter and then a four-byte character
        // would make 3, so the loop stops at that lead byte and only the letter stays.
        if ((byte & 0xC0) != 0x80 && (units += byte >= 0xF0 ? 2 : 1) > most) break;
    }
    return all.substr(0, end);
}

ChatClientUdp::ChatClientUdp() {
    OnConnected.Subscribe([this] { SendPendingRequests(); });
}

ChatClientUdp::~ChatClientUdp() = default;

// Only stores the values: address, port and secure take effect at the next Connect.
void ChatClientUdp::Init(const String& playerName, const String& serverAddr, int32_t serverPort,
                         const Ref<IInternetReachability>& internetReachability, bool secure) {
    _playerName = playerName;
    _serverAddr = serverAddr;
    _serverPort = serverPort;
    _internetReachability = internetReachability;
    _secure = secure;
}

void ChatClientUdp::RenamePlayer(const String& newName) {
    _playerName = newName;
    // Later records carry a copy of _clientInfo, so the new name goes out with the next one; the
    // login itself uses _playerName.
    if (_clientInfo) _clientInfo->Name = newName;
}

ChatEvents::Clients ChatClientUdp::GetChannelUsers(const String& channel) const {
    // Both a null and an unknown channel give null rather than an empty list.
    return channel.IsNull() ? Clients(nullptr) : _channelUsers.GetOr(channel, nullptr);
}

// ---- the connection

void ChatClientUdp::Connect() {
    if (_channel.IsNull() || _auth_data.IsNull())
        throw NullError("the chat has no channel or identity to connect with");
    Connect(_channel, _auth_data);
}

void ChatClientUdp::Connect(const String& channel, const Bytes& authData) {
    // A call while connecting or connected is ignored along with its channel and identity; to
    // change them, disconnect first.
    if (_state != STATE::NONE && _state != STATE::DISCONNECTED) return;
    _channel = channel;
    _auth_data = authData;
    // The cipher is built here, so ChannelKey must be set before connecting.
    _encryption = _secure ? std::optional(Consts::Init(ChannelKey)) : std::nullopt;
    if (!_client) _client = std::make_unique<rooms::Network>();
    _client->Connect(_serverAddr, static_cast<uint16_t>(_serverPort));
    _state = STATE::CONNECTING;
}

void ChatClientUdp::OnConnectCompleted(bool success) {
    if (!success) return Disconnect();
    if (_channel.IsNullOrEmpty()) return;
    _state = STATE::CONNECTED;
    // Run directly rather than queued: RunJobs holds the queue until _isLoggedIn, so a queued
    // login would wait for itself.
    ChatJob login([this](ChatJob& job) { return SendDataJob(job); }, {},
                  New<ChatProtocol>({.CommandType = CommandType::ClientLoginInform, .ChannelName = _channel}));
    login.DoJob(); // before all that waits for its answer
}

void ChatClientUdp::Disconnect() {
    if (_state == STATE::CONNECTED) {
        OnLeaveChannel(_channel);
        LeftMainChannel = true;
        // The list is emptied before the handlers run, so they can't disturb this loop by changing
        // it.
        for (const String& channel : std::exchange(_extra_channels, {})) OnLeaveChannel(channel);
    }
    // Set before OnDisconnected is raised, so a handler may call Connect at once and pass its
    // state check.
    _state = STATE::DISCONNECTED;
    _isLoggedIn = false;
    if (_client) _client->Disconnect();
    // SendMessage measures its wait before reconnecting from this time.
    _disconnectTime = DateTime::UtcNow();
    OnDisconnected();
}

void ChatClientUdp::Update() {
    // Jobs queued while messages are handled below go out from the next Update on.
    RunJobs();
    MessageLoop();
}

// ---- receiving

void ChatClientUdp::MessageLoop() {
    using Kind = rooms::Arrival::Kind;
    // Checked again after each arrival, since handling one may disconnect; the rest is then left
    // untaken.
    while (_state == STATE::CONNECTING || _state == STATE::CONNECTED) {
        std::optional<rooms::Arrival> arrival = _client->Take();
        if (!arrival) return;
        switch (arrival->kind) {
        case Kind::Connected:
        case Kind::Failed: OnConnectCompleted(arrival->kind == Kind::Connected); break;
        case Kind::Lost:
        case Kind::Ended: Disconnect(); break;
        case Kind::Packet: Receive(rooms::BytesOf(*arrival->packet)); break;
        }
    }
}

// A record that cannot be read or handled is dropped alone. Its bytes may hold an identity, and stay out of the log.
void ChatClientUdp::Receive(std::span<const uint8_t> message) {
    Bytes payload(message);
    try {
        if (_encryption) payload = _encryption->Decrypt(message);
    } catch (const FormatError&) {
        return Log::Error("Can't decrypt message. size={}", message.size());
    }
    try {
        ProcessPacket(ChatCipher::Read(payload.Span()));
    } catch (const std::exception& error) {
        Log::Error("A chat record of {} bytes is dropped: {}", message.size(), error.what());
    }
}

// ---- sending

// One record a frame, and none before the login.
void ChatClientUdp::RunJobs() {
    // A job completes in the Update after the one that sent it, even if the login has ended in
    // between. Three queued jobs are sent in three Updates, and the third callback comes in the
    // fourth.
    if (std::optional<ChatJob> done = std::exchange(_currentJob, {})) done->NotifyComplete();
    if (!_isLoggedIn || _todoJobs.empty()) return;
    _currentJob = std::move(_todoJobs.front());
    _todoJobs.pop_front();
    _currentJob->DoJob();
}

bool ChatClientUdp::SendDataJob(ChatJob& job) {
    ChatProtocol& record = *job.ChatProtocol();
    // The login presents _auth_data as both Id and AuthData. Other records copy _clientInfo, which
    // must exist by then; RunJobs holds them back until _isLoggedIn.
    record.ClientInfo =
        record.CommandType == CommandType::ClientLoginInform
            ? New<ChatCommon::ClientInfo>({.Id = _auth_data, .Name = _playerName, .AuthData = _auth_data})
            : ChatCommon::ClientInfos::Copy(*_clientInfo);
    record.Version = 1;
    Bytes message = _encryption ? _encryption->Pack(record) : ChatCipher::Write(record);
    _client->Send(rooms::MakePacket(message.Span(), Consts::DefaultDeliveryMethod));
    // True means handed to the transport, not delivered.
    return true;
}

bool ChatClientUdp::SendRequest(RequestData request) {
    // False means put aside with its callbacks, not lost.
    if (_state != STATE::CONNECTED) {
        _pendingRequests.push_back(std::move(request));
        return false;
    }
    auto onSendCompleted = [](bool success) {
        if (!success) Log::Error("Can't send chat message");
    };
    // Only requests that want an answer get a tag. With _nextTag at 7, the message gets 8 and the
    // callback is stored under 8.
    if (request.AnswerCallback) _tagMap.Set(request.Message->Tag = ++_nextTag, request.AnswerCallback);
    _todoJobs.emplace_back([this](ChatJob& job) { return SendDataJob(job); },
                           request.SendCallback ? request.SendCallback : onSendCompleted, request.Message);
    return true;
}

void ChatClientUdp::SendPendingRequests() {
    // Taken out first, because SendRequest appends to _pendingRequests again if the state isn't
    // CONNECTED, which would invalidate iterators into it.
    std::vector<RequestData> pending = std::exchange(_pendingRequests, {});
    // Newest first: A, B, C enter _todoJobs as C, B, A.
    for (auto newest = pending.rbegin(); newest != pending.rend(); ++newest) SendRequest(std::move(*newest));
}

void ChatClientUdp::Ask(CommandType command, const String& channel) {
    SendRequest({New<ChatProtocol>({.CommandType = command, .ChannelName = channel}), {}, {}});
}

void ChatClientUdp::ListChannels(std::function<void(const List<String>&)> callback) {
    // The empty second member leaves the send with the default callback, which logs failures; the
    // third reads the answer's Body as a JSON list.
    SendRequest({New<ChatProtocol>({.CommandType = CommandType::ListChannels}),
                 {},
                 [callback](const Ref<ChatProtocol>& answer) { callback(Json::Read<List<String>>(answer->Body)); }});
}

void ChatClientUdp::BanUser(const Client& user, int32_t period) {
    // The period travels as decimal text in Body: 60 becomes "60".
    SendRequest(
        {New<ChatProtocol>({.CommandType = CommandType::BanUser, .Body = Format("{}", period), .Clients = {user}}),
         {},
         {}});
}

void ChatClientUdp::BadWordNotify(const String& channel, BanReason reason) {
    SendRequest({New<ChatProtocol>(
                     {.CommandType = CommandType::MessageFilterReport, .ChannelName = channel, .BanReason = reason}),
                 {},
                 {}});
}

void ChatClientUdp::SendChatMessage(const String& channel, const String& text, SendCallback sent,
                                    const Bytes& metadata) {
    SendMessage(New<ChatProtocol>({.ChannelName = channel, .Body = text, .BodyMetadata = metadata}), std::move(sent));
}

void ChatClientUdp::SendChatMessageTo(const Client& recipient, const String& text, SendCallback sent,
                                      const Bytes& metadata) {
    // Addressed by the recipient's Token, without a channel name; recipient must not be null.
    SendMessage(New<ChatProtocol>({.Body = text, .SendTo = recipient->Token, .BodyMetadata = metadata}),
                std::move(sent));
}

void ChatClientUdp::SendMessage(const Ref<ChatProtocol>& record, SendCallback sent) {
    constexpr size_t LongestMessage = 220;
    constexpr double ReconnectAfter = 5; // seconds
    // Unlike other requests, a message isn't kept while offline: it is dropped without a call to
    // sent. The attempt serves to reconnect instead, once more than 5 seconds have passed since
    // the last Disconnect: after 3 seconds nothing happens, after 6 Connect runs.
    if (_state != STATE::CONNECTED) {
        if (!_channel.IsNull() && (DateTime::UtcNow() - _disconnectTime).TotalSeconds() > ReconnectAfter)
            Connect(_channel, _auth_data);
        return;
    }
    // Leaves room for 220 one-unit characters or 110 two-unit ones. The record itself is
    // shortened, so SendMessageToSelf gets the same text that was sent.
    record->Body = CutToLength(record->Body, LongestMessage);
    SendRequest({record, [this, record, sent](bool success) { SendMessageToSelf(success, record, sent); }, {}});
}

} // namespace TavrinLib::ChatClient
