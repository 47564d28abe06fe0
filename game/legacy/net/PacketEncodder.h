// Frames values for the event server: the body's length in 1, 3 or 5 bytes, its hash, the body. Its buffers are used
// again for every call, so only one thread may use it at a time.
#pragma once

#include "game/legacy/net/NodeValue.h"
#include "game/legacy/net/PacketHash.h"

class TcpSocket;

namespace NodeNet {

class PacketEncodder {
public:
    static constexpr uint8_t Prefix16 = 254, Prefix32 = 255; // first bytes that announce a longer length

    PacketEncodder() { _sendBuffer.Reserve(UINT16_MAX); }

    // One packet a value, all in one write. Throws what TcpSocket::Send does; without a socket nothing happens.
    void Send(TcpSocket* socket, std::span<const NodeValue> values, const IPacketHash& hash);
    std::span<const uint8_t> Encode(std::span<const NodeValue> values, const IPacketHash& hash); // until the next call

    int TimeoutMs = 10'000;
    int32_t sendedBytes = 0;
    int32_t sendedPackets = 0; // calls of Send, however many packets each held

private:
    void WritePrefix(size_t length);

    ByteWriter _body, _sendBuffer;
};

} // namespace NodeNet
