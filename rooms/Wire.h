// The packets between client and host: one MessagePack array each, whose first element is the kind. Both ends read the
// fields with `Fields`, which refuses whatever does not fit. See rooms-and-servers.md, "Wire format".
#pragma once

#include "rooms/RoomState.h"
#include "rooms/Stream.h"

#include <tuple>

namespace rooms {

constexpr uint32_t ProtocolNumber = 1; // connect data
constexpr int ReliableChannel = 0;
constexpr int StreamChannel = 1;
constexpr uint32_t SilenceLimit = 5'000; // ms without a sign of life that count as a lost connection

constexpr size_t MaxClientPacket = 64 << 10;
constexpr size_t MaxPropertyBytes = 256 << 10; // of a room with its players
constexpr size_t MaxViews = 1'024;
constexpr size_t MaxCachedEvents = 4'096;
constexpr size_t MaxKeptBytes = 1 << 20; // of views and cached events

enum class Kind : uint8_t {
    Hello = 1,
    WatchLobby,
    JoinRandom,
    Join,
    Create,
    Rejoin,
    Leave,
    SetName = 8,
    SetProperties,
    SetFlags,
    Event,
    Call,
    CreateView,
    DestroyView,
    SetOwner,
    Stream, // repeated to the others
    Welcome = 32,
    Failed,
    Rooms,
    Joined,
    PlayerChanged,
    Master
};
constexpr bool IsRepeated(Kind kind) { return kind >= Kind::SetName && kind <= Kind::Stream; }

enum class PlayerChange : uint8_t { Joined, Inactive, Active, Left };

class Packet {
public:
    template <class... Fields> explicit Packet(Kind kind, const Fields&... fields) {
        _writer.Array(sizeof...(Fields) + 1);
        _writer.Int(static_cast<int>(kind));
        (Write(fields), ...);
    }
    // What a client sent, with its actor number put in after the kind.
    Packet(Kind kind, int sender, size_t fieldCount, std::span<const uint8_t> fields) {
        _writer.Array(fieldCount + 2);
        _writer.Int(static_cast<int>(kind));
        _writer.Int(sender);
        _writer.Raw(fields);
    }
    std::span<const uint8_t> Bytes() const { return _writer.Written(); }

private:
    void Write(const Value& value) { value.Write(_writer); }
    void Write(const StreamWriter& state) { state.WriteTo(_writer); }

    MessagePack::Writer _writer;
};

// A packet on its way in. Everything here throws a FormatError on what is malformed.
class Message {
public:
    explicit Message(std::span<const uint8_t> packet) : _reader(packet) {
        _count = _reader.Array();
        if (_count == 0) throw FormatError("A packet without a kind");
        _kind = Take<rooms::Kind>();
        --_count;
        _fields = packet.last(_reader.Left());
    }
    rooms::Kind Kind() const { return _kind; }
    size_t Count() const { return _count; }
    std::span<const uint8_t> RawFields() const { return _fields; }

    // All fields, which must be exactly these: auto [view, actor] = message.Fields<ViewId, int>();
    template <class... Types> std::tuple<Types...> Fields() {
        if (_count != sizeof...(Types))
            throw FormatError(fmt::format("A packet of kind {} has {} fields", static_cast<int>(_kind), _count));
        std::tuple<Types...> fields{Take<Types>()...}; // braces keep the order
        if (!_reader.AtEnd()) throw FormatError("Something follows the packet");
        return fields;
    }
    // Or field by field, for packets that hold lists of records. A list or map is never null.
    template <class T> T Take() {
        T value = Value::Read(_reader).As<T>();
        if constexpr (detail::IsList<T>::value || detail::IsMap<T>::value) {
            if (value.IsNull()) value = T();
        }
        return value;
    }
    template <class Read> void TakeEach(size_t fieldCount, Read read) {
        for (size_t count = _reader.Array(); count > 0; --count) {
            if (_reader.Array() != fieldCount) throw FormatError("A record of another length");
            read();
        }
    }
    MessagePack::Reader& Reader() { return _reader; }

private:
    MessagePack::Reader _reader;
    rooms::Kind _kind;
    size_t _count;
    std::span<const uint8_t> _fields;
};

} // namespace rooms
