/*
 * Writes and reads values as JSON by walking run-time type descriptions: a Type tells what lies at
 * an untyped address, and containers and records recurse into their parts. WriteValue lets a
 * JsonWriter append everything to one string. ReadValue parses the whole text into a tree first,
 * then a JsonReader fills an existing object from it. Both sides have to agree on the forms used
 * here, such as "$type", "Key" and "Value", or what one writes the other cannot read.
 */
#include "base/Json.h"

#include "base/Base64.h"
#include "base/Utf8.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

namespace Json {

using record::Field;
using record::Kind;
using record::RecordType;
using record::Type;

namespace {

const std::byte* MemberAt(const void* whole, size_t offset) { return static_cast<const std::byte*>(whole) + offset; }
std::byte* MemberAt(void* whole, size_t offset) { return static_cast<std::byte*>(whole) + offset; }
std::span<const Field> FieldsOf(const RecordType& record) { return {record.fields, static_cast<size_t>(record.count)}; }

// `_first` tells whether the innermost open bracket is still without an element, and `_depth` how
// many are open. Next has to run before each element or name, because it alone places commas and
// the line breaks between elements.
class JsonWriter {
public:
    explicit JsonWriter(Style style) : _style(style) {}

    std::string Text;

    // `at` must point to an object of just the C++ type that `type.kind` stands for; the casts
    // check nothing.
    void Value(const Type& type, const void* at) {
        switch (type.kind) {
        case Kind::Bool: Text += *static_cast<const bool*>(at) ? "true" : "false"; return;
        case Kind::Int8: return Number(*static_cast<const int8_t*>(at));
        case Kind::UInt8: return Number(*static_cast<const uint8_t*>(at));
        case Kind::Int16: return Number(*static_cast<const int16_t*>(at));
        case Kind::UInt16: return Number(*static_cast<const uint16_t*>(at));
        case Kind::Int32: return Number(*static_cast<const int32_t*>(at));
        case Kind::UInt32: return Number(*static_cast<const uint32_t*>(at));
        case Kind::Int64: return Number(*static_cast<const int64_t*>(at));
        case Kind::UInt64: return Number(*static_cast<const uint64_t*>(at));
        case Kind::Float: return Fraction(*static_cast<const float*>(at));
        case Kind::Double: return Fraction(*static_cast<const double*>(at));
        case Kind::Enum: {
            auto value = *static_cast<const int32_t*>(at);
            // A value without a name falls through to its number, so it isn't lost in readable
            // style either. The reader takes names and numbers alike.
            std::string_view name = _style.readable ? detail::EnumToText(type.names(), value) : std::string_view();
            return name.empty() ? Number(value) : Quoted(name);
        }
        case Kind::DateTime: return Quoted(static_cast<const DateTime*>(at)->ToString());
        case Kind::TimeSpan: return Number(static_cast<const TimeSpan*>(at)->Ticks);
        case Kind::Guid: return Quoted(static_cast<const Guid*>(at)->ToString());
        case Kind::Decimal: return Quoted(static_cast<const Decimal*>(at)->ToString()); // a number would lose its scale
        case Kind::String: {
            auto& text = *static_cast<const String*>(at);
            // Null and empty stay apart: null against "".
            return text.IsNull() ? Null() : Quoted(text);
        }
        case Kind::Bytes: {
            auto& bytes = *static_cast<const Bytes*>(at);
            return bytes.IsNull() ? Null() : Quoted(Base64::Encode(bytes.Span()));
        }
        case Kind::List: {
            auto [first, count] = type.holder->view(at);
            // Only a null pointer gives null; a count of 0 with a pointer gives [].
            if (!first) return Null();
            Open('[');
            for (; count > 0; --count, first += type.item->size) Next(), Value(*type.item, first);
            return Close(']');
        }
        case Kind::Map: {
            auto [first, count] = type.holder->view(at);
            if (!first) return Null();
            Open('{');
            // The view is an array of whole entries, with the key and the item at fixed offsets in
            // each.
            for (; count > 0; --count, first += type.entrySize) {
                Key(*type.key, first + type.keyAt);
                Value(*type.item, first + type.itemAt);
            }
            return Close('}');
        }
        case Kind::Pair:
            Open('{');
            Name("Key"), Value(*type.key, MemberAt(at, type.keyAt));
            Name("Value"), Value(*type.item, MemberAt(at, type.itemAt));
            return Close('}');
        case Kind::Record: return Record(*type.record, at, false);
        case Kind::Ref: return Referred(type, at);
        }
    }

private:
    // Without choices the declared record is written as it is. With choices, the run-time type of
    // the object selects the record, and its name goes into "$type" so that Chosen can find it
    // again. An object whose type is not among the choices becomes null.
    void Referred(const Type& type, const void* ref) {
        const std::byte* object = type.holder->view(ref).first;
        if (!object) return Null();
        auto& choices = type.item->record->choices;
        if (choices.empty()) return Record(*type.item->record, object, false);
        const void* tag = static_cast<const Ref<int>*>(ref)->RunTimeType(); // every Ref has the same shape
        auto choice = std::find_if(choices.begin(), choices.end(), [tag](auto& c) { return c.tag == tag; });
        return choice == choices.end() ? Null() : Record(*choice->record, object, true);
    }

    void Record(const RecordType& record, const void* at, bool named) {
        Open('{');
        if (named) Name("$type"), Quoted(record.FullName());
        for (const Field& field : FieldsOf(record)) {
            if (field.masked && _style.readable) continue;
            Name(field.name);
            // The `document` test must come first: it is what allows the member to be taken as
            // Bytes, whatever its Type says.
            if (!field.document || !TryDocument(*reinterpret_cast<const Bytes*>(MemberAt(at, field.offset))))
                Value(*field.type, MemberAt(at, field.offset));
        }
        Close('}');
    }

    // In text mode the document inside is JSON itself. No MessagePack document of a record starts like that.
    bool TryDocument(const Bytes& bytes) {
        if (!bytes.Text().starts_with('{')) return false;
        // The text goes in as it stands, so it keeps its own line breaks and indentation in both
        // styles.
        Text += bytes.Text();
        return true;
    }

    // JSON allows only strings as keys. The key is written like any value and gets quotes
    // afterwards if it has none, so 5 becomes "5". `start` is taken after Next, which leaves the
    // comma and the line break outside the quotes.
    void Key(const Type& type, const void* at) {
        Next();
        size_t start = Text.size();
        Value(type, at);
        if (Text[start] != '"') Text.insert(start, 1, '"').append(1, '"');
        Text += _style.indented ? ": " : ":";
    }
    void Name(std::string_view name) {
        Next();
        Quoted(name);
        Text += _style.indented ? ": " : ":";
    }
    void Open(char bracket) {
        Text += bracket;
        ++_depth;
        _first = true;
    }
    // An empty pair of brackets stays on one line. `_first` becomes false because the value just
    // closed is itself an element of the bracket around it.
    void Close(char bracket) {
        --_depth;
        if (!_first) Line();
        Text += bracket;
        _first = false;
    }
    // With indentation, a list of 1 and 2 grows as "[", then a new line with "1", then "," and a
    // new line with "2"; Close adds the last line break and "]".
    void Next() {
        if (!_first) Text += ',';
        _first = false;
        Line();
    }
    void Line() {
        if (_style.indented) Text.append(1, '\n').append(static_cast<size_t>(_depth) * 2, ' ');
    }
    void Null() { Text += "null"; }
    template <class T> void Number(T value) { fmt::format_to(std::back_inserter(Text), "{}", value); }
    // JSON has no numbers for these values, so they go out as text, which Fraction of the reader
    // takes back.
    template <class T> void Fraction(T value) {
        if (std::isfinite(value)) return Number(value);
        Quoted(std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity");
    }
    void Quoted(std::string_view text) {
        Text += '"';
        while (!text.empty()) {
            size_t plain = 0;
            while (plain < text.size() && text[plain] >= ' ' && text[plain] < 0x7f && text[plain] != '"' &&
                   text[plain] != '\\')
                ++plain;
            Text += text.substr(0, plain);
            text.remove_prefix(plain);
            if (text.empty()) break;
            char32_t character = utf8::Next(text);
            if (character == '"' || character == '\\')
                Text.append(1, '\\').append(1, static_cast<char>(character));
            else if (character == '\n')
                Text += "\\n";
            else if (character < ' ')
                Text += fmt::format("\\u{:04x}", static_cast<uint32_t>(character));
            else
                utf8::Append(Text, character);
        }
        Text += '"';
    }

    Style _style;
    int _depth = 0;
    bool _first = true;
};

using Node = nlohmann::ordered_json;
constexpr int MaxDepth = 64;

// Fills objects that already exist. `_place` heads a chain of Place objects on the call stack, one
// for each list element, map entry or record member being read.
class JsonReader {
public:
    explicit JsonReader(Rules rules) : _rules(rules) {}

    void Value(const Type& type, const Node& node, void* to) {
        switch (type.kind) {
        case Kind::Bool: *static_cast<bool*>(to) = Flag(node); return;
        case Kind::Int8: return Whole<int8_t>(node, to);
        case Kind::UInt8: return Whole<uint8_t>(node, to);
        case Kind::Int16: return Whole<int16_t>(node, to);
        case Kind::UInt16: return Whole<uint16_t>(node, to);
        case Kind::Int32: return Whole<int32_t>(node, to);
        case Kind::UInt32: return Whole<uint32_t>(node, to);
        case Kind::Int64: return Whole<int64_t>(node, to);
        case Kind::UInt64: return Whole<uint64_t>(node, to);
        case Kind::Float: *static_cast<float*>(to) = Fraction<float>(node); return;
        case Kind::Double: *static_cast<double*>(to) = Fraction<double>(node); return;
        case Kind::Enum: *static_cast<int32_t*>(to) = Named(type, node); return;
        case Kind::TimeSpan: return Whole<int64_t>(node, &static_cast<TimeSpan*>(to)->Ticks);
        case Kind::DateTime:
            if (!node.is_string() || !DateTime::TryParse(TextOf(node), *static_cast<DateTime*>(to)))
                Fail("a time", node);
            return;
        case Kind::Guid:
            if (!node.is_string() || !Guid::TryParse(TextOf(node), *static_cast<Guid*>(to))) Fail("a GUID", node);
            return;
        case Kind::Decimal:
            // A JSON number is accepted through its dumped text, but the tree holds fractions as
            // double: 1.50 arrives as 1.5. Only the quoted form keeps the scale.
            if (!Decimal::TryParse(node.is_string() ? TextOf(node) : node.dump(), *static_cast<Decimal*>(to)))
                Fail("a decimal number", node);
            return;
        case Kind::String: {
            auto& text = *static_cast<String*>(to);
            // A table has no null strings: an empty cell and null both give "". Plain JSON keeps
            // null as null.
            if (node.is_null())
                text = IsTable() ? String("") : String();
            else if (node.is_string())
                text = TextOf(node);
            else if (node.is_primitive())
                text = node.dump();
            else
                Fail("text", node);
            return;
        }
        case Kind::Bytes: return Binary(node, *static_cast<Bytes*>(to));
        case Kind::List: return ListOf(type, node, to);
        case Kind::Map: return MapOf(type, node, to);
        case Kind::Pair:
            if (!node.is_object() || !node.contains("Key") || !node.contains("Value")) Fail("a key and a value", node);
            Value(*type.key, node["Key"], MemberAt(to, type.keyAt));
            return Value(*type.item, node["Value"], MemberAt(to, type.itemAt));
        case Kind::Record: return Record(*type.record, node, to);
        case Kind::Ref: {
            if (node.is_null()) return type.holder->clear(to);
            auto& record = *type.item->record;
            // The holder supplies the object to fill. With choices, the selected choice makes it
            // instead, since the declared type doesn't tell which record is needed.
            if (record.choices.empty()) return Record(record, node, type.holder->grow(to, 1));
            auto& choice = Chosen(record, node);
            return Record(*choice.record, node, choice.make(to));
        }
        }
    }

private:
    // Where the reader stands, for messages.
    struct Place {
        // Links itself in as the innermost place; the destructor restores the outer one, also when
        // an exception passes. `name` is only a view, so the key must outlive this object.
        Place(JsonReader& reader, std::string_view name, size_t index = 0)
            : reader(reader), up(reader._place), name(name), index(index), depth(up ? up->depth + 1 : 1) {
            reader._place = this;
        }
        ~Place() { reader._place = up; }
        // Builds the path from the outside in. An empty name marks a list element, shown by its
        // index: "Items[2].Price".
        std::string Path() const {
            std::string path = up ? up->Path() : "";
            if (name.empty()) return path + fmt::format("[{}]", index);
            return path + (path.empty() ? "" : ".") + std::string(name);
        }
        JsonReader& reader;
        Place* up;
        std::string_view name;
        size_t index;
        int depth;
    };

    // Dumping with `replace` keeps invalid UTF-8 from raising another exception here. The value
    // found is cut after 40 bytes, so that a large object doesn't flood the message. The path is
    // complete before the throw unwinds the places.
    [[noreturn]] void Fail(std::string_view expected, const Node& node) const {
        std::string found = node.dump(-1, ' ', false, Node::error_handler_t::replace);
        if (found.size() > 40) found = found.substr(0, 40) + "…";
        std::string path = _place ? _place->Path() + ": " : "";
        throw FormatError(fmt::format("{}expected {}, found {}", path, expected, found));
    }

    // The node must be a string, or nlohmann throws its own exception instead of a FormatError;
    // callers test that first. The reference points into the tree.
    static const std::string& TextOf(const Node& node) { return node.get_ref<const std::string&>(); }
    bool IsTable() const { return _rules != Rules::Plain; }
    // Cells of a table may hold a number as text, or nothing.
    bool IsEmpty(const Node& node) const { return IsTable() && node.is_string() && TextOf(node).empty(); }

    // `to` must point to a T. The parser stores numbers without a minus as unsigned and negative
    // ones as signed, so each gets its own range test before the cast: 300 for a uint8_t fails
    // instead of turning into 44. Numbers with a fraction or exponent, even 1.0, are refused.
    template <class T> void Whole(const Node& node, void* to) const {
        auto& value = *static_cast<T*>(to);
        if (IsEmpty(node))
            value = 0;
        else if (node.is_string()) {
            const std::string& text = TextOf(node);
            auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
            // Text has to be used up to its end, so "12" passes and "12 " doesn't; overflow is
            // reported as an error too.
            if (error != std::errc() || end != text.data() + text.size()) Fail("a whole number", node);
        } else if (node.is_number_unsigned() && std::in_range<T>(node.get<uint64_t>()))
            value = static_cast<T>(node.get<uint64_t>());
        else if (node.is_number_integer() && std::in_range<T>(node.get<int64_t>()) && !node.is_number_unsigned())
            value = static_cast<T>(node.get<int64_t>());
        else
            Fail("a whole number", node);
    }

    template <class T> T Fraction(const Node& node) const {
        if (IsEmpty(node)) return 0;
        if (node.is_number()) return node.get<T>();
        if (!node.is_string()) Fail("a number", node);
        const std::string& text = TextOf(node);
        T value = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value); // "NaN" and "Infinity" too
        if (error != std::errc() || end != text.data() + text.size()) Fail("a number", node);
        return value;
    }

    // Any whole number but 0 is true. Text may be true, false, 1 or 0 in upper or lower case.
    bool Flag(const Node& node) const {
        if (node.is_boolean()) return node.get<bool>();
        if (IsEmpty(node)) return false;
        if (node.is_number_integer()) return node.get<int64_t>() != 0;
        String text = node.is_string() ? String(TextOf(node)).ToLower() : String();
        if (text != "true" && text != "false" && text != "1" && text != "0") Fail("true or false", node);
        return text == "true" || text == "1";
    }

    int32_t Named(const Type& type, const Node& node) const {
        auto& names = type.names();
        if (IsEmpty(node)) { // the lowest value, compared as unsigned numbers
            // As unsigned, -1 is 4294967295, so with the values -1, 0 and 1 an empty cell gives 0.
            auto less = [](const EnumValue& a, const EnumValue& b) {
                return static_cast<uint32_t>(a.value) < static_cast<uint32_t>(b.value);
            };
            return names.empty() ? 0 : std::min_element(names.begin(), names.end(), less)->value;
        }
        // A number is looked up by its text, which matches no name and is then parsed. So 7 and
        // "7" both pass, even if no name has that value, while 1.5 fails.
        auto value = detail::EnumFromText(names, node.is_string() ? TextOf(node) : node.dump());
        if (!value) Fail("a name of the enumeration", node);
        return *value;
    }

    void Binary(const Node& node, Bytes& to) const {
        if (node.is_null()) {
            to = nullptr;
            return;
        }
        // A node that is no string takes the same way out as text that does not decode.
        auto bytes = node.is_string() ? Base64::Decode(TextOf(node)) : std::nullopt;
        if (!bytes) Fail("Base64", node);
        to = std::move(*bytes);
    }

    void ListOf(const Type& type, const Node& node, void* to) {
        type.holder->clear(to);
        if (node.is_null()) return;
        if (!node.is_array()) Fail("an array", node);
        // All items are made at once, before the first is read, so `items` stays valid through the
        // loop.
        auto* items = static_cast<std::byte*>(type.holder->grow(to, node.size()));
        for (size_t i = 0; i < node.size(); ++i) {
            Place place(*this, "", i);
            Value(*type.item, node[i], items + i * type.item->size);
        }
    }

    void MapOf(const Type& type, const Node& node, void* to) {
        type.holder->clear(to);
        if (node.is_null()) return;
        if (!node.is_object()) Fail("an object", node);
        type.holder->grow(to, node.size());
        struct Context {
            JsonReader& reader;
            const Type& type;
            const std::string* key;
            const Node* value;
        } context{*this, type, nullptr, nullptr};
        // The holder provides the storage for key and item and has this function fill both. It
        // captures nothing, so everything it needs comes through `context`, which is set anew for
        // each entry.
        auto fill = [](void* c, void* key, void* value) {
            auto& [reader, type, name, node] = *static_cast<Context*>(c);
            Place place(reader, *name);
            // The name is wrapped in a string node and read like any value, so "5" becomes the
            // number 5 for a map with whole-number keys. This undoes what Key of the writer does.
            reader.Value(*type.key, Node(*name), key);
            reader.Value(*type.item, *node, value);
        };
        for (auto& [key, value] : node.items()) {
            context.key = &key;
            context.value = &value;
            // Different names can mean the same key: "1" and "01" are both 1 as whole numbers.
            if (!type.holder->insert(to, fill, &context)) Fail("each key once", node);
        }
    }

    // Looks only among the choices of the base, so the text can't ask for a record outside them. A
    // missing "$type", one that is no text and an unknown name all fail alike.
    const record::Choice& Chosen(const RecordType& base, const Node& node) const {
        auto name = node.is_object() ? node.find("$type") : node.end();
        if (name != node.end() && name->is_string())
            for (auto& choice : base.choices)
                if (choice.record->FullName() == TextOf(*name)) return choice;
        Fail("a \"$type\" that fits " + base.FullName(), node);
    }

    // Goes by the names in the JSON, not by the fields, so order doesn't matter and a field that
    // isn't mentioned keeps the value it had.
    void Record(const RecordType& record, const Node& node, void* to) {
        if (!node.is_object()) Fail("an object", node);
        // Records can nest through references as deeply as the input likes, so the recursion is
        // bounded here. List elements, map entries and members each count as a level. Fail gets an
        // empty node so that it doesn't dump the deep tree.
        if (_place && _place->depth > MaxDepth) Fail("fewer levels", Node());
        for (auto& [name, value] : node.items()) {
            Place place(*this, name);
            const Field* field = record.Find(name);
            if (!field) {
                // Outside StrictTable unknown names are passed over, which includes the "$type"
                // that Chosen has already used.
                if (_rules == Rules::StrictTable) Fail("no such column", value);
                continue;
            }
            void* member = MemberAt(to, field->offset);
            // An object is stored as its JSON text, with its members in their order. That text
            // starts with a brace, so TryDocument writes it back as an object. Other forms, such
            // as Base64 or null, are read as ordinary Bytes.
            if (field->document && value.is_object())
                *static_cast<Bytes*>(member) = Bytes(std::string_view(value.dump(2)));
            else
                Value(*field->type, value, member);
        }
    }

    Rules _rules;
    Place* _place = nullptr;
};

} // namespace

String WriteValue(const Type& type, const void* value, Style style) {
    JsonWriter writer(style);
    writer.Value(type, value);
    return writer.Text;
}

void ReadValue(const Type& type, std::string_view text, void* to, Rules rules) {
    Node document;
    try {
        // Nothing has been written to `to` yet, so a syntax error leaves it as it was. An error
        // found later, while filling, leaves the parts read before it in place.
        document = Node::parse(text);
    } catch (const Node::exception& error) {
        throw FormatError(fmt::format("No JSON: {}", error.what()));
    }
    JsonReader(rules).Value(type, document, to);
}

} // namespace Json
