// Remembers the one ping that is out, so that the connection can tell a silent server.
#pragma once

#include "game/net/friends/transport/MessageInterfaces.h"

namespace FriendsClient {

class PingHandler : public IMessageHandler {
public:
    TimeSpan Rtt() const { return _rtt; } // of the last one answered
    bool Busy() const { return _busy; }
    TimeSpan BusyTime() const;

    void Register(int32_t tag);
    void Reset() { _busy = false; }
    void Excuse(double seconds) { _sentAt += seconds; } // in which nobody could have heard the answer
    void Handle(int32_t sender, const Bytes& data, int32_t tag, const Ref<IAnswerContext>& answerContext) override;

private:
    TimeSpan _rtt;
    bool _busy = false;
    int32_t _tag = 0;
    double _sentAt = 0;
};

} // namespace FriendsClient
