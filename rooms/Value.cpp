/*
 * Turns values into MessagePack and back, and compares, hashes and measures them. Write visits the
 * kind that is held and calls itself for the items of lists and maps; Read picks the kind by the
 * first byte and builds the same value again. Vectors and quaternions travel as extensions of raw
 * floats, while other extension types stay as bytes until Value::To asks for them.
 */
#include "rooms/Value.h"

namespace rooms {

namespace {

// These share one range of codes with RegisterType. Read looks for 1 and 2 first, so a game type
// needs another code to come back as itself.
constexpr int8_t VectorType = 1;
constexpr int8_t QuaternionType = 2;

template <size_t Count>
void WriteFloats(MessagePack::Writer& writer, int8_t type, const std::array<float, Count>& values) {
    std::array<uint32_t, Count> words;
    // Puts the floats in big-endian order on a little-endian machine: 1.0 is 0x3F800000 and goes
    // out as 3F 80 00 00. FloatsOf undoes the same swap.
    for (size_t i = 0; i < Count; i++) words[i] = __builtin_bswap32(std::bit_cast<uint32_t>(values[i]));
    writer.Extension(type, {reinterpret_cast<const uint8_t*>(words.data()), sizeof words});
}

template <size_t Count> std::array<float, Count> FloatsOf(std::span<const uint8_t> bytes) {
    std::array<uint32_t, Count> words;
    // Checked first, because the memcpy below takes 12 or 16 bytes whatever the span holds.
    if (bytes.size() != sizeof words)
        throw FormatError(fmt::format("Expected {} floats, found {} bytes", Count, bytes.size()));
    std::memcpy(words.data(), bytes.data(), sizeof words);
    std::array<float, Count> values;
    for (size_t i = 0; i < Count; i++) values[i] = std::bit_cast<float>(__builtin_bswap32(words[i]));
    return values;
}

// Indexed by the kind's place in the variant _data, so both lists need the same order.
constexpr std::string_view KindNames[] = {"null",   "a bool",   "an integer",        "a float",
                                          "text",   "a vector", "a quaternion",      "bytes",
                                          "a list", "a map",    "a type of the game"};

} // namespace

void Value::ThrowWrongKind(std::string_view expected) const {
    throw FormatError(fmt::format("Expected {}, found {}", expected, KindNames[_data.index()]));
}

void Value::ThrowUnregistered(std::string_view type) {
    throw Error(fmt::format("Rooms cannot send a {}: no such type was registered", type));
}

bool Value::operator==(const Value& other) const {
    auto* mine = std::get_if<Custom>(&_data);
    auto* theirs = std::get_if<Custom>(&other._data);
    // Two custom values are equal when code and bytes are, even if they are separate objects.
    return mine && theirs ? **mine == **theirs : _data == other._data;
}

size_t Value::Hash() const {
    if (auto* number = std::get_if<int64_t>(&_data)) return static_cast<size_t>(*number);
    if (auto* text = std::get_if<String>(&_data)) return std::hash<String>()(*text);
    // Other kinds share 0: equal values still hash alike, and Read admits only integers and text
    // as keys.
    return 0;
}

size_t Value::Size() const {
    // Each value counts four bytes plus its content, so a list of two integers comes to 4 + 4 + 4
    // = 12.
    size_t size = sizeof(int32_t);
    if (auto* text = std::get_if<String>(&_data))
        size += text->Size();
    else if (auto* bytes = std::get_if<Bytes>(&_data))
        size += bytes->Size();
    else if (auto* custom = std::get_if<Custom>(&_data))
        size += (*custom)->bytes.size();
    else if (Is<Vec3>() || Is<Quat>())
        size += sizeof(Quat);
    else if (auto* items = std::get_if<Items>(&_data))
        for (const Value& item : *items) size += item.Size();
    else if (auto* table = std::get_if<Table>(&_data))
        for (const auto& [key, item] : *table) size += key.Size() + item.Size();
    return size;
}

bool Value::IsFinite() const {
    if (auto* number = std::get_if<float>(&_data)) return std::isfinite(*number);
    if (auto* vector = std::get_if<Vec3>(&_data)) return vector->IsFinite();
    if (auto* quaternion = std::get_if<Quat>(&_data)) return quaternion->IsFinite();
    if (auto* items = std::get_if<Items>(&_data)) return std::ranges::all_of(*items, &Value::IsFinite);
    auto* table = std::get_if<Table>(&_data);
    // The bytes of a custom type are not looked into and count as finite. Map keys are left out,
    // as Read admits no floats there.
    return !table || std::ranges::all_of(*table, [](const auto& entry) { return entry.value.IsFinite(); });
}

void Value::Write(MessagePack::Writer& writer) const {
    struct Visitor {
        MessagePack::Writer& writer;
        void operator()(std::monostate) { writer.Nil(); }
        void operator()(bool value) { writer.Bool(value); }
        void operator()(int64_t value) { writer.Int(value); }
        void operator()(float value) { writer.Float(value); }
        void operator()(const String& text) { writer.String(text); }
        void operator()(Vec3 v) { WriteFloats<3>(writer, VectorType, {v.x, v.y, v.z}); }
        void operator()(Quat q) { WriteFloats<4>(writer, QuaternionType, {q.x, q.y, q.z, q.w}); }
        void operator()(const Bytes& bytes) { writer.Binary(bytes.Span()); }
        void operator()(const Items& items) {
            writer.Array(static_cast<size_t>(items.Count()));
            for (const Value& item : items) item.Write(writer);
        }
        void operator()(const Table& table) {
            writer.Map(static_cast<size_t>(table.Count()));
            for (const auto& [key, item] : table) {
                key.Write(writer);
                item.Write(writer);
            }
        }
        void operator()(const Custom& custom) { writer.Extension(custom->code, custom->bytes); }
    };
    std::visit(Visitor{writer}, _data);
}

Value Value::Read(MessagePack::Reader& reader, int depth) {
    // Bounds the recursion. Starting from 8, a value inside eight nested lists is read with depth
    // 0 and passes; inside nine it gets -1 and throws.
    if (depth < 0) throw FormatError("The data is nested too deeply");
    uint8_t code = reader.Peek();
    if (reader.TryNil()) return {};
    if (code == 0xc2 || code == 0xc3) return reader.Bool();
    if (code == 0xca) return reader.Float();
    if ((code >= 0xa0 && code <= 0xbf) || (code >= 0xd9 && code <= 0xdb)) return String(reader.Text());
    if (code >= 0xc4 && code <= 0xc6) return Bytes(reader.Binary());
    if ((code >= 0x90 && code <= 0x9f) || code == 0xdc || code == 0xdd) {
        Items items;
        for (size_t count = reader.Array(); count > 0; --count) items.Add(Read(reader, depth - 1));
        return items;
    }
    if ((code >= 0x80 && code <= 0x8f) || code == 0xde || code == 0xdf) {
        Table table;
        for (size_t count = reader.Map(); count > 0; --count) {
            // Depth 0 lets a plain key through but nothing nested in it. The key needs its own
            // statement, since the order in which arguments are evaluated is not fixed and it
            // comes first in the data.
            Value key = Read(reader, 0);
            if (!key.Is<int64_t>() && !key.Is<String>())
                throw FormatError("The key of a map is neither integer nor text");
            if (!table.Add(std::move(key), Read(reader, depth - 1))) throw FormatError("A key comes twice in one map");
        }
        return table;
    }
    if ((code >= 0xc7 && code <= 0xc9) || (code >= 0xd4 && code <= 0xd8)) {
        int8_t type;
        std::span<const uint8_t> bytes = reader.Extension(type);
        if (type == VectorType) {
            auto [x, y, z] = FloatsOf<3>(bytes);
            return Vec3(x, y, z);
        }
        if (type == QuaternionType) {
            auto [x, y, z, w] = FloatsOf<4>(bytes);
            return Quat(x, y, z, w);
        }
        Value value;
        // The bytes are copied, because a span owns nothing and the value may outlive the packet.
        // The code is kept so that Value::To can compare it with the registered one.
        value._data = New<detail::Custom>(detail::Custom{static_cast<char>(type), {bytes.begin(), bytes.end()}});
        return value;
    }
    return reader.Int64();
}

} // namespace rooms
