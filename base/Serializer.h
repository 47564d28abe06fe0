// The one way from records to bytes and back for everything that is stored or sent: MessagePack, or indented JSON when
// the start-up chose text mode. What one mode wrote the other cannot read.
#pragma once

#include "base/Record.h"

class ISerializer {
public:
    virtual ~ISerializer() = default;
    // The same for a type that only run time knows.
    virtual Bytes Serialize(const record::Type& type, const void* value) = 0;
    virtual void Deserialize(const record::Type& type, std::span<const uint8_t> bytes, void* to) = 0;

    template <class T> Bytes Serialize(const T& value) { return Serialize(record::TypeOf<T>, &value); }
    template <class T> T Deserialize(const Bytes& bytes) {
        T value = record::Mark<T>::First();
        Deserialize(record::TypeOf<T>, bytes.Span(), &value);
        return value;
    }
};

class BinaryMessagePackSerializer : public ISerializer {
public:
    using ISerializer::Serialize, ISerializer::Deserialize;
    Bytes Serialize(const record::Type& type, const void* value) override;
    void Deserialize(const record::Type& type, std::span<const uint8_t> bytes, void* to) override;
};

class TextJsonSerializer : public ISerializer {
public:
    using ISerializer::Serialize, ISerializer::Deserialize;
    Bytes Serialize(const record::Type& type, const void* value) override;
    void Deserialize(const record::Type& type, std::span<const uint8_t> bytes, void* to) override;
};

class Serializer {
public:
    static ISerializer& Implementation();
    static void SetBinaryMode();
    static void SetTextMode();

    template <class T> static Bytes Serialize(const T& value) { return Implementation().Serialize(value); }
    template <class T> static T Deserialize(const Bytes& bytes) { return Implementation().Deserialize<T>(bytes); }
};

namespace StringUtils {
Bytes GetBytes(std::string_view text); // UTF-16, the low byte first
}
