/*
 * Formats the messages of failed checks and throws them as the matching error type; no function
 * here returns, so callers need no code after them.
 */
#include "base/Error.h"

#include <fmt/format.h>

namespace detail {

void ThrowNull(std::string_view what) { throw NullError(fmt::format("Used an empty {}", what)); }

void ThrowRange(std::string_view what, int64_t index, int64_t count) {
    throw RangeError(fmt::format("Index {} is outside of a {} with {} elements", index, what, count));
}

void ThrowNoKey(std::string_view map, std::string_view key) { throw RangeError(fmt::format("No {} \"{}\"", map, key)); }

} // namespace detail
