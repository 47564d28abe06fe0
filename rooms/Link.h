// One ENet connection, set up alike on both ends for a battle over a bad line: ENet holds nothing back by itself, lost
// packets are sent again without growing pauses, and silence counts as a lost connection.
#pragma once

#include "rooms/Wire.h"

#include <enet/enet.h>
#include <memory>

namespace rooms {

struct PacketDeleter {
    void operator()(ENetPacket* packet) const {
        if (packet->referenceCount == 0) enet_packet_destroy(packet);
    }
};
using PacketPtr = std::unique_ptr<ENetPacket, PacketDeleter>; // sent to nobody: deleted. ENet deletes what it sent

constexpr uint32_t HostEnds = 1; // said with a goodbye after which nobody need try again

PacketPtr MakePacket(std::span<const uint8_t> bytes, bool reliable);
inline std::span<const uint8_t> BytesOf(const ENetPacket& packet) { return {packet.data, packet.dataLength}; }

// Opens a socket; without an address one for outgoing connections. Throws when the port is taken.
ENetHost* OpenSocket(const ENetAddress* address, size_t connections);

class Link {
public:
    explicit Link(ENetPeer* peer);

    ENetPeer* Peer() const { return _peer; }
    void Send(ENetPacket& packet) const; // one packet may go to many
    // Once a round: looks for a sign of life and speeds up what was lost.
    void Watch(uint32_t now);
    uint32_t Silence(uint32_t now) const { return now - _heardAt; } // ms
    // On a line that is too narrow everything would come ever later. Then it takes only every second or third state of
    // each view: the next one makes up for those that are left out.
    bool TakesState(uint32_t number) const;

private:
    uint32_t Delay() const; // ms that a round trip takes longer than the least one

    ENetPeer* _peer;
    uint32_t _heardBytes = 0;
    uint32_t _heardAt;
    uint32_t _leastRoundTrip = UINT32_MAX; // ms
};

} // namespace rooms
