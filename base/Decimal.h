// An exact decimal number: up to 96 bits with a scale of 0 to 28 fraction digits. The player state computes rewards
// with it, and its text keeps the scale (1.50 stays 1.50), because the state's hash covers that text.
#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

class Decimal {
public:
    constexpr Decimal() = default;
    constexpr Decimal(int32_t value) : Decimal(static_cast<int64_t>(value)) {}
    constexpr Decimal(int64_t value)
        : _low(value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value)), _negative(value < 0) {}
    explicit Decimal(float value);  // keeps 7 significant digits
    explicit Decimal(double value); // keeps 15 significant digits

    static Decimal Parse(std::string_view text); // only plain notation: "-12.50"
    static bool TryParse(std::string_view text, Decimal& result);

    std::string ToString() const;
    static constexpr int MaxTextLength = 32;
    int Write(char* buffer) const; // the length of the text; the buffer holds MaxTextLength

    int Scale() const { return _scale; }
    bool IsNegative() const { return _negative; }
    Decimal Truncate() const;
    Decimal Floor() const;
    Decimal Round(int digits = 0) const; // halves go to the even neighbour

    // Fractions are cut; a number that does not fit is a RangeError.
    explicit operator int32_t() const;
    explicit operator int64_t() const;
    explicit operator float() const { return static_cast<float>(static_cast<double>(*this)); }
    explicit operator double() const;

    Decimal operator-() const;
    friend Decimal operator+(const Decimal& a, const Decimal& b);
    friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }
    friend Decimal operator*(const Decimal& a, const Decimal& b);
    friend Decimal operator/(const Decimal& a, const Decimal& b); // by zero: RangeError
    Decimal& operator+=(const Decimal& other) { return *this = *this + other; }
    Decimal& operator-=(const Decimal& other) { return *this = *this - other; }
    Decimal& operator*=(const Decimal& other) { return *this = *this * other; }
    Decimal& operator/=(const Decimal& other) { return *this = *this / other; }

    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);
    friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }

private:
    using Magnitude = unsigned __int128;
    struct Wide;

    Decimal(Magnitude magnitude, int scale, bool negative)
        : _low(static_cast<uint64_t>(magnitude)), _high(static_cast<uint32_t>(magnitude >> 64)),
          _scale(static_cast<uint8_t>(scale)), _negative(negative) {}
    Magnitude Digits() const { return static_cast<Magnitude>(_high) << 64 | _low; }
    Decimal Cut(int digits, bool& exact) const;
    static Decimal FromSignificant(double value, int digits);

    uint64_t _low = 0;
    uint32_t _high = 0;
    uint8_t _scale = 0;
    bool _negative = false;
};
