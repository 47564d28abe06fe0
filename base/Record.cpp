/*
 * Clears and copies values of any described type by walking their Type, and looks up names in a
 * RecordType. ClearValue and CopyValue switch on the kind and call themselves for parts, so nested
 * data is followed all the way down. Containers and references are handled through the type's
 * holder. Fields without a key are passed over throughout, so they keep what the target already
 * had.
 */
#include "base/Record.h"

#include <algorithm>

namespace record {

namespace {
template <class T> void Assign(const void* from, void* to) { *static_cast<T*>(to) = *static_cast<const T*>(from); }
const std::byte* Part(const void* whole, size_t offset) { return static_cast<const std::byte*>(whole) + offset; }
std::byte* Part(void* whole, size_t offset) { return static_cast<std::byte*>(whole) + offset; }

// Takes the record and not a Type, so that CopyValue can use it for plain records, references and
// the chosen type of a union alike.
void CopyFields(const RecordType& record, const void* from, void* to) {
    for (const Field& field : std::span(record.fields, static_cast<size_t>(record.count)))
        if (field.key != NoKey) CopyValue(*field.type, Part(from, field.offset), Part(to, field.offset));
}
} // namespace

// Joins the namespace and the name with dots: a space of "a::b" and a name of "C" give "a.b.C".
std::string RecordType::FullName() const { return String(space).Replace("::", ".").Std() + "." + name; }

// Compares exact names one after another and returns null when none matches, so callers must check
// the result.
const Field* RecordType::Find(std::string_view field) const {
    auto found = std::find_if(fields, fields + count, [field](const Field& f) { return f.name == field; });
    return found == fields + count ? nullptr : found;
}

void ClearValue(const Type& type, void* at) {
    switch (type.kind) {
    case Kind::String: *static_cast<String*>(at) = nullptr; return;
    case Kind::Bytes: *static_cast<Bytes*>(at) = nullptr; return;
    case Kind::DateTime: *static_cast<DateTime*>(at) = {}; return;
    case Kind::Decimal: *static_cast<Decimal*>(at) = {}; return;
    case Kind::List:
    case Kind::Map:
    case Kind::Ref: return type.holder->clear(at);
    case Kind::Pair: ClearValue(*type.key, Part(at, type.keyAt)); return ClearValue(*type.item, Part(at, type.itemAt));
    case Kind::Record:
        for (const Field& field : std::span(type.record->fields, static_cast<size_t>(type.record->count)))
            if (field.key != NoKey) ClearValue(*field.type, Part(at, field.offset));
        return;
    // Numbers, booleans and the other plain kinds are zero when their bytes are. The kinds above
    // are assigned or cleared instead, as overwriting their bytes would bypass whatever they hold.
    default: std::memset(at, 0, type.size);
    }
}

void CopyValue(const Type& type, const void* from, void* to) {
    switch (type.kind) {
    case Kind::String: return Assign<String>(from, to);
    case Kind::Bytes: {
        // Null is kept apart from empty: a null source gives null, an empty one gives Bytes made
        // from an empty span.
        auto& bytes = *static_cast<const Bytes*>(from);
        *static_cast<Bytes*>(to) = bytes.IsNull() ? Bytes(nullptr) : Bytes(bytes.Span());
        return;
    }
    // The copy is in UTC, the same conversion Writer::Time makes before it stores a time.
    case Kind::DateTime: *static_cast<DateTime*>(to) = static_cast<const DateTime*>(from)->ToUniversalTime(); return;
    case Kind::Decimal: return Assign<Decimal>(from, to);
    case Kind::List: {
        auto [items, count] = type.holder->view(from);
        // The target is emptied before the elements are read, so from and to must not be the same
        // list. A null source stops after this and leaves the target cleared.
        type.holder->clear(to);
        if (!items) return;
        void* copies = type.holder->grow(to, count);
        for (size_t i = 0; i < count; ++i)
            CopyValue(*type.item, items + i * type.item->size, Part(copies, i * type.item->size));
        return;
    }
    case Kind::Map: {
        auto [entries, count] = type.holder->view(from);
        if (!entries) return type.holder->clear(to);
        type.holder->grow(to, count);
        struct Context {
            const Type& type;
            const std::byte* entry;
        } context{type, entries};
        // Reads the current entry through the context, which the loop moves on by entrySize after
        // each insert. Key and value are copied by their own types, so nested content is followed
        // too.
        auto fill = [](void* c, void* key, void* value) {
            auto& [type, entry] = *static_cast<Context*>(c);
            CopyValue(*type.key, entry + type.keyAt, key);
            CopyValue(*type.item, entry + type.itemAt, value);
        };
        for (; count > 0; --count, context.entry += type.entrySize) type.holder->insert(to, fill, &context);
        return;
    }
    case Kind::Pair:
        CopyValue(*type.key, Part(from, type.keyAt), Part(to, type.keyAt));
        return CopyValue(*type.item, Part(from, type.itemAt), Part(to, type.itemAt));
    case Kind::Record: return CopyFields(*type.record, from, to);
    case Kind::Ref: {
        const std::byte* object = type.holder->view(from).first;
        auto& choices = type.item->record->choices;
        if (!object) return type.holder->clear(to);
        if (choices.empty()) return CopyFields(*type.item->record, object, type.holder->grow(to, 1));
        const void* tag = static_cast<const Ref<int>*>(from)->RunTimeType(); // every Ref has the same shape
        auto choice = std::find_if(choices.begin(), choices.end(), [tag](const Choice& c) { return c.tag == tag; });
        // A type outside the choices is dropped to an empty reference, just as Writer::Union
        // writes nil for it.
        if (choice == choices.end()) return type.holder->clear(to);
        // The object is made as the type found at run time and copied with that type's fields;
        // those of the base would leave out what it adds.
        return CopyFields(*choice->record, object, choice->make(to));
    }
    default: std::memcpy(to, from, type.size);
    }
}

} // namespace record
