/*
 * Runs the connection from the game's update tick. Each Update completes an attempt that has
 * ended, checks that the connection is usable, writes what is queued, reads at most one message
 * and then pings. `_client` is the stream of the present attempt, and ConnectionEnd wraps it in
 * `_socketContext` once it is connected. Subscribers may call Start or Stop from within the
 * connection events, so the state is settled before these are raised.
 */
#include "game/net/friends/transport/TcpClientMessageProvider.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "game/core/UpdateProvider.h"
#include "game/net/friends/transport/TcpAnswerContext.h"

namespace FriendsClient {

TcpClientMessageProvider::TcpClientMessageProvider(String host, int32_t port, IUpdateProvider& updateProvider)
    : _host(std::move(host)), _port(port) {
    updateProvider.OnUpdate.Subscribe(this, &TcpClientMessageProvider::Update);
}

void TcpClientMessageProvider::Start() {
    // Begins an attempt at once if the reconnect delay allows it; otherwise a later Update does.
    ValidateConnection();
    _started = true;
}

void TcpClientMessageProvider::Stop() {
    _started = false;
    ResetClient();
    // Send looks at this pointer alone to choose between writing and queueing.
    _socketContext = nullptr;
    _pingHandler->Reset();
    if (std::exchange(_isConnected, false)) OnDisconnected();
}

void TcpClientMessageProvider::Update() {
    Ref<TcpClientMessageProvider> self = this; // a subscriber may let go of it
    double now = Clock::Seconds(), pause = now - std::exchange(_lastUpdate, now);
    // With a ping sent 0.5 seconds before a sleep of 60, BusyTime would give 60.5 and force a
    // reconnect; moved by the pause, it gives 0.5.
    if (pause > LongestFrame) _pingHandler->Excuse(pause); // the machine slept, and reads the answer only now
    if (_connectionInProgress && _client->State() != engine::TcpState::Connecting) ConnectionEnd();
    // Checked after ConnectionEnd, whose subscribers may have called Stop.
    if (!_started) return;
    // The first five attempts start at least 1 second apart, the sixth at least 5 after the fifth.
    // The longer delay stays until ConnectionEnd sets it back.
    if (_connectionRetry == MaxConnectionRetries) _connectionRetryDelay = MaxReconnectDelay;
    if (!ValidateConnection() || !SendPending()) return;
    Receive();
    Ping();
}

// ---- connecting

bool TcpClientMessageProvider::ValidateConnection() {
    if (_connectionInProgress) return false;
    // With no attempt running, a `_client` means that ConnectionEnd has made its socket context,
    // so the pointer is set.
    if (_client && _socketContext->IsValid()) return true;
    ResetClient();
    if (std::exchange(_isConnected, false)) {
        OnDisconnected();
        if (_client || !_started) return false; // a subscriber has begun anew, or stopped
    }
    // Counts from the start of the last attempt: a connection that held for a minute is replaced
    // at once, one that broke after 0.3 seconds waits another 0.7.
    if (Clock::Seconds() - _lastConnect < _connectionRetryDelay) return false;
    _lastConnect = Clock::Seconds();
    // The attempt is counted inside this log call, and Update needs that count for the longer
    // delay.
    Log::Info("Connecting friends server at {}:{} (). retry={}.", _host, _port, ++_connectionRetry);
    try {
        _client = engine::TcpStream::Connect(_host, _port);
        _connectionInProgress = true;
    } catch (const std::exception& error) {
        Log::Warning("Connection error. {}", error.what());
        OnConnectionError();
    }
    return false;
}

void TcpClientMessageProvider::ConnectionEnd() {
    _connectionInProgress = false;
    if (_client->State() == engine::TcpState::Closed) {
        Log::Warning("Connection error. {}", _client->Error());
        ResetClient();
        return OnConnectionError();
    }
    _socketContext = New<SocketContext>(_client);
    _connectionRetry = 0;
    _connectionRetryDelay = FirstReconnectDelay;
    _pingHandler->Reset(); // nobody will answer the one of the last connection
    _isValid = _isConnected = true;
    // What subscribers send here is written at once, ahead of the queued messages, since
    // SendPending runs only afterwards.
    OnConnected();
}

// Leaves `_socketContext` in place, so until the next success Send still writes to the old one and
// does not queue.
void TcpClientMessageProvider::ResetClient() {
    if (_client) std::exchange(_client, nullptr)->Close();
    _connectionInProgress = _isValid = false;
}

void TcpClientMessageProvider::Ping() {
    if (!_isValid || !_socketContext->IsValid() || Clock::Seconds() - _lastPing < PingInterval) return;
    if (!_pingHandler->Busy()) {
        _lastPing = Clock::Seconds();
        try {
            // Registering after the request is in time, because answers are read only by Receive,
            // on this same thread.
            _pingHandler->Register(
                Request(0, static_cast<int32_t>(FriendRequest::Ping), _emptyPingMessage, _pingHandler));
        } catch (const std::exception& error) {
            Log::Error("Cant send ping message. {}", error.what());
        }
    } else if (_pingHandler->BusyTime().TotalSeconds() >= ConnectionTimeout) {
        Log::Error("No answer from friends server. Initiating reconnect...");
        // Stop clears the socket context, so messages sent from here on are queued. Start need not
        // wait, as the last attempt began at least 15 seconds ago.
        Stop();
        Start();
    }
}

// ---- receiving

void TcpClientMessageProvider::Receive() {
    int32_t size = 0;
    std::optional<Message> message = _socketContext->ReadMessage(size);
    if (!message) return;
    Stats->MessagesCount++;
    Stats->BytesReceived += size;
    if (message->Answer) return HandleAnswer(*message);
    Ref<IAnswerContext> answerContext;
    if (message->Tag >= 1) {
        // The weak reference keeps a stored answer context from holding the provider alive. The
        // socket context is fetched when answering, because a reconnect replaces it.
        auto current = [self = WeakRef<TcpClientMessageProvider>(this)] { return self->_socketContext; };
        answerContext = New<TcpAnswerContext>(message->Tag, current, Stats);
    }
    OnMessage(*message, answerContext);
}

void TcpClientMessageProvider::HandleAnswer(const Message& answer) {
    // Taken out before it runs, so a handler is called once and may itself call Request, which
    // inserts into this map.
    auto awaiter = _answerAwaiters.extract(answer.Tag);
    if (!awaiter) return Log::Error("Answer handler for tag {} not found.", answer.Tag);
    try {
        awaiter.mapped()->Handle(_socketContext->Id, answer.Data, answer.Tag, nullptr);
    } catch (const std::exception& error) {
        Log::Error("Error while handling answer. {}", error.what());
    }
}

// ---- sending

int32_t TcpClientMessageProvider::Request(int32_t, int32_t type, const Bytes& data,
                                          Ref<IMessageHandler> answerHandler) {
    int32_t tag = ++_tag;
    if (answerHandler) _answerAwaiters[tag] = std::move(answerHandler);
    Send({.Type = type, .Data = data, .Tag = tag});
    Stats->RequestCount++;
    return tag;
}

void TcpClientMessageProvider::Notify(int32_t, int32_t type, const Bytes& data) {
    Send({.Type = type, .Data = data});
    Stats->NotifyCount++;
}

void TcpClientMessageProvider::Notify(const List<int32_t>& targets, int32_t type, const Bytes& data) {
    for (int32_t target : targets) Notify(target, type, data);
}

void TcpClientMessageProvider::Send(Message message) {
    if (_socketContext)
        Write(message);
    else
        _pendingMessages.push_back(std::move(message));
}

bool TcpClientMessageProvider::SendPending() {
    // A message leaves the queue only after it was written, so the one that failed is first in
    // line on the next connection.
    for (; !_pendingMessages.empty(); _pendingMessages.pop_front())
        if (!Write(_pendingMessages.front())) return false;
    return true;
}

bool TcpClientMessageProvider::Write(const Message& message) {
    int32_t written = _socketContext->SendMessage(message);
    Stats->BytesSent += written;
    return _isValid = written > 0;
}

} // namespace FriendsClient
