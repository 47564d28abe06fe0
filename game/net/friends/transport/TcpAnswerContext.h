// Sends the one answer to a request of the server, over whichever connection there is by then.
#pragma once

#include "game/net/friends/transport/SocketContext.h"
#include "game/net/friends/transport/TcpClientMessageProvider.h"

namespace FriendsClient {

class TcpAnswerContext : public IAnswerContext {
public:
    using Statistics = TcpClientMessageProvider::Statistics;

    TcpAnswerContext(int32_t tag, std::function<Ref<SocketContext>()> socket, Ref<Statistics> stats)
        : _tag(tag), _socket(std::move(socket)), _stats(std::move(stats)) {}

    bool AnswerSent() const override { return _answerSent; }
    bool Answer(int32_t type, const Bytes& data) override;

private:
    int32_t _tag;
    std::function<Ref<SocketContext>()> _socket;
    Ref<Statistics> _stats;
    bool _answerSent = false;
};

} // namespace FriendsClient
