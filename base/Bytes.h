// Shared binary data, null or not, like a List. Equality compares the bytes.
#pragma once

#include "base/List.h"

#include <cstdint>
#include <span>
#include <string_view>

// Adds byte and text views to a List of bytes. Both explicit constructors copy their input, so the
// source may go away afterwards.
class Bytes : public List<uint8_t> {
public:
    using List::List;
    Bytes() = default;
    explicit Bytes(std::span<const uint8_t> bytes) : List(Items(bytes.begin(), bytes.end())) {}
    explicit Bytes(std::string_view text) : List(Items(text.begin(), text.end())) {}

    const uint8_t* Data() const { return Std().data(); }
    size_t Size() const { return Std().size(); }
    // Null gives an empty span without touching Std(). Text() builds on this, so it is empty for
    // null too.
    std::span<const uint8_t> Span() const {
        return IsNull() ? std::span<const uint8_t>() : std::span<const uint8_t>(Std());
    }
    std::string_view Text() const { return {reinterpret_cast<const char*>(Span().data()), Span().size()}; }
};
