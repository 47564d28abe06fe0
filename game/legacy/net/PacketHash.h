// The check sum between the length and the body of an event server's packet. Connections use NoHash unless told
// otherwise; both ends must agree.
#pragma once

#include "game/legacy/net/ByteStreams.h"

namespace NodeNet {

class IPacketHash {
public:
    virtual ~IPacketHash() = default;
    virtual size_t HashLength() const = 0;
    virtual void WriteHash(ByteWriter& to, std::span<const uint8_t> body) const = 0;
    virtual bool Test(std::span<const uint8_t> hashAndBody) const = 0;
};

class NoHash : public IPacketHash {
public:
    size_t HashLength() const override { return 0; }
    void WriteHash(ByteWriter&, std::span<const uint8_t>) const override {}
    bool Test(std::span<const uint8_t>) const override { return true; }
};

// The sum of the body's bytes with alternating signs, and its length.
class OddHash : public IPacketHash {
public:
    static uint16_t ComputeHash(std::span<const uint8_t> bytes);
    static uint16_t ComputeHash(ByteReader& stream, size_t count); // a byte past the end counts as -1

    size_t HashLength() const override { return sizeof(uint16_t); }
    void WriteHash(ByteWriter& to, std::span<const uint8_t> body) const override { to.Put(ComputeHash(body)); }
    bool Test(std::span<const uint8_t> hashAndBody) const override;
};

} // namespace NodeNet
