// The short id under which players find each other on the friends service: a number, shown as six letters and digits
// such as "4F2-00K".
#pragma once

#include "base/Record.h"

enum class QuvIdMode { Default, Mixed };

namespace S {

class QuvId {
public:
    static constexpr uint32_t MaxValue = 2'176'782'335; // 36^6 - 1; larger ids cannot be shown

    constexpr QuvId() = default;
    constexpr explicit QuvId(uint32_t value) : _data(value) {}
    explicit QuvId(std::string_view text); // FormatError for text that is none
    static bool TryParse(std::string_view text, QuvId& id);

    // How ids look from now on. The friends server decides; with Mixed, neighbouring ids differ in every place.
    static QuvIdMode Mode();
    static void SetMode(QuvIdMode mode);

    uint32_t Value() const { return _data; }
    explicit operator bool() const { return _data != 0; }
    String ToString() const;
    auto operator<=>(const QuvId&) const = default;

private:
    uint32_t _data = 0;
};

} // namespace S

template <> struct std::hash<S::QuvId> {
    size_t operator()(S::QuvId id) const noexcept { return id.Value(); }
};

// Travels as its number. Older peers wrote an empty array, which reads as 0.
template <> struct record::TypeFor<S::QuvId> {
    static constexpr Type Make() { return {.kind = Kind::UInt32, .size = sizeof(S::QuvId), .emptyIsZero = true}; }
};
