/*
 * Calculates with decimal numbers, each held as a whole number of up to 96 bits, a count of
 * fraction digits (the scale) and a sign. Sums, products and comparisons first form an exact
 * result in Wide; sums and products are then cut back by ToDecimal. Division works digit by digit
 * instead. Floating-point values come in through their printed digits. Where digits must go,
 * halves are rounded to the even neighbour.
 */
#include "base/Decimal.h"

#include "base/Error.h"

#include <array>
#include <charconv>
#include <cmath>
#include <limits>

namespace {

// 10^28 still fits into 96 bits, so every entry of PowersOfTen can be a factor in Wide::Product.
constexpr int MaxScale = 28;
constexpr unsigned __int128 MaxMagnitude = (static_cast<unsigned __int128>(1) << 96) - 1;

constexpr auto PowersOfTen = [] {
    std::array<unsigned __int128, MaxScale + 1> powers{1};
    for (int i = 1; i <= MaxScale; ++i) powers[i] = powers[i - 1] * 10;
    return powers;
}();

} // namespace

// A product or an aligned sum before it is cut back to 96 bits: 192 bits in words of 32, lowest first.
struct Decimal::Wide {
    // A product fills six words; the seventh takes the carry when two are added.
    std::array<uint32_t, 7> words{};

    // Multiplication as on paper, with words as digits. Only the lower 96 bits of each factor are
    // read, so larger values must be split first.
    static Wide Product(Magnitude a, Magnitude b) {
        Wide result;
        for (int i = 0; i < 3; ++i) {
            uint64_t carry = 0;
            uint64_t factor = static_cast<uint32_t>(a >> (32 * i));
            for (int j = 0; j < 3; ++j) {
                // Cannot overflow: the largest product of two words plus two more words is exactly
                // 2^64 - 1.
                carry += factor * static_cast<uint32_t>(b >> (32 * j)) + result.words[i + j];
                result.words[i + j] = static_cast<uint32_t>(carry);
                carry >>= 32;
            }
            result.words[i + 3] = static_cast<uint32_t>(carry);
        }
        return result;
    }

    Wide& operator+=(const Wide& other) {
        uint64_t carry = 0;
        for (size_t i = 0; i < words.size(); ++i) {
            carry += static_cast<uint64_t>(words[i]) + other.words[i];
            words[i] = static_cast<uint32_t>(carry);
            carry >>= 32;
        }
        return *this;
    }

    // `smaller` must not exceed this number. A negative `borrow` shifts down to -1 and so takes
    // one from the next word.
    Wide& operator-=(const Wide& smaller) {
        int64_t borrow = 0;
        for (size_t i = 0; i < words.size(); ++i) {
            borrow += static_cast<int64_t>(words[i]) - smaller.words[i];
            words[i] = static_cast<uint32_t>(borrow);
            borrow >>= 32;
        }
        return *this;
    }

    // Divides in place from the highest word down and returns the digit that fell off.
    uint32_t DivideByTen() {
        uint64_t rest = 0;
        for (size_t i = words.size(); i-- > 0;) {
            rest = rest << 32 | words[i];
            words[i] = static_cast<uint32_t>(rest / 10);
            rest %= 10;
        }
        return static_cast<uint32_t>(rest);
    }

    bool FitsMagnitude() const { return (words[3] | words[4] | words[5] | words[6]) == 0; }
    Magnitude ToMagnitude() const {
        return static_cast<Magnitude>(words[2]) << 64 | static_cast<uint64_t>(words[1]) << 32 | words[0];
    }

    std::strong_ordering operator<=>(const Wide& other) const {
        for (size_t i = words.size(); i-- > 0;)
            if (words[i] != other.words[i]) return words[i] <=> other.words[i];
        return std::strong_ordering::equal;
    }

    // Drops fraction digits until the number fits, rounding halves to even.
    Decimal ToDecimal(int scale, bool negative) const {
        Wide rest = *this;
        // Rounding up can carry the number to 2^96, which no longer fits; then the outer loop
        // drops one more digit.
        while (scale > MaxScale || !rest.FitsMagnitude()) {
            uint32_t last = 0;
            bool sticky = false;
            while (scale > MaxScale || !rest.FitsMagnitude()) {
                // Only fraction digits may be dropped. With none left, the whole part itself is
                // too large.
                if (scale == 0) throw RangeError("decimal number too large");
                sticky |= last != 0;
                last = rest.DivideByTen();
                --scale;
            }
            // `last` is the highest dropped digit and `sticky` tells whether anything below it was
            // not 0. Cut to one fraction digit, 0.25 gives 0.2, 0.35 gives 0.4 and 0.251 gives
            // 0.3.
            if (last > 5 || (last == 5 && (sticky || (rest.words[0] & 1)))) rest += Wide{{1}};
        }
        return {rest.ToMagnitude(), scale, negative};
    }
};

// Seven significant digits hide the binary error of a float, so 0.1f becomes exactly 0.1; a double
// gets fifteen.
Decimal::Decimal(float value) : Decimal(FromSignificant(value, 7)) {}
Decimal::Decimal(double value) : Decimal(FromSignificant(value, 15)) {}

Decimal Decimal::FromSignificant(double value, int digits) {
    // The limit is 2^96, one more than the largest magnitude.
    if (!std::isfinite(value) || std::fabs(value) >= 7.9228162514264338e28)
        throw RangeError("number does not fit a decimal");
    char text[40];
    auto end = std::to_chars(text, text + sizeof text, std::fabs(value), std::chars_format::scientific, digits - 1).ptr;
    Magnitude magnitude = 0;
    const char* at = text;
    for (; *at != 'e'; ++at)
        if (*at != '.') magnitude = magnitude * 10 + (*at - '0');
    int exponent = 0;
    // from_chars takes a minus but no plus, so a plus is stepped over.
    std::from_chars(at + (at[1] == '+' ? 2 : 1), end, exponent);

    // 1234.5 is printed as 1.23450000000000e+03, so the scale is 15 - 1 - 3 = 11. Dropping ten
    // zeros leaves 12345 with scale 1.
    int scale = digits - 1 - exponent;
    while (magnitude != 0 && scale > 0 && magnitude % 10 == 0) magnitude /= 10, --scale;
    if (magnitude == 0) return {};
    if (scale < 0) return {magnitude * PowersOfTen[-scale], 0, value < 0};
    if (scale <= MaxScale) return {magnitude, scale, value < 0};
    bool exact;
    // At most fifteen digits this far behind the point round to zero. Otherwise the number has a
    // scale above 28 for a moment, and Cut() brings it down without using PowersOfTen.
    return scale > 2 * MaxScale ? Decimal() : Decimal(magnitude, scale, value < 0).Cut(MaxScale, exact);
}

// Rounds to the given number of fraction digits; halves go to the even neighbour.
Decimal Decimal::Cut(int digits, bool& exact) const {
    exact = true;
    // Zeros are not added: a number with fewer fraction digits stays as it is.
    if (_scale <= digits) return *this;
    Magnitude kept = Digits();
    uint32_t last = 0;
    bool sticky = false;
    for (int i = _scale; i > digits; --i) {
        sticky |= last != 0;
        last = static_cast<uint32_t>(kept % 10);
        kept /= 10;
    }
    // Exact means that only zeros were dropped.
    exact = !sticky && last == 0;
    if (last > 5 || (last == 5 && (sticky || (kept & 1)))) ++kept;
    return {kept, digits, _negative};
}

Decimal Decimal::Truncate() const { return {Digits() / PowersOfTen[_scale], 0, _negative}; }

Decimal Decimal::Floor() const {
    Decimal whole = Truncate();
    // Truncate() goes toward zero, so a negative number with a fraction needs one less: -2.5 gives
    // -2 and then -3.
    return _negative && whole != *this ? whole - Decimal(1) : whole;
}

Decimal Decimal::Round(int digits) const {
    bool exact;
    return Cut(digits, exact);
}

// Takes an optional minus, digits, and a point with digits on both sides; a plus, spaces or an
// exponent fail. Nothing is rounded: a number that does not fit fails and leaves `result` alone.
// Zeros at the end count, so "1.50" keeps scale 2.
bool Decimal::TryParse(std::string_view text, Decimal& result) {
    bool negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);
    Magnitude magnitude = 0;
    int scale = -1; // counts the digits behind the point
    bool any = false;
    for (char c : text) {
        if (c == '.' && scale < 0 && any) {
            scale = 0;
            continue;
        }
        if (c < '0' || c > '9' || scale == MaxScale) return false;
        magnitude = magnitude * 10 + (c - '0');
        // Checked after each digit, so the next multiplication by ten stays far inside 128 bits.
        if (magnitude > MaxMagnitude) return false;
        any = true;
        if (scale >= 0) ++scale;
    }
    if (!any || scale == 0) return false;
    result = {magnitude, scale < 0 ? 0 : scale, negative};
    return true;
}

Decimal Decimal::Parse(std::string_view text) {
    Decimal result;
    if (!TryParse(text, result)) throw FormatError("not a decimal number: " + std::string(text));
    return result;
}

int Decimal::Write(char* buffer) const {
    char digits[MaxTextLength];
    int count = 0;
    // Collects the digits lowest first, and at least one more than the scale, so that a digit
    // stands before the point: 5 with scale 2 becomes "0.05". The buffer needs room for
    // MaxTextLength characters and gets no terminating zero.
    for (Magnitude rest = Digits(); rest != 0 || count <= _scale; rest /= 10)
        digits[count++] = static_cast<char>('0' + static_cast<int>(rest % 10));
    char* out = buffer;
    // A zero can carry the negative flag but is written without a minus.
    if (_negative && Digits() != 0) *out++ = '-';
    while (count > 0) {
        if (count == _scale) *out++ = '.';
        *out++ = digits[--count];
    }
    return static_cast<int>(out - buffer);
}

std::string Decimal::ToString() const {
    char buffer[MaxTextLength];
    return {buffer, static_cast<size_t>(Write(buffer))};
}

Decimal::operator int64_t() const {
    Magnitude whole = Digits() / PowersOfTen[_scale];
    constexpr auto Limit = static_cast<Magnitude>(std::numeric_limits<int64_t>::max());
    // The negative side reaches one further, to -2^63. The fraction was cut toward zero before.
    if (whole > Limit + _negative) throw RangeError("decimal number does not fit an integer: " + ToString());
    auto bits = static_cast<uint64_t>(whole);
    // Negated while unsigned, since 2^63 has no positive int64 counterpart.
    return static_cast<int64_t>(_negative ? 0 - bits : bits);
}

Decimal::operator int32_t() const {
    auto value = static_cast<int64_t>(*this);
    if (value != static_cast<int32_t>(value)) throw RangeError("decimal number does not fit an integer: " + ToString());
    return static_cast<int32_t>(value);
}

Decimal::operator double() const {
    double magnitude = static_cast<double>(_low) + static_cast<double>(_high) * 0x1p64;
    double value = magnitude / static_cast<double>(PowersOfTen[_scale]);
    return _negative ? -value : value;
}

Decimal Decimal::operator-() const { return {Digits(), _scale, !_negative}; }

Decimal operator+(const Decimal& a, const Decimal& b) {
    // Both sides are brought to the finer scale: 1.5 + 0.25 becomes 150 + 25 with scale 2.
    int scale = std::max(a._scale, b._scale);
    auto left = Decimal::Wide::Product(a.Digits(), PowersOfTen[scale - a._scale]);
    auto right = Decimal::Wide::Product(b.Digits(), PowersOfTen[scale - b._scale]);
    if (a._negative == b._negative) return (left += right).ToDecimal(scale, a._negative);
    // The smaller magnitude is taken from the larger, as `-=` requires, and the larger one gives
    // the sign.
    if (left >= right) return (left -= right).ToDecimal(scale, a._negative);
    return (right -= left).ToDecimal(scale, b._negative);
}

Decimal operator*(const Decimal& a, const Decimal& b) {
    // The scales add up to 56 at most; ToDecimal cuts that to 28.
    return Decimal::Wide::Product(a.Digits(), b.Digits()).ToDecimal(a._scale + b._scale, a._negative != b._negative);
}

Decimal operator/(const Decimal& a, const Decimal& b) {
    Decimal::Magnitude divisor = b.Digits();
    if (divisor == 0) throw RangeError("decimal division by zero");
    Decimal::Magnitude quotient = a.Digits() / divisor;
    Decimal::Magnitude rest = a.Digits() % divisor;
    int scale = a._scale - b._scale;
    bool extended = false; // digits were added, so zeros at the end mean nothing
    // Each pass brings down one more digit: 1 / 8 goes through 1, 12 and 125 with scale 3. A
    // negative scale cannot be stored, so it goes on even without a remainder: 6 / 0.5 starts with
    // scale -1 and reaches 12 at scale 0.
    while (scale < 0 || (rest != 0 && scale < MaxScale)) {
        Decimal::Magnitude next = quotient * 10 + rest * 10 / divisor;
        if (next > MaxMagnitude) {
            // Whole digits are still missing here; later only fraction digits would be lost, and
            // the rounding below covers them.
            if (scale < 0) throw RangeError("decimal number too large");
            break;
        }
        extended |= rest != 0;
        quotient = next;
        rest = rest * 10 % divisor;
        ++scale;
    }
    if (rest * 2 > divisor || (rest * 2 == divisor && (quotient & 1))) ++quotient;
    // Rounding up can give exactly 2^96, too wide for a factor of Product, so it goes in as half
    // of it times two.
    if (quotient > MaxMagnitude)
        return Decimal::Wide::Product(quotient / 2, 2).ToDecimal(scale, a._negative != b._negative);
    // A division that needed no more digits keeps its zeros: 1.20 / 1 stays 1.20.
    if (extended)
        while (scale > 0 && quotient % 10 == 0) quotient /= 10, --scale;
    return {quotient, scale, a._negative != b._negative};
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
    // Zeros are equal whatever their signs and scales.
    if (a.Digits() == 0 && b.Digits() == 0) return std::strong_ordering::equal;
    if (a._negative != b._negative) {
        if (a.Digits() == 0) return b._negative ? std::strong_ordering::greater : std::strong_ordering::less;
        return a._negative ? std::strong_ordering::less : std::strong_ordering::greater;
    }
    // Each side is multiplied by the other's power of ten, so 1.5 and 1.50 both become 1500.
    auto left = Decimal::Wide::Product(a.Digits(), PowersOfTen[b._scale]);
    auto right = Decimal::Wide::Product(b.Digits(), PowersOfTen[a._scale]);
    // Of two negative numbers, the one with the larger magnitude is the smaller.
    return a._negative ? right <=> left : left <=> right;
}
