// Bytes as text in the usual alphabet, with padding.
#pragma once

#include "base/Bytes.h"
#include "base/String.h"

#include <optional>

namespace Base64 {

std::string Encode(std::span<const uint8_t> bytes);
std::optional<Bytes> Decode(std::string_view text); // none when the text is not Base64

} // namespace Base64
