/*
 * Turns a NodeValue into bytes and back: one tag byte for the kind, then that kind's layout. A
 * table built once from ForEachKind maps C++ types to tags, and tags to a writer and a reader.
 * Containers and events hold further NodeValues, so both directions recurse through that table.
 * LayoutWriter and LayoutReader must stay mirror images, since the stream carries no field names
 * or lengths to recover by.
 */
#include "game/legacy/net/BinaryExtender.h"

#include "base/Base64.h"
#include "base/Log.h"
#include "game/legacy/net/ObjectType.h"

#include <typeindex>
#include <unordered_map>

namespace NodeNet::BinarySerialization {

namespace {

// Counts and texts mark their long forms differently.
constexpr uint8_t Size16 = 254, Size32 = 255;
// A text's first byte is its length up to 251; the values from 252 on are marks, so a short text
// can never be mistaken for one.
constexpr uint8_t Text32 = 252, Text16 = 253, NoText = 254;

// Numbers, vectors and colours lie on the wire as they do in memory.
template <class T>
concept Plain = std::is_trivially_copyable_v<T>;

// Writes the layouts that follow a tag.
struct LayoutWriter {
    ByteWriter& out;

    void WriteSize(size_t count) {
        // A count of 253 takes one byte; 254 becomes the mark 254 followed by two bytes, since the
        // bare byte would read as a mark.
        if (count < Size16) {
            out.Put<uint8_t>(count);
        } else if (count <= UINT16_MAX) {
            out.Put(Size16);
            out.Put<uint16_t>(count);
        } else {
            out.Put(Size32);
            out.Put<uint32_t>(count);
        }
    }
    void Write(const String& text) {
        // Null and empty stay distinct: null is the mark 254, an empty text is the length 0.
        if (text.IsNull()) return out.Put(NoText);
        if (text.Size() < Text32) {
            out.Put<uint8_t>(text.Size());
        } else if (text.Size() <= UINT16_MAX) {
            out.Put(Text16);
            out.Put<uint16_t>(text.Size());
        } else {
            out.Put(Text32);
            out.Put<int32_t>(text.Size());
        }
        out.AppendText(text);
    }
    template <Plain T> void Write(const T& value) { out.Put(value); }
    void Write(const NodeValue& value) { BinaryExtender::WriteObject(out, value); }
    void Write(const NodeServerEvent& event) { WriteAll(event.name, event.data); }
    void Write(const NodeCodeServerEvent& event) { WriteAll(event.code, event.data); }
    void Write(const NodeServerEventResponse& event) { WriteAll(event.name, event.errorCode, event.data); }
    void Write(const NodeCodeServerEventResponse& event) { WriteAll(event.code, event.errorCode, event.data); }
    template <class T> void Write(const std::vector<T>& list) {
        WriteSize(list.size());
        for (const T& element : list) Write(element);
    }
    void Write(const ByteProperties& map) {
        // The count of this map is a single byte with no long form.
        if (map.size() > UINT8_MAX) throw RangeError("A map with byte keys holds 255 entries at most");
        out.Put<uint8_t>(map.size());
        for (const auto& [key, value] : map) WriteAll(key, value);
    }
    void Write(const Properties& map) {
        WriteSize(map.size());
        for (const auto& [key, value] : map) WriteAll(key, value);
    }
    // The fold runs from left to right, so the order of the arguments is the order on the wire.
    void WriteAll(const auto&... values) { (Write(values), ...); }
};

// Reads them. Nothing is reserved for a count, so memory grows only with the bytes that are really there.
struct LayoutReader {
    ByteReader& in;
    // Shared by all nested reads, because the table's readers take this object by reference.
    int depth = 0;

    size_t ReadSize() {
        uint8_t first = in.Get<uint8_t>();
        uint32_t count = first < Size16 ? first : first == Size16 ? in.Get<uint16_t>() : in.Get<uint32_t>();
        in.Need(count); // every element takes a byte at least
        return count;
    }
    void Read(String& text) {
        uint8_t first = in.Get<uint8_t>();
        // Marks 254 and 255 both leave the text as it was, which is a fresh String when called
        // through Next.
        if (first >= NoText) return;
        text = in.TakeText(first == Text32 ? in.Get<int32_t>() : first == Text16 ? in.Get<uint16_t>() : first);
    }
    template <Plain T> void Read(T& value) { value = in.Get<T>(); }
    // Any byte but zero is true. Copying a byte such as 2 straight into a bool, as the plain
    // overload would, is undefined.
    void Read(bool& value) { value = in.Get<uint8_t>() != 0; }
    void Read(NodeValue& value);
    void Read(NodeServerEvent& event) { ReadAll(event.name, event.data); }
    void Read(NodeCodeServerEvent& event) { ReadAll(event.code, event.data); }
    void Read(NodeServerEventResponse& event) { ReadAll(event.name, event.errorCode, event.data); }
    void Read(NodeCodeServerEventResponse& event) { ReadAll(event.code, event.errorCode, event.data); }
    template <class T> void Read(std::vector<T>& list) {
        for (size_t left = ReadSize(); left > 0; left--) list.push_back(Next<T>());
    }
    template <class Key> void Read(std::map<Key, NodeValue>& map) {
        // Must match the two map writers: one count byte for byte keys, the variable form for the
        // rest.
        for (size_t left = std::same_as<Key, uint8_t> ? in.Get<uint8_t>() : ReadSize(); left > 0; left--) {
            Key key = Next<Key>();
            // If a key occurs twice, the later value wins. The key is read in a statement of its
            // own because it precedes the value on the wire.
            map.insert_or_assign(std::move(key), Next<NodeValue>());
        }
    }
    void ReadAll(auto&... values) { (Read(values), ...); }
    template <class T> T Next() {
        T value{};
        Read(value);
        return value;
    }
};

struct KindTable {
    std::unordered_map<std::type_index, ObjectType> tags;
    std::array<void (*)(LayoutWriter, const NodeValue&), 256> writers{}; // by tag; none where nothing follows it
    std::array<NodeValue (*)(LayoutReader&), 256> readers{};
};

// Built on first use and constant afterwards. A kind added to ForEachKind gets its tag, writer and
// reader here, but its type needs matching Write and Read overloads unless it is plain.
const KindTable& ObjTypes() {
    static const KindTable table = [] {
        KindTable made;
        ForEachKind([&]<class T>(ObjectType tag) {
            made.tags[typeid(T)] = tag;
            made.writers[uint8_t(tag)] = [](LayoutWriter writer, const NodeValue& value) {
                writer.Write(value.As<T>());
            };
            made.readers[uint8_t(tag)] = [](LayoutReader& reader) { return NodeValue(reader.Next<T>()); };
        });
        return made;
    }();
    return table;
}

void LayoutReader::Read(NodeValue& value) {
    if (++depth > BinaryExtender::MaxDepth) throw FormatError("Values are nested too deeply");
    // A tag without a reader consumes only its own byte and leaves the value empty.
    if (auto read = ObjTypes().readers[in.Get<uint8_t>()]) value = read(*this);
    depth--;
}

} // namespace

String BinaryExtender::SerializeToString(const NodeValue& value) { return Base64::Encode(GetBytes(value).Span()); }

// Text that is not Base64 gives an empty value, just as bytes that fail to parse do.
NodeValue BinaryExtender::Deserialize(std::string_view text) {
    std::optional<Bytes> bytes = Base64::Decode(text);
    return bytes ? GetObject(bytes->Span()) : NodeValue();
}

Bytes BinaryExtender::GetBytes(const NodeValue& value, size_t bytesBefore, ByteWriter* scratch) {
    ByteWriter fresh;
    ByteWriter& writer = scratch ? *scratch : fresh;
    // A scratch writer loses its earlier content here, so it can be reused from call to call.
    writer.Rewind();
    // Leaves room at the front for the caller: with 4, the value's tag is the fifth byte.
    for (size_t i = 0; i < bytesBefore; i++) writer.Put<uint8_t>(0);
    WriteObject(writer, value);
    return Bytes(writer.Written());
}

void BinaryExtender::Serialize(const NodeValue& value, ByteWriter& writer) {
    writer.Rewind();
    WriteObject(writer, value);
}

NodeValue BinaryExtender::GetObject(std::span<const uint8_t> bytes, size_t offset) {
    try {
        ByteReader reader(bytes);
        // Skips what stands before the value, the counterpart of bytesBefore in GetBytes.
        reader.Take(offset);
        return ReadObject(reader);
    } catch (const Error& error) {
        // A format error ends here as an empty value, so callers cannot tell it from a null that
        // was sent.
        Log::Info(error.what());
        return {};
    }
}

void BinaryExtender::WriteObject(ByteWriter& writer, const NodeValue& value) {
    ObjectType tag = GetObjectType(value);
    writer.Put(tag);
    // For a tag with no writer, the tag alone is the whole value.
    if (auto write = ObjTypes().writers[uint8_t(tag)]) write({writer}, value);
}

// Starts a new depth count and, unlike GetObject, lets errors reach the caller.
NodeValue BinaryExtender::ReadObject(ByteReader& reader) { return LayoutReader{reader}.Next<NodeValue>(); }

ObjectType BinaryExtender::GetObjectType(const NodeValue& value) {
    // Empty values are settled first, so the lookup by type sees only values that hold something.
    if (value.IsEmpty()) return ObjectType::Null;
    auto found = ObjTypes().tags.find(value.Type());
    return found == ObjTypes().tags.end() ? ObjectType::Unknown : found->second;
}

} // namespace NodeNet::BinarySerialization
