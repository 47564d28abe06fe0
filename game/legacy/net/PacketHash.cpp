/*
 * Sums body bytes with alternating signs, and checks a received packet by comparing that sum with
 * the one stored in front.
 */
#include "game/legacy/net/PacketHash.h"

#include "base/Log.h"

namespace NodeNet {

uint16_t OddHash::ComputeHash(std::span<const uint8_t> bytes) {
    ByteReader stream(bytes);
    return ComputeHash(stream, bytes.size());
}

uint16_t OddHash::ComputeHash(ByteReader& stream, size_t count) {
    // Bytes 5, 7, 9: the odd count gives +3, then -5, +7 and -9 make -4, returned as 4.
    int64_t sum = count % 2 ? int64_t(count) : -int64_t(count);
    for (size_t i = 0; i < count; i++) {
        int byte = stream.Left() ? stream.Get<uint8_t>() : -1;
        sum += i % 2 ? byte : -byte;
    }
    return static_cast<uint16_t>(std::abs(sum));
}

bool OddHash::Test(std::span<const uint8_t> hashAndBody) const {
    ByteReader packet(hashAndBody);
    uint16_t stored = packet.Get<uint16_t>();
    // Reading the stored sum has moved the reader on, so only the body is left.
    uint16_t computed = ComputeHash(packet, packet.Left());
    Log::Info("Computed hash: {}", computed);
    return stored == computed;
}

} // namespace NodeNet
