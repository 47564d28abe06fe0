// A player or session id of 128 bits. Its 16 stored bytes have the first three groups least significant byte first;
// its text is the usual one: "00112233-4455-6677-8899-aabbccddeeff".
#pragma once

#include "base/Bytes.h"
#include "base/String.h"

#include <array>
#include <compare>

class Guid {
public:
    static constexpr size_t TextLength = 36;

    constexpr Guid() = default;
    explicit Guid(std::span<const uint8_t> bytes); // FormatError unless there are 16
    explicit Guid(const Bytes& bytes) : Guid(bytes.Span()) {}
    static Guid NewGuid();
    static Guid Parse(std::string_view text); // with hyphens or without; FormatError "Invalid Guid Pattern."
    static bool TryParse(std::string_view text, Guid& result);

    bool IsEmpty() const { return *this == Guid(); }
    Bytes ToByteArray() const { return Bytes(std::span<const uint8_t>(_bytes)); }
    const std::array<uint8_t, 16>& Raw() const { return _bytes; }
    void Write(char* text) const; // TextLength characters
    String ToString() const;

    auto operator<=>(const Guid&) const = default;

private:
    std::array<uint8_t, 16> _bytes{};
};

template <> struct std::hash<Guid> {
    size_t operator()(const Guid& guid) const noexcept {
        return std::hash<std::string_view>()({reinterpret_cast<const char*>(guid.Raw().data()), guid.Raw().size()});
    }
};

template <> struct fmt::formatter<Guid> : fmt::formatter<std::string_view> {
    template <class Context> auto format(const Guid& guid, Context& context) const {
        char text[Guid::TextLength];
        guid.Write(text);
        return fmt::formatter<std::string_view>::format({text, sizeof text}, context);
    }
};
