#include "rooms/Link.h"

#include "base/Clock.h"

#include <mutex>

namespace rooms {

PacketPtr MakePacket(std::span<const uint8_t> bytes, bool reliable) {
    uint32_t flags = reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT;
    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(), flags);
    if (!packet) throw std::bad_alloc();
    return PacketPtr(packet);
}

ENetHost* OpenSocket(const ENetAddress* address, size_t connections) {
    static std::once_flag started;
    std::call_once(started, [] { enet_initialize(); });
    // A host has some to spare: a newcomer comes in before a stranger has to go.
    ENetHost* socket = enet_host_create(address, address ? connections + connections / 8 : connections, 2, 0, 0);
    if (!socket) throw Error(fmt::format("Cannot open UDP port {}", address ? address->port : 0));
    // Those who never finish connecting are known to ENet alone.
    if (address && ENET_NET_TO_HOST_32(address->host) >> 24 != 127) socket->duplicatePeers = connections / 2;
    enet_socket_set_option(socket->socket, ENET_SOCKOPT_RCVBUF, 4 << 20);
    enet_socket_set_option(socket->socket, ENET_SOCKOPT_SNDBUF, 4 << 20);
    return socket;
}

Link::Link(ENetPeer* peer) : _peer(peer), _heardAt(Clock::Milliseconds()) {
    constexpr uint32_t Never = 60'000; // we count the silence ourselves: ENet knows only that of its reliable packets
    enet_peer_timeout(peer, ENET_PEER_TIMEOUT_LIMIT, Never, Never);
    if (peer->state == ENET_PEER_STATE_CONNECTED) // at the host, which tells the client
        enet_peer_throttle_configure(peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_ACCELERATION,
                                     0);
}

void Link::Send(ENetPacket& packet) const {
    enet_peer_send(_peer, packet.flags & ENET_PACKET_FLAG_RELIABLE ? ReliableChannel : StreamChannel, &packet);
}

void Link::Watch(uint32_t now) {
    if (_peer->incomingDataTotal != _heardBytes) {
        _heardBytes = _peer->incomingDataTotal;
        _heardAt = now;
    }
    if (_peer->state == ENET_PEER_STATE_CONNECTED)
        _leastRoundTrip = std::min(_leastRoundTrip, std::max<uint32_t>(1, _peer->roundTripTime));
    // ENet asks for signs of life by the machine's clock, which stepped time leaves far behind.
    if (Clock::IsStepped() && Silence(now) > SilenceLimit / 8) enet_peer_ping(_peer);
    // ENet waits twice as long after every loss; on a line that loses a fifth, events would come seconds late.
    uint32_t wait = std::max<uint32_t>(50, _peer->roundTripTime + 4 * _peer->roundTripTimeVariance);
    ENetList& sent = _peer->sentReliableCommands;
    for (ENetListIterator at = enet_list_begin(&sent); at != enet_list_end(&sent); at = enet_list_next(at)) {
        auto* command = reinterpret_cast<ENetOutgoingCommand*>(at);
        if (command->roundTripTimeout <= wait) continue;
        command->roundTripTimeout = wait;
        _peer->nextTimeout = std::min(_peer->nextTimeout, command->sentTime + wait);
    }
}

uint32_t Link::Delay() const {
    return _peer->roundTripTime > _leastRoundTrip ? _peer->roundTripTime - _leastRoundTrip : 0;
}

bool Link::TakesState(uint32_t number) const {
    if (Clock::IsStepped()) return true; // ENet measures by the machine's clock, which would make each run another
    constexpr uint32_t Slow = 150, VerySlow = 400; // ms; from the first on, packets queue up somewhere
    uint32_t delay = Delay();
    return number % (delay < Slow ? 1 : delay < VerySlow ? 2 : 3) == 0;
}

} // namespace rooms
