// The event server's byte format: a tag byte (ObjectType), then the value's layout. Any thread may use it.
#pragma once

#include "base/Bytes.h"
#include "game/legacy/net/ByteStreams.h"
#include "game/legacy/net/NodeValue.h"

namespace NodeNet::BinarySerialization {

enum class ObjectType : uint8_t;

class BinaryExtender {
public:
    static constexpr int MaxDepth = 64; // of values inside values, when reading

    static String SerializeToString(const NodeValue& value); // Base64
    static NodeValue Deserialize(std::string_view text);     // empty when it is not Base64

    // `bytesBefore` zeros, then the value.
    static Bytes GetBytes(const NodeValue& value, size_t bytesBefore = 0, ByteWriter* scratch = nullptr);
    static void Serialize(const NodeValue& value, ByteWriter& writer); // from the writer's start

    // What cannot be read is logged and gives an empty value. The typed forms throw for a value of another kind.
    static NodeValue GetObject(std::span<const uint8_t> bytes, size_t offset = 0);
    template <class T> static std::optional<T> GetObject(std::span<const uint8_t> bytes, size_t offset = 0) {
        return Typed<T>(GetObject(bytes, offset));
    }

    static void WriteObject(ByteWriter& writer, const NodeValue& value); // RangeError for over 255 byte-keyed entries
    static NodeValue ReadObject(ByteReader& reader);                     // throws FormatError
    template <class T> static std::optional<T> ReadObject(ByteReader& reader) { return Typed<T>(ReadObject(reader)); }

    static ObjectType GetObjectType(const NodeValue& value);

private:
    template <class T> static std::optional<T> Typed(const NodeValue& value) {
        return value.IsEmpty() ? std::nullopt : std::optional<T>(value.As<T>());
    }
};

} // namespace NodeNet::BinarySerialization
