/*
 * Writes each value to a body buffer first, since the length and the hash that go ahead of the
 * body can be worked out only once it is complete, then gathers all frames in one send buffer.
 */
#include "game/legacy/net/PacketEncodder.h"

#include "game/legacy/net/BinaryExtender.h"
#include "game/legacy/net/TcpSocket.h"

namespace NodeNet {

void PacketEncodder::Send(TcpSocket* socket, std::span<const NodeValue> values, const IPacketHash& hash) {
    if (!socket) return;
    std::span<const uint8_t> bytes = Encode(values, hash);
    socket->Send(bytes, TimeoutMs);
    // Counted only after the socket took everything; when it throws, both counters stay as they
    // were.
    sendedBytes += static_cast<int32_t>(bytes.size());
    sendedPackets++;
}

std::span<const uint8_t> PacketEncodder::Encode(std::span<const NodeValue> values, const IPacketHash& hash) {
    _sendBuffer.Rewind();
    for (const NodeValue& value : values) {
        BinarySerialization::BinaryExtender::Serialize(value, _body);
        WritePrefix(_body.Written().size());
        hash.WriteHash(_sendBuffer, _body.Written());
        _sendBuffer.Append(_body.Written());
    }
    return _sendBuffer.Written();
}

void PacketEncodder::WritePrefix(size_t length) {
    // 253 goes out as one byte and 254 as three; 65535 already takes five.
    if (length < Prefix16) {
        _sendBuffer.Put<uint8_t>(length);
    } else if (length < UINT16_MAX) {
        _sendBuffer.Put(Prefix16);
        _sendBuffer.Put<uint16_t>(length);
    } else {
        _sendBuffer.Put(Prefix32);
        _sendBuffer.Put<int32_t>(length);
    }
}

} // namespace NodeNet
