/*
 * Turns values into bytes and back through one of two interchangeable serializers, MessagePack or
 * indented JSON, picked by one shared pointer, and separately turns UTF-8 text into UTF-16 bytes.
 */
#include "base/Serializer.h"

#include "base/Json.h"
#include "base/MessagePack.h"
#include "base/Utf8.h"

namespace {
BinaryMessagePackSerializer binarySerializer;
TextJsonSerializer textSerializer;
// Binary until SetTextMode runs; it points at static objects, so nobody frees it.
ISerializer* presentSerializer = &binarySerializer;
} // namespace

Bytes BinaryMessagePackSerializer::Serialize(const record::Type& type, const void* value) {
    return MessagePack::WriteValue(type, value);
}

void BinaryMessagePackSerializer::Deserialize(const record::Type& type, std::span<const uint8_t> bytes, void* to) {
    MessagePack::ReadValue(type, bytes, to);
}

Bytes TextJsonSerializer::Serialize(const record::Type& type, const void* value) {
    return Bytes(Json::WriteValue(type, value, {.indented = true}).View());
}

void TextJsonSerializer::Deserialize(const record::Type& type, std::span<const uint8_t> bytes, void* to) {
    Json::ReadValue(type, {reinterpret_cast<const char*>(bytes.data()), bytes.size()}, to, Json::Rules::Plain);
}

// A caller that keeps this reference stays with the serializer chosen then, even after a mode
// switch.
ISerializer& Serializer::Implementation() { return *presentSerializer; }
void Serializer::SetBinaryMode() { presentSerializer = &binarySerializer; }
void Serializer::SetTextMode() { presentSerializer = &textSerializer; }

namespace StringUtils {

Bytes GetBytes(std::string_view text) {
    std::u16string units = utf8::ToUtf16(text);
    std::vector<uint8_t> bytes;
    bytes.reserve(units.size() * 2);
    for (char16_t unit : units) {
        // Low byte first, whatever the machine's own order: "A" (0x0041) gives 41 00. A character
        // above U+FFFF is two units, so four bytes.
        bytes.push_back(static_cast<uint8_t>(unit));
        bytes.push_back(static_cast<uint8_t>(unit >> 8));
    }
    return Bytes(std::span<const uint8_t>(bytes));
}

} // namespace StringUtils
