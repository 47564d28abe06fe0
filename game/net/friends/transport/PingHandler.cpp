/*
 * Times one ping at a time: the round trip runs from Register to the Handle call with the same
 * tag.
 */
#include "game/net/friends/transport/PingHandler.h"

#include "base/Clock.h"

namespace FriendsClient {

TimeSpan PingHandler::BusyTime() const {
    return _busy ? TimeSpan::FromSeconds(Clock::Seconds() - _sentAt) : TimeSpan();
}

void PingHandler::Register(int32_t tag) {
    if (std::exchange(_busy, true)) return;
    _tag = tag;
    _sentAt = Clock::Seconds();
}

void PingHandler::Handle(int32_t, const Bytes&, int32_t tag, const Ref<IAnswerContext>&) {
    // Drops a late answer to a ping that Reset has given up.
    if (!_busy || tag != _tag) return;
    _rtt = BusyTime();
    Reset();
}

} // namespace FriendsClient
