#include "game/legacy/toolkit/GraphiteClient.h"

#include "base/Log.h"
#include "engine/platform/TcpStream.h"

GraphiteClient::GraphiteClient(String host, int port) : _host(std::move(host)), _port(port) { ValidateConnection(); }
GraphiteClient::~GraphiteClient() = default;

void GraphiteClient::Dispose() {
    std::lock_guard held(_sync);
    if (_client) std::exchange(_client, nullptr)->Close();
}

bool GraphiteClient::ValidateConnection() {
    constexpr double SecondsBetweenAttempts = 10;
    engine::TcpState state = _client ? _client->State() : engine::TcpState::Closed;
    if (state != engine::TcpState::Closed || DateTime::UtcNow() < _retryTime)
        return state == engine::TcpState::Connected;
    if (_client && !_client->Error().IsNull())
        Log::Warning("{}:{} connection error: {}", _host, _port, _client->Error());
    _retryTime = DateTime::UtcNow().AddSeconds(SecondsBetweenAttempts);
    _client = engine::TcpStream::Connect(_host, _port);
    return false;
}

void GraphiteClient::Send(const String& counter, const String& value, int64_t ts) {
    String line = Format("{} {} {}", counter, value, ts);
    std::lock_guard held(_sync);
    if (!_client) return Log::Warning("Can't send stat {}. Client disposed", line);
    _messageQueue.Enqueue(line.Std() + '\n');
    if (!ValidateConnection()) return;
    for (; !_messageQueue.empty(); _messageQueue.pop()) {
        const std::string& oldest = _messageQueue.front();
        if (!_client->Write({reinterpret_cast<const uint8_t*>(oldest.data()), oldest.size()}))
            return Log::Warning("Can't send stat. Error: {}", _client->Error());
    }
}
