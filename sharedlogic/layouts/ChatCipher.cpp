/*
 * Turns a chat record into JSON text behind a length prefix, and enciphers such bytes with XTEA in
 * blocks of eight, each block by itself. Encrypt pads the last block and appends the true length,
 * which Decrypt needs to cut the padding off again. Both directions share Mix and the key words,
 * so a change to the byte order or key schedule must be made in both.
 */
#include "sharedlogic/layouts/ChatCipher.h"

#include "base/Json.h"
#include "sharedlogic/layouts/MessageCoder.h"

namespace TavrinLib::ChatCommon {

namespace {

constexpr size_t Block = 8;
constexpr uint32_t Rounds = 32, Delta = 0x9E3779B9;

// Blocks are read high byte first: 01 02 03 04 gives 0x01020304. The casts keep the shifts
// unsigned.
uint32_t ReadWord(const uint8_t* at) {
    return static_cast<uint32_t>(at[0]) << 24 | static_cast<uint32_t>(at[1]) << 16 | static_cast<uint32_t>(at[2]) << 8 |
           at[3];
}
void WriteWord(uint8_t* at, uint32_t word) {
    for (int i = 0; i < 4; i++) at[i] = static_cast<uint8_t>(word >> (24 - 8 * i));
}
uint32_t Mix(uint32_t half, uint32_t sum, uint32_t key) { return (((half << 4) ^ (half >> 5)) + half) ^ (sum + key); }

} // namespace

// Key words are read low byte first, unlike the blocks: 01 02 03 04 gives 0x04030201.
ChatCipher::ChatCipher(std::string_view key) {
    Bytes bytes = ServerShared::MessageCoder::ConvertHexStringToByteArray(key);
    if (bytes.Size() != 16) throw FormatError("the chat key must have 32 hexadecimal digits");
    for (size_t i = 0; i < 4; i++) {
        const uint8_t* at = bytes.Data() + 4 * i;
        _key[i] = at[0] | static_cast<uint32_t>(at[1]) << 8 | static_cast<uint32_t>(at[2]) << 16 |
                  static_cast<uint32_t>(at[3]) << 24;
    }
}

Bytes ChatCipher::Encrypt(std::span<const uint8_t> payload) const {
    Bytes message(payload);
    std::vector<uint8_t>& bytes = message.Std();
    // Rounds up to whole blocks and fills with zeros: 13 bytes become 16, and an empty payload
    // stays empty.
    bytes.resize((payload.size() + Block - 1) / Block * Block);
    for (size_t i = 0; i < bytes.size(); i += Block) {
        uint32_t a = ReadWord(&bytes[i]), b = ReadWord(&bytes[i + 4]), sum = 0;
        for (uint32_t round = 0; round < Rounds; round++) {
            a += Mix(b, sum, _key[sum & 3]);
            sum += Delta;
            b += Mix(a, sum, _key[sum >> 11 & 3]);
        }
        WriteWord(&bytes[i], a);
        WriteWord(&bytes[i + 4], b);
    }
    // The length goes last, unenciphered, in bits and low byte first: 13 bytes give 104, written
    // 68 00 00 00.
    uint32_t bits = static_cast<uint32_t>(payload.size() * 8);
    for (int i = 0; i < 4; i++) bytes.push_back(static_cast<uint8_t>(bits >> 8 * i));
    return message;
}

Bytes ChatCipher::Decrypt(std::span<const uint8_t> message) const {
    if (message.size() < 4 || (message.size() - 4) % Block) throw FormatError("an enciphered message has whole blocks");
    const uint8_t* end = message.data() + message.size() - 4;
    uint32_t bits = end[0] | static_cast<uint32_t>(end[1]) << 8 | static_cast<uint32_t>(end[2]) << 16 |
                    static_cast<uint32_t>(end[3]) << 24;
    // After this check the final resize can only shorten the payload.
    if (bits % 8 || bits / 8 > message.size() - 4) throw FormatError("an enciphered message is longer than it can be");
    Bytes payload(message.first(message.size() - 4));
    std::vector<uint8_t>& bytes = payload.Std();
    for (size_t i = 0; i < bytes.size(); i += Block) {
        // Starts from the sum that Encrypt ends with, 0xC6EF3720 after wrapping to 32 bits, and
        // undoes its steps in reverse order.
        uint32_t a = ReadWord(&bytes[i]), b = ReadWord(&bytes[i + 4]), sum = Delta * Rounds;
        for (uint32_t round = 0; round < Rounds; round++) {
            b -= Mix(a, sum, _key[sum >> 11 & 3]);
            sum -= Delta;
            a -= Mix(b, sum, _key[sum & 3]);
        }
        WriteWord(&bytes[i], a);
        WriteWord(&bytes[i + 4], b);
    }
    bytes.resize(bits / 8);
    return payload;
}

Bytes ChatCipher::Write(const ChatProtocol& record) {
    String text = Json::Write(record);
    std::vector<uint8_t> payload;
    size_t length = text.View().size();
    // Seven bits a byte, lowest first, the high bit set while more follow: 300 becomes AC 02.
    for (; length >= 0x80; length >>= 7) payload.push_back(static_cast<uint8_t>(length | 0x80));
    payload.push_back(static_cast<uint8_t>(length));
    payload.insert(payload.end(), text.View().begin(), text.View().end());
    return Bytes(std::span<const uint8_t>(payload));
}

Ref<ChatProtocol> ChatCipher::Read(std::span<const uint8_t> payload) {
    std::span<const uint8_t> rest = payload;
    size_t length = 0;
    for (int shift = 0;; shift += 7) {
        // Allows five length bytes at most, with shifts 0 to 28.
        if (rest.empty() || shift > 28) throw FormatError("a chat record begins with its length");
        uint8_t group = rest.front();
        rest = rest.subspan(1);
        length |= static_cast<size_t>(group & 0x7F) << shift;
        if (group < 0x80) break;
    }
    if (length != rest.size()) throw FormatError("a chat record has another length than it says");
    auto record = Json::Read<Ref<ChatProtocol>>({reinterpret_cast<const char*>(rest.data()), rest.size()});
    // JSON null parses to no record, so callers of Read never get null.
    if (!record) throw FormatError("a chat message without a record");
    return record;
}

} // namespace TavrinLib::ChatCommon
