/*
 * Signs payloads with a shared key and checks such signatures, on top of a small MD5 helper. The
 * signature is the MD5 of the decoded key bytes followed by the payload, and it is put in front of
 * the payload. CheckSignature computes it again over what follows the first 16 bytes and compares.
 * GetData merely cuts those bytes off without checking them, so a receiver calls CheckSignature
 * first.
 */
#include "sharedlogic/layouts/MessageCoder.h"

#include <charconv>
#include <openssl/crypto.h>
#include <openssl/evp.h>

namespace Md5 {

// Feeds the parts to one running digest, so the result equals the MD5 of all parts joined in
// order, without copying them into one buffer.
std::array<uint8_t, 16> Compute(std::initializer_list<std::span<const uint8_t>> parts) {
    std::array<uint8_t, 16> digest{};
    EVP_MD_CTX* context = EVP_MD_CTX_new();
    // Once a step fails, done stays false and the later steps are skipped. The throw waits until
    // the context is freed, so a failure leaks nothing. MD5 can be missing where OpenSSL is
    // restricted to approved algorithms.
    bool done = EVP_DigestInit_ex(context, EVP_md5(), nullptr);
    for (std::span<const uint8_t> part : parts) done = done && EVP_DigestUpdate(context, part.data(), part.size());
    done = done && EVP_DigestFinal_ex(context, digest.data(), nullptr);
    EVP_MD_CTX_free(context);
    if (!done) throw Error("this machine's OpenSSL computes no MD5");
    return digest;
}

Bytes MD5byteArray(std::span<const uint8_t> bytes) { return Bytes(std::span<const uint8_t>(Compute({bytes}))); }

// The width of two keeps leading zeros: byte 10 becomes "0a", not "a". Without it the text could
// be shorter than 32 digits.
String MD5string(std::span<const uint8_t> bytes) { return Format("{:02x}", fmt::join(Compute({bytes}), "")); }

} // namespace Md5

namespace TavrinLib::ServerShared::MessageCoder {

// The key goes in as decoded bytes, not as its text: 32 digits give 16 bytes. Key first and
// payload second is part of the format, and both sides must keep that order. A malformed key
// throws FormatError from the decoder.
static std::array<uint8_t, SignatureLength> SignatureOf(std::span<const uint8_t> payload, std::string_view key) {
    return Md5::Compute({ConvertHexStringToByteArray(key).Span(), payload});
}

// The result starts as the 16 signature bytes and the payload is appended: a payload of 5 bytes
// gives a body of 21.
Bytes AddSignature(const Bytes& payload, std::string_view key) {
    Bytes body{std::span<const uint8_t>(SignatureOf(payload.Span(), key))};
    body.Std().insert(body.end(), payload.Span().begin(), payload.Span().end());
    return body;
}

bool CheckSignature(std::span<const uint8_t> signedBody, std::string_view key) {
    // Must come before subspan, which may not start past the end. A body of exactly 16 bytes
    // passes on and is checked as a signed empty payload.
    if (signedBody.size() < SignatureLength) return false;
    auto expected = SignatureOf(signedBody.subspan(SignatureLength), key);
    // CRYPTO_memcmp takes the same time wherever the bytes differ; an ordinary comparison could
    // end early and let its timing tell how many leading bytes matched.
    return CRYPTO_memcmp(expected.data(), signedBody.data(), SignatureLength) == 0;
}

Bytes GetData(std::span<const uint8_t> signedBody) {
    // An empty result means either a signed empty payload or a body too short to hold a signature;
    // CheckSignature tells the two apart.
    return signedBody.size() <= SignatureLength ? Bytes() : Bytes(signedBody.subspan(SignatureLength));
}

Bytes ConvertHexStringToByteArray(std::string_view digits) {
    // An even count also keeps the loop inside the text, since each pass reads the digits at i and
    // i + 1.
    if (digits.size() % 2)
        throw FormatError(
            fmt::format("The binary key cannot have an odd number of digits: {}", digits.size())); // never the key
    Bytes bytes;
    for (size_t i = 0; i < digits.size(); i += 2) {
        uint8_t byte = 0;
        auto [end, error] = std::from_chars(digits.data() + i, digits.data() + i + 2, byte, 16);
        // Both tests are needed. For "g4" from_chars reports an error, but for "4g" it succeeds
        // with 4 and stops one character early, which only the comparison of end catches.
        if (error != std::errc() || end != digits.data() + i + 2)
            throw FormatError("The binary key holds more than hexadecimal digits");
        bytes.Add(byte);
    }
    return bytes;
}

} // namespace TavrinLib::ServerShared::MessageCoder
