// Numbers with their highest byte first, as the battle's own types travel through a room.
#pragma once

#include "base/Bytes.h"

#include <bit>
#include <type_traits>

namespace NetworkOrder {

template <class T> using Bits = std::conditional_t<sizeof(T) == 2, uint16_t, uint32_t>;

template <class T> void Write(const Bytes& bytes, T value) {
    static_assert(sizeof(T) == 2 || sizeof(T) == 4);
    auto bits = std::bit_cast<Bits<T>>(value);
    for (int shift = 8 * (sizeof(T) - 1); shift >= 0; shift -= 8) bytes.Add(static_cast<uint8_t>(bits >> shift));
}

// Takes the value away from the front.
template <class T> T Read(std::span<const uint8_t>& bytes) {
    if (bytes.size() < sizeof(T)) throw FormatError("A battle value ends too early");
    Bits<T> bits = 0;
    for (uint8_t byte : bytes.first(sizeof(T))) bits = static_cast<Bits<T>>(bits << 8 | byte);
    bytes = bytes.subspan(sizeof(T));
    return std::bit_cast<T>(bits);
}

} // namespace NetworkOrder
