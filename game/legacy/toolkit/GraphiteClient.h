// Streams figures to a metrics host as lines of plain text. A send never waits: while the host is away the lines are
// kept, the newest 50,000, and a send tries to connect again, at most once a pause.
#pragma once

#include "base/Ref.h"
#include "game/legacy/toolkit/LimitedQueue.h"
#include "game/legacy/toolkit/StatsClient.h"

#include <mutex>

namespace engine {
class TcpStream;
}

class GraphiteClient : public StatsClient {
public:
    GraphiteClient(String host, int port, TimeSpan pause = TimeSpan(0, 0, 10));
    ~GraphiteClient() override;
    void Dispose(); // later sends are only logged

protected:
    void Send(const String& counter, const String& value, int64_t ts) override;

private:
    bool ValidateConnection();
    bool SendWaiting(); // false when the connection broke
    void DropConnection();

    const String _host;
    const int _port;
    const TimeSpan _pause;
    std::mutex _sync; // over all below, and over the writes, so that two threads' lines never mix
    LimitedQueue<std::string> _messageQueue{50000};
    Ref<engine::TcpStream> _client; // none once disposed
    DateTime _retryTime;
};
