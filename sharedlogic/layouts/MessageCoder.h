// The signature in front of every request to the game server: it proves that the sender knows the key that both share.
// Answers bear none.
#pragma once

#include "base/Bytes.h"
#include "base/String.h"

#include <array>

namespace Md5 {
std::array<uint8_t, 16> Compute(std::initializer_list<std::span<const uint8_t>> parts);
Bytes MD5byteArray(std::span<const uint8_t> bytes);
String MD5string(std::span<const uint8_t> bytes); // 32 lower-case digits
} // namespace Md5

namespace TavrinLib::ServerShared::MessageCoder {

// 32 hexadecimal digits. Client and server take theirs from their settings; this is what those start with.
inline constexpr const char* AuthKey = "8f3b1d6a52c94e07b6e1f02d9a47c35e";
inline constexpr size_t SignatureLength = 16;

Bytes AddSignature(const Bytes& payload, std::string_view key = AuthKey);
bool CheckSignature(std::span<const uint8_t> signedBody, std::string_view key = AuthKey);
Bytes GetData(std::span<const uint8_t> signedBody); // what follows the signature
Bytes ConvertHexStringToByteArray(std::string_view digits);

} // namespace TavrinLib::ServerShared::MessageCoder
