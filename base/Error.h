// The errors that everything of ours throws. Catch `Error` to catch them all; the message says what was expected
// and what was found.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Something that is null, or an engine object that was destroyed, was used.
class NullError : public Error {
public:
    using Error::Error;
};

// An index, key or value lies outside of what is there.
class RangeError : public Error {
public:
    using Error::Error;
};

// Bytes or text from outside that cannot be read.
class FormatError : public Error {
public:
    using Error::Error;
};

namespace detail {

[[noreturn]] void ThrowNull(std::string_view what);
[[noreturn]] void ThrowRange(std::string_view what, int64_t index, int64_t count);
[[noreturn]] void ThrowNoKey(std::string_view map, std::string_view key);

// The plain name of a type, for messages: "S::PriceDef".
template <class T> constexpr std::string_view TypeName() {
    std::string_view text = __PRETTY_FUNCTION__;
    size_t from = text.find("T = ") + 4;
    return text.substr(from, text.find_first_of(";]", from) - from);
}

} // namespace detail
