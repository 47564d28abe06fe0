/*
 * Converts short ids between their number and their text of six base-36 digits, with the most
 * significant digit first. Parsing and printing share one table of offsets, chosen by the mode:
 * printing adds an offset to each digit and parsing takes it off again. The table is global to the
 * process, so the mode has to be set before texts are read or shown, and a text reads back to its
 * id only under the mode that made it.
 */
#include "sharedlogic/layouts/QuvId.h"

#include <atomic>

namespace S {

namespace {

// The place of a symbol is the value of its digit: '0' is 0, 'A' is 10 and 'Z' is 35.
constexpr std::string_view QuvIdAlphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
constexpr uint32_t QuvIdRadix = 36;
constexpr size_t QuvIdDigits = 6;
using QuvIdOffsets = std::array<uint32_t, QuvIdDigits>; // added to each digit when it is shown

constexpr QuvIdOffsets QuvIdPlain{};
constexpr QuvIdOffsets QuvIdMixed = {17, 29, 5, 23, 11, 31};
// Points to one of the two constant tables, so nothing is ever freed, and a switch of mode is a
// single atomic store.
std::atomic<const QuvIdOffsets*> quvIdOffsets = &QuvIdPlain;

} // namespace

QuvIdMode QuvId::Mode() { return quvIdOffsets == &QuvIdPlain ? QuvIdMode::Default : QuvIdMode::Mixed; }
// Texts carry no mark of their mode. One that was made under the other mode still parses, but to a
// different number.
void QuvId::SetMode(QuvIdMode mode) { quvIdOffsets = mode == QuvIdMode::Default ? &QuvIdPlain : &QuvIdMixed; }

QuvId::QuvId(std::string_view text) {
    std::string digits = String(text).ToUpper().Std();
    // The dash is optional, but is accepted only in the middle of a text of seven characters:
    // "4F2-00K" and "4F200K" are the same id, while "4F-200K" fails the length check below.
    if (digits.size() == QuvIdDigits + 1 && digits[3] == '-') digits.erase(3, 1);
    if (digits.size() != QuvIdDigits) throw FormatError("Unsupported format");
    // The table is fetched once, so a change of mode on another thread cannot split one text
    // between two tables.
    const QuvIdOffsets& offsets = *quvIdOffsets;
    uint32_t weight = 1;
    // Runs from the last digit, which weighs 1, to the first, which weighs 36^5. Even the final
    // step to 36^6 still fits into 32 bits.
    for (size_t i = QuvIdDigits; i-- > 0; weight *= QuvIdRadix) {
        size_t digit = QuvIdAlphabet.find(digits[i]);
        if (digit == std::string_view::npos)
            throw FormatError(fmt::format("Unsupported symbol at {} in : '{}'", i, digits));
        // The radix is added before the offset is taken off, so the unsigned difference cannot go
        // below zero. With offset 31, 'A' gives (10 + 36 - 31) % 36 = 15.
        _data += (static_cast<uint32_t>(digit) + QuvIdRadix - offsets[i]) % QuvIdRadix * weight;
    }
}

bool QuvId::TryParse(std::string_view text, QuvId& id) {
    // Cleared first, so after a failure the caller holds the zero id and not an old value.
    id = {};
    try {
        id = QuvId(text);
        return true;
    } catch (const FormatError&) {
        return false;
    }
}

String QuvId::ToString() const {
    // The constructor from a number accepts all 32 bits, but six digits reach only to MaxValue.
    if (_data > MaxValue) throw RangeError(fmt::format("The id {} has no text", _data));
    const QuvIdOffsets& offsets = *quvIdOffsets;
    // The dash is already in place; the loop steps over it by writing digits 3 to 5 one position
    // further on. In the default mode 37 becomes "000-011", in the mixed mode "HT5-NCW".
    char text[] = "000-000";
    uint32_t rest = _data;
    for (size_t i = QuvIdDigits; i-- > 0; rest /= QuvIdRadix)
        text[i < 3 ? i : i + 1] = QuvIdAlphabet[(rest + offsets[i]) % QuvIdRadix];
    return text;
}

} // namespace S
