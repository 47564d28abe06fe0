// The connection to the friends server. It connects again by itself, pings, matches answers to requests by their tag,
// and hands over one message a frame. Main thread only. What is sent before the first connection or after `Stop` waits
// for the next one; what is sent into a broken connection is lost, and such a request is never answered.
#pragma once

#include "game/net/friends/transport/PingHandler.h"

#include <deque>
#include <limits>
#include <unordered_map>

class IUpdateProvider;
namespace engine {
class TcpStream;
}

namespace FriendsClient {

class SocketContext;

class TcpClientMessageProvider : public Referable, public IMessageProviderEvents, public IMessageSender {
public:
    static constexpr int MaxConnectionRetries = 5; // then the pauses grow
    static constexpr double FirstReconnectDelay = 1, MaxReconnectDelay = 5, PingInterval = 1, ConnectionTimeout = 15;
    struct Statistics {
        std::atomic<int64_t> BytesReceived, BytesSent;
        std::atomic<int64_t> ConnectionsTotal, ConnectionsCurrent; // for servers; 0 here
        std::atomic<int64_t> NotifyCount, RequestCount, AnswerCount, MessagesCount;
    };

    TcpClientMessageProvider(String host, int32_t port, IUpdateProvider& updateProvider);

    const Ref<Statistics> Stats = New<Statistics>();
    TimeSpan Rtt() const { return _pingHandler->Rtt(); }

    bool IsConnected() const override { return _isConnected; }
    void Start() override;
    void Stop() override;

    bool IsValid() const override { return _isValid; }
    void Notify(int32_t target, int32_t type, const Bytes& data) override;
    void Notify(const List<int32_t>& targets, int32_t type, const Bytes& data) override;
    int32_t Request(int32_t target, int32_t type, const Bytes& data, Ref<IMessageHandler> answerHandler) override;

private:
    static constexpr double Never = -std::numeric_limits<double>::infinity();
    static constexpr double LongestFrame = 2; // seconds

    void Update();
    bool ValidateConnection(); // whether it can be used now; begins an attempt when one is due
    void ConnectionEnd();
    void ResetClient();
    bool SendPending();
    void Ping();
    void Receive();
    void HandleAnswer(const Message& answer);
    void Send(Message message);
    bool Write(const Message& message);

    String _host;
    int32_t _port;
    Ref<engine::TcpStream> _client;    // of the attempt that runs or has succeeded; each attempt has its own
    Ref<SocketContext> _socketContext; // of the last one that succeeded
    bool _started = false, _connectionInProgress = false, _isConnected = false, _isValid = false;
    int _connectionRetry = 0; // attempts since the last success
    double _connectionRetryDelay = FirstReconnectDelay;
    double _lastConnect = Never, _lastPing = Never, _lastUpdate = 0; // steady seconds

    int32_t _tag = 0;
    std::unordered_map<int32_t, Ref<IMessageHandler>> _answerAwaiters;
    std::deque<Message> _pendingMessages;
    Ref<PingHandler> _pingHandler = New<PingHandler>();
    Bytes _emptyPingMessage{uint8_t{0}};
};

} // namespace FriendsClient
