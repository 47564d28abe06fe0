/*
 * Queues each line and writes the queue to the stream whenever that is connected. Send drives
 * everything: it checks the connection, starts a new attempt if one is due, and empties the queue
 * in order. A null stream means disposed, so the constructor opens the first one itself.
 */
#include "game/legacy/toolkit/GraphiteClient.h"

#include "base/Log.h"
#include "engine/core/MainThread.h"
#include "engine/platform/TcpStream.h"

GraphiteClient::GraphiteClient(String host, int port, TimeSpan pause)
    : _host(std::move(host)), _port(port), _pause(pause) {
    ValidateConnection();
}
GraphiteClient::~GraphiteClient() { Dispose(); }

void GraphiteClient::Dispose() {
    std::lock_guard held(_sync);
    DropConnection();
}

// Any thread may send, while the main thread may be telling of news from the stream: so that one lets go of it.
void GraphiteClient::DropConnection() {
    // Lets Dispose run twice, as it does when the owner calls it before the destructor.
    if (!_client) return;
    _client->Close();
    engine::MainThread::Post([dropped = std::exchange(_client, nullptr)] {});
}

bool GraphiteClient::ValidateConnection() {
    engine::TcpState state = _client ? _client->State() : engine::TcpState::Closed;
    if (state != engine::TcpState::Closed || DateTime::UtcNow() < _retryTime)
        return state == engine::TcpState::Connected;
    if (_client && !_client->Error().IsNull())
        Log::Warning("{}:{} connection error: {}", _host, _port, _client->Error());
    // Counted from the start of an attempt: with a pause of 10 seconds, a send 4 seconds later
    // only queues its line.
    _retryTime = DateTime::UtcNow() + _pause;
    DropConnection();
    _client = engine::TcpStream::Connect(_host, _port);
    // A stream just opened isn't treated as connected; a later send finds out.
    return false;
}

void GraphiteClient::Send(const String& counter, const String& value, int64_t ts) {
    String line = Format("{} {} {}", counter, value, ts);
    std::lock_guard held(_sync);
    if (!_client) return Log::Warning("Can't send stat {}. Client disposed", line);
    bool isLive = ValidateConnection() && SendWaiting(); // first, as a full queue drops its oldest line for this one
    _messageQueue.Enqueue(line.Std() + '\n');
    if (isLive) SendWaiting();
}

bool GraphiteClient::SendWaiting() {
    // A line is removed only after its write succeeded, so a failed one stays at the front for the
    // next try.
    for (; !_messageQueue.empty(); _messageQueue.pop()) {
        const std::string& oldest = _messageQueue.front();
        if (_client->Write({reinterpret_cast<const uint8_t*>(oldest.data()), oldest.size()})) continue;
        Log::Warning("Can't send stat. Error: {}", _client->Error());
        return false;
    }
    return true;
}
