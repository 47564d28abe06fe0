// The MessagePack form of records, byte for byte as stored states, their hash and our peers expect it: numbers in their
// shortest form, records as arrays. Most code goes through `Serializer`; the writer and reader below are for those who
// put a document together by hand.
//
//     Bytes bytes = MessagePack::Write(profile);
//     auto profile = MessagePack::Read<Ref<UserProfile>>(bytes);
#pragma once

#include "base/Record.h"

#include <bit>

namespace MessagePack {

constexpr int MaxDepth = 64;

class Writer {
public:
    Writer();
    ~Writer();
    Writer(const Writer&) = delete;
    Writer& operator=(const Writer&) = delete;

    void Nil() { Put(0xc0); }
    void Bool(bool value) { Put(value ? 0xc3 : 0xc2); }
    void Int(int64_t value) {
        if (value >= 0)
            UInt(static_cast<uint64_t>(value));
        else if (value >= -32)
            Put(static_cast<uint8_t>(value));
        else
            Negative(value);
    }
    void UInt(uint64_t value) {
        if (value < 0x80)
            Put(static_cast<uint8_t>(value));
        else if (value <= 0xff)
            Put(0xcc, static_cast<uint8_t>(value));
        else if (value <= 0xffff)
            Put(0xcd, static_cast<uint16_t>(value));
        else if (value <= 0xffffffff)
            Put(0xce, static_cast<uint32_t>(value));
        else
            Put(0xcf, value);
    }
    void Float(float value) { Put(0xca, std::bit_cast<uint32_t>(value)); }
    void Double(double value) { Put(0xcb, std::bit_cast<uint64_t>(value)); }
    void String(std::string_view text);
    void Binary(std::span<const uint8_t> bytes);
    void Time(DateTime time); // the timestamp extension, in UTC
    void Array(size_t count) { Header(0x90, 0xdc, count); }
    void Map(size_t count) { Header(0x80, 0xde, count); }
    void Extension(int8_t type, std::span<const uint8_t> bytes);
    void Raw(std::span<const uint8_t> written) { // values that are MessagePack already
        Need(written.size());
        if (!written.empty()) Append(written.data(), written.size());
    }
    void Value(const record::Type& type, const void* at);

    std::span<const uint8_t> Written() const { return {_start, _at}; }
    void Clear() { _at = _start; }

private:
    void Record(const record::RecordType& record, const void* at);
    void Union(const record::Type& type, const void* ref);
    void Negative(int64_t value);
    uint8_t* WideInt(uint8_t* to, int64_t value);
    void Header(uint8_t small, uint8_t wide, size_t count) {
        if (count <= 15)
            Put(static_cast<uint8_t>(small | count));
        else if (count <= 0xffff)
            Put(wide, static_cast<uint16_t>(count));
        else
            Put(static_cast<uint8_t>(wide + 1), static_cast<uint32_t>(count));
    }
    void Need(size_t bytes) {
        if (static_cast<size_t>(_end - _at) < bytes) [[unlikely]]
            Grow(bytes);
    }
    void Put(uint8_t byte) {
        Need(1);
        *_at++ = byte;
    }
    template <class T> void Put(uint8_t code, T value) { // the value follows with its highest byte first
        Need(1 + sizeof(T));
        *_at++ = code;
        if constexpr (sizeof(T) == 2) value = __builtin_bswap16(value);
        if constexpr (sizeof(T) == 4) value = __builtin_bswap32(value);
        if constexpr (sizeof(T) == 8) value = __builtin_bswap64(value);
        std::memcpy(_at, &value, sizeof(T));
        _at += sizeof(T);
    }
    void Append(const void* data, size_t size) {
        std::memcpy(_at, data, size);
        _at += size;
    }
    void Grow(size_t bytes);

    uint8_t* _start;
    uint8_t* _at;
    uint8_t* _end;
};

// Every length is checked against the bytes that are left before anything is made; what does not fit is a FormatError.
class Reader {
public:
    explicit Reader(std::span<const uint8_t> bytes, bool lenient = false)
        : _at(bytes.data()), _end(bytes.data() + bytes.size()), _lenient(lenient) {}

    bool AtEnd() const { return _at == _end; }
    size_t Left() const { return static_cast<size_t>(_end - _at); }
    uint8_t Peek() const { return Need(1), *_at; }
    bool TryNil() {
        if (Peek() != 0xc0) return false;
        ++_at;
        return true;
    }
    bool Bool();
    int32_t Int32() {
        if (_at != _end && *_at < 0x80) [[likely]]
            return *_at++;
        return Int32Wide();
    }
    int64_t Int64() {
        if (_at != _end && *_at < 0x80) return *_at++;
        return Int64Wide();
    }
    uint32_t UInt32();
    uint64_t UInt64();
    float Float();
    double Double();
    std::string_view Text();           // of the forms of a string; valid while the bytes are
    std::span<const uint8_t> Binary(); // of the forms of binary data
    DateTime Time();
    std::span<const uint8_t> Extension(int8_t& type);
    size_t Array();
    size_t Map();
    void Skip() { Skip(MaxDepth); } // one value, whatever it holds
    void Value(const record::Type& type, void* to);

private:
    void Record(const record::RecordType& record, void* to);
    void List(const record::Type& type, void* to);
    void MapOf(const record::Type& type, void* to);
    void Union(const record::Type& type, void* to);
    void Skip(int depth);
    int32_t Int32Wide();
    int64_t Int64Wide();
    int64_t Small(int64_t low, int64_t high);
    size_t Count(uint8_t small, uint8_t wide, size_t bytesEach);
    void Need(size_t bytes) const {
        if (static_cast<size_t>(_end - _at) < bytes) [[unlikely]]
            Truncated();
    }
    template <class T> T Take();
    [[noreturn]] void Truncated() const;
    [[noreturn]] void WrongCode() const;

    const uint8_t* _at;
    const uint8_t* _end;
    bool _lenient;
    int _depth = 0;
};

Bytes WriteValue(const record::Type& type, const void* value);
void ReadValue(const record::Type& type, std::span<const uint8_t> bytes, void* to);

template <class T> Bytes Write(const T& value) { return WriteValue(record::TypeOf<T>, &value); }

// One value from the start of the bytes; whatever follows it is ignored.
template <class T> T Read(std::span<const uint8_t> bytes) {
    T value = record::Mark<T>::First();
    ReadValue(record::TypeOf<T>, bytes, &value);
    return value;
}
template <class T> T Read(const Bytes& bytes) { return Read<T>(bytes.Span()); }

} // namespace MessagePack
