// Little-endian writing and reading of plain values, for the wire formats of the older clients. The reader checks every
// length against the bytes that are left and throws FormatError.
#pragma once

#include "base/String.h"

#include <bit>
#include <span>

// Put and Get copy a value's memory as it stands, so the bytes are little-endian only because the
// machine is. Any other target fails here at build time.
static_assert(std::endian::native == std::endian::little);

class ByteWriter {
public:
    // The type argument fixes the width on the wire: Put<int32_t>(5) appends 05 00 00 00.
    template <class T>
    requires std::is_trivially_copyable_v<T>
    void Put(T value) { Append({reinterpret_cast<const uint8_t*>(&value), sizeof(value)}); }
    void Append(std::span<const uint8_t> bytes) { _bytes.insert(_bytes.end(), bytes.begin(), bytes.end()); }
    void AppendText(std::string_view text) { _bytes.insert(_bytes.end(), text.begin(), text.end()); }

    void Rewind() { _bytes.clear(); } // keeps the memory
    void Reserve(size_t size) { _bytes.reserve(size); }
    std::span<const uint8_t> Written() const { return _bytes; }

private:
    std::vector<uint8_t> _bytes;
};

class ByteReader {
public:
    explicit ByteReader(std::span<const uint8_t> bytes) : _left(bytes) {}

    // Copied out because the bytes may start at an address that is not aligned for T.
    template <class T>
    requires std::is_trivially_copyable_v<T> T Get() {
        T value;
        std::memcpy(&value, Take(sizeof(T)).data(), sizeof(T));
        return value;
    }
    // The result is a view into the caller's bytes, not a copy, so it must not outlive them.
    std::span<const uint8_t> Take(int64_t count) {
        Need(count);
        std::span<const uint8_t> taken = _left.first(count);
        _left = _left.subspan(count);
        return taken;
    }
    String TakeText(int64_t count) {
        std::span<const uint8_t> text = Take(count);
        return std::string_view(reinterpret_cast<const char*>(text.data()), text.size());
    }
    // The count is signed so that a negative length is refused here, before it could turn into a
    // huge size_t. Nothing is consumed.
    void Need(int64_t count) const {
        if (count < 0 || count > std::ssize(_left))
            throw FormatError(Format("Expected {} more bytes, found {}", count, _left.size()).Std());
    }
    size_t Left() const { return _left.size(); }

private:
    std::span<const uint8_t> _left;
};
