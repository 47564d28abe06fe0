// The connection to the chat server: logs in, sends records and turns those that arrive into events. The game uses it
// through ChatClientEngine.
//
// Everything here, events too, runs on the main thread, and nothing blocks. The socket belongs to a rooms::Network,
// whose thread only queues what arrives, marked with its connection, so that news of an old one cannot end a new one.
#pragma once

#include "base/Event.h"
#include "game/net/chat/ChatCommon.h"
#include "game/net/chat/ChatJob.h"

#include <deque>
#include <memory>

class IInternetReachability;
namespace rooms {
class Network;
}

namespace TavrinLib::ChatClient {

// What the client tells, and its component tells again.
struct ChatEvents {
    using Clients = List<Ref<ChatCommon::ClientInfo>>;
    using Messages = std::vector<ChatMessage>;

    Event<> OnConnected; // logged in
    Event<> OnDisconnected;
    Event<String> OnJoinChannel, OnLeaveChannel;
    Event<String, String> OnReceiveMessage; // sender's name and text
    Event<ChatMessage> OnReceiveChannelMessage, OnReceivePrivateMessage;
    Event<Clients> OnChannelUsersUpdate; // of the main channel
    Event<String, Clients> OnChannelUsersListUpdate;
    Event<Ref<ChatCommon::ClientInfo>, Messages> OnReceivePrivateMessageHistory;
    Event<String, Messages> OnChannelHistory;
    Event<float> OnAutoBan;                                              // seconds
    Event<Ref<ChatCommon::ClientInfo>, BanReason, int32_t> OnBanGranted; // anybody's, with its seconds
};

class ChatClientUdp : public ChatEvents {
public:
    enum class STATE { NONE, CONNECTING, CONNECTED, DISCONNECTED }; // CONNECTED comes before the login's answer
    using SendCallback = ChatJob::Completion;
    using Client = Ref<ChatCommon::ClientInfo>;

    ChatClientUdp();
    ~ChatClientUdp();

    Event<String> OnServiceMessage;
    bool UpdateChannelList = false; // ask who is in a channel whenever that changes
    bool HistoryAsEvents = false;   // else old lines come as if they were new
    bool LeftMainChannel = false;
    String ChannelKey = ChatCommon::ChatCipher::Key; // of secure connections

    void Init(const String& playerName, const String& serverAddr, int32_t serverPort,
              const Ref<IInternetReachability>& internetReachability, bool secure);
    void RenamePlayer(const String& newName);
    void Connect(const String& channel, const Bytes& authData); // nothing while there is a connection or an attempt
    void Connect();                                             // as the last time; throws when there was none
    void Disconnect();
    void Update(); // once a frame

    // Without a connection the text is dropped, and the callback is not called.
    void SendChatMessage(const String& channel, const String& text, SendCallback sent = {},
                         const Bytes& metadata = nullptr);
    void SendChatMessageTo(const Client& recipient, const String& text, SendCallback sent = {},
                           const Bytes& metadata = nullptr);

    // These wait for the next login.
    void RequestChannelMessageHistory(const String& channel) { Ask(CommandType::SendHistory, channel); }
    void RequestPrivateMessageHistory() { Ask(CommandType::SendPrivateHistory, nullptr); }
    void JoinChannel(const String& channel) { Ask(CommandType::JoinChannel, channel); }
    void LeaveChannel(const String& channel) { Ask(CommandType::LeaveChannel, channel); }
    void ListChannels(std::function<void(const List<String>&)> callback);
    void BanUser(const Client& user, int32_t period);
    void BadWordNotify(const String& channel, BanReason reason);

    STATE State() const { return _state; }
    const String& MainChannel() const { return _channel; }
    const String& CurrentChannel() const { return _channel; }
    List<String> ExtraChannels() const { return _extra_channels.Copy(); }
    const Client& ClientInfo() const { return _clientInfo; } // none before the first login
    bool IsBanned() const { return DateTime::UtcNow() < _banExpiry; }
    Clients ChannelUsers() const { return GetChannelUsers(_channel); }
    Clients GetChannelUsers(const String& channel) const; // null when nobody has asked

private:
    using AnswerCallback = std::function<void(const Ref<ChatProtocol>&)>;
    struct RequestData {
        Ref<ChatProtocol> Message;
        ChatClientUdp::SendCallback SendCallback;
        ChatClientUdp::AnswerCallback AnswerCallback;
    };

    // ---- ChatClientUdp.cpp
    void Ask(CommandType command, const String& channel);
    bool SendRequest(RequestData request);
    void SendPendingRequests();
    void SendMessage(const Ref<ChatProtocol>& record, SendCallback sent);
    bool SendDataJob(ChatJob& job);
    void RunJobs();
    void MessageLoop();
    void OnConnectCompleted(bool success);
    void Receive(std::span<const uint8_t> message);

    // ---- ChatClientUdpRecords.cpp
    void ProcessPacket(const Ref<ChatProtocol>& record);
    bool ProcessTaggedPacket(const Ref<ChatProtocol>& record);
    void TakeMessage(const ChatProtocol& record);
    void TakeClientList(const ChatProtocol& record);
    void TakeHistory(const ChatProtocol& record);
    void TakeLoginResult(const ChatProtocol& record);
    void TakeMute(const ChatProtocol& record);
    void TakeBan(const ChatProtocol& record);
    void SendMessageToSelf(bool success, const Ref<ChatProtocol>& record, const SendCallback& sent);

    Ref<IInternetReachability> _internetReachability;
    String _serverAddr, _playerName, _channel;
    int32_t _serverPort = ChatCommon::Consts::ChatPort;
    bool _secure = false;
    Bytes _auth_data = nullptr;

    std::unique_ptr<rooms::Network> _client; // from the first attempt on
    std::optional<ChatCommon::ChatCipher> _encryption;
    STATE _state = STATE::NONE;
    bool _isLoggedIn = false; // on this connection
    DateTime _disconnectTime, _banExpiry;

    std::deque<ChatJob> _todoJobs;
    std::optional<ChatJob> _currentJob;
    std::vector<RequestData> _pendingRequests;
    int32_t _nextTag = 0;
    Map<int32_t, AnswerCallback> _tagMap;

    Client _clientInfo;
    int32_t _serverVersion = 0; // 0 gives no tokens, and does not send a line back to its author
    List<String> _extra_channels;
    Map<String, Clients> _channelUsers;
    Map<String, DateTime> _lastMsg;    // by channel
    bool _awaitsHistory = false;       // of the main channel, since the login
    std::vector<DateTime> _heardEarly; // lines of it that came meanwhile
};

} // namespace TavrinLib::ChatClient
