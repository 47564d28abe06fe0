/*
 * Turns field values into text and back, copies and drops references without knowing their T, and
 * holds a single value of a type known only at run time. The `TextForm` readers for numbers,
 * vectors and colours share helpers that throw FormatError. The reference functions treat a Ref as
 * a pair of target and counted block, and the `Type` table of a Ref type points at them. `Value`
 * makes, copies and destroys its content through such a table, and `To` tries numbers first, then
 * references, then a detour through text. `Describe` walks the same tables to print nested values.
 */
#include "engine/core/Types.h"

#include "engine/core/Object.h"
#include "engine/text/Markup.h"

#include <charconv>

namespace engine {

namespace types {

namespace {

// The result points into the caller's text, so it must not outlive it. Text of nothing but blanks
// gives an empty view.
std::string_view Trimmed(std::string_view text) {
    size_t from = text.find_first_not_of(" \t\r\n"), to = text.find_last_not_of(" \t\r\n");
    return from == text.npos ? std::string_view() : text.substr(from, to - from + 1);
}

// Quotes at most 80 bytes of the text, so that a whole document passed by mistake does not fill
// the message.
[[noreturn]] void ThrowExpected(const char* what, std::string_view text) {
    throw FormatError(fmt::format("expected {}, found \"{}\"", what, text.substr(0, 80)));
}

template <class T> T ReadFloat(std::string_view text) {
    std::string_view number = Trimmed(text);
    // `from_chars` takes no leading plus, so it is removed by hand.
    if (number.starts_with('+')) number.remove_prefix(1);
    T value = 0;
    auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
    // The whole text must be used up: "1.5x" stops at the x and is refused. `from_chars` also
    // accepts "inf" and "nan", which the last test keeps out.
    if (error != std::errc() || end != number.data() + number.size() || number.empty() || !std::isfinite(value))
        ThrowExpected("a number", text);
    return value;
}

// "1,0,0" or "1 0 0" into as many floats as there are. Gives their count; more than `most` is an error.
int ReadFloats(std::string_view text, float* to, int most, const char* what) {
    std::string_view rest = Trimmed(text);
    int count = 0;
    while (!rest.empty()) {
        size_t end = rest.find_first_of(", \t\r\n");
        // Tested before the write, since `to` has room for `most` floats only.
        if (count == most) ThrowExpected(what, text);
        to[count++] = ReadFloat<float>(rest.substr(0, end));
        if (end == rest.npos) break;
        size_t next = rest.find_first_not_of(" \t\r\n", end);
        // At most one comma is skipped between two numbers, with blanks on either side. In "1,,2"
        // the rest becomes ",2", whose first number is empty, so `ReadFloat` throws.
        if (next != rest.npos && rest[next] == ',') next = rest.find_first_not_of(" \t\r\n", next + 1);
        // The text was trimmed, so running out here means that it ends in a comma, as "1,2," does.
        if (next == rest.npos) ThrowExpected(what, text);
        rest.remove_prefix(next);
    }
    return count;
}

std::string WriteFloats(std::initializer_list<float> values) {
    std::string text;
    for (float value : values) text += fmt::format("{}{}", text.empty() ? "" : ",", value);
    return text;
}

} // namespace

// Both bounds are allowed: with 0 to 255, "300" fails with the range message. A number too big
// even for int64_t fails earlier, as not being a whole number, and so does "3.5".
int64_t ReadWhole(std::string_view text, int64_t least, int64_t most) {
    std::string_view number = Trimmed(text);
    if (number.starts_with('+')) number.remove_prefix(1);
    int64_t value = 0;
    auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
    if (error != std::errc() || end != number.data() + number.size() || number.empty())
        ThrowExpected("a whole number", text);
    if (value < least || value > most) throw FormatError(fmt::format("{} is not within {} to {}", value, least, most));
    return value;
}

void ThrowNoName(std::string_view text, const std::vector<EnumValue>& names) {
    std::string list;
    for (const EnumValue& value : names) {
        // Tested before a name is added, so the list may pass 200 bytes by one name before it is
        // cut off.
        if (list.size() > 200) {
            list += ", …";
            break;
        }
        list += fmt::format("{}{}", list.empty() ? "" : ", ", value.name);
    }
    throw FormatError(fmt::format("expected one of {}, found \"{}\"", list, text.substr(0, 80)));
}

} // namespace types

using types::ReadFloats;
using types::WriteFloats;

// Upper and lower case matter: "True" is refused.
bool TextForm<bool>::Read(std::string_view text) {
    std::string_view word = types::Trimmed(text);
    if (word == "true" || word == "1") return true;
    if (word == "false" || word == "0") return false;
    types::ThrowExpected("true or false", text);
}
std::string TextForm<bool>::Write(const bool& value) { return value ? "true" : "false"; }
float TextForm<float>::Read(std::string_view text) { return types::ReadFloat<float>(text); }
std::string TextForm<float>::Write(const float& value) { return fmt::format("{}", value); }
double TextForm<double>::Read(std::string_view text) { return types::ReadFloat<double>(text); }
std::string TextForm<double>::Write(const double& value) { return fmt::format("{}", value); }
// Texts are taken as they are, blanks at both ends included, unlike the numbers above.
String TextForm<String>::Read(std::string_view text) { return String(text); }
std::string TextForm<String>::Write(const String& value) { return value.Std(); }
std::string TextForm<std::string>::Read(std::string_view text) { return std::string(text); }
std::string TextForm<std::string>::Write(const std::string& value) { return value; }

Vec2 TextForm<Vec2>::Read(std::string_view text) {
    float v[2];
    if (ReadFloats(text, v, 2, "two numbers") != 2) types::ThrowExpected("two numbers", text);
    return {v[0], v[1]};
}
std::string TextForm<Vec2>::Write(const Vec2& v) { return WriteFloats({v.x, v.y}); }
Vec3 TextForm<Vec3>::Read(std::string_view text) {
    // Zeroed because two numbers are accepted as well: "1,2" gives 1, 2, 0. Only an empty text
    // reaches the error below, as more than three numbers throw in `ReadFloats`.
    float v[3] = {};
    int count = ReadFloats(text, v, 3, "three numbers");
    if (count == 1) return Vec3(v[0]); // a scale, mostly
    if (count < 2) types::ThrowExpected("three numbers", text);
    return {v[0], v[1], v[2]};
}
std::string TextForm<Vec3>::Write(const Vec3& v) { return WriteFloats({v.x, v.y, v.z}); }
Vec4 TextForm<Vec4>::Read(std::string_view text) {
    float v[4];
    if (ReadFloats(text, v, 4, "four numbers") != 4) types::ThrowExpected("four numbers", text);
    return {v[0], v[1], v[2], v[3]};
}
std::string TextForm<Vec4>::Write(const Vec4& v) { return WriteFloats({v.x, v.y, v.z, v.w}); }
Quat TextForm<Quat>::Read(std::string_view text) {
    float v[3];
    if (ReadFloats(text, v, 3, "three angles") != 3) types::ThrowExpected("three angles", text);
    return Quat::Euler(v[0], v[1], v[2]);
}
// The angles may differ from those once read, since several sets of Euler angles describe the same
// rotation.
std::string TextForm<Quat>::Write(const Quat& q) {
    Vec3 v = q.ToEuler();
    return WriteFloats({v.x, v.y, v.z});
}
Rect TextForm<Rect>::Read(std::string_view text) {
    float v[4];
    if (ReadFloats(text, v, 4, "x, y, width, height") != 4) types::ThrowExpected("x, y, width, height", text);
    return {v[0], v[1], v[2], v[3]};
}
std::string TextForm<Rect>::Write(const Rect& r) { return WriteFloats({r.x, r.y, r.width, r.height}); }

// The same colours as in texts.
Colour TextForm<Colour>::Read(std::string_view text) {
    if (std::optional<Colour> colour = Markup::ReadColour(types::Trimmed(text))) return *colour;
    types::ThrowExpected("#RRGGBB, #RRGGBBAA or a colour name", text);
}
std::string TextForm<Colour>::Write(const Colour& c) {
    // Clamps before scaling, so that each part fits two hex digits: 0.5 becomes 127.5, rounded to
    // 128, written 80. Values beyond 0 to 1 do not survive a round trip.
    auto part = [](float value) { return static_cast<int>(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
    std::string text = fmt::format("#{:02X}{:02X}{:02X}", part(c.r), part(c.g), part(c.b));
    // Full alpha is left out: 1, 0.5, 0 with alpha 1 gives #FF8000, with alpha 0.5 #FF800080.
    return part(c.a) == 255 ? text : text + fmt::format("{:02X}", part(c.a));
}

// ---- references

namespace types {

// The order of the two members must match that in Ref<T>; the assertion below compares only the
// sizes.
struct AnyRef { // what every Ref<T> consists of
    void* target;
    ::detail::RefBlock* block;
};
static_assert(sizeof(AnyRef) == sizeof(Ref<Object>));

// `memory` is raw: nothing in it is released. To overwrite a live reference use `AssignRef`.
// Without `from` the new reference is empty.
void MakeRef(void* memory, const void* from) {
    AnyRef ref = from ? *static_cast<const AnyRef*>(from) : AnyRef{};
    if (ref.block) ref.block->Hold();
    new (memory) AnyRef(ref);
}
void DestroyRef(void* ref) {
    if (::detail::RefBlock* block = static_cast<AnyRef*>(ref)->block) block->Drop();
}
void AssignRef(void* to, const void* from) {
    // The new block is held before the old one is dropped. When both are the same block with a
    // count of 1, the count goes to 2 and back to 1; the other way round it would touch 0.
    AnyRef old = *static_cast<AnyRef*>(to);
    MakeRef(to, from);
    DestroyRef(&old);
}

} // namespace types

void* ReferenceType::Target(const void* ref) const {
    auto [target, block] = *static_cast<const types::AnyRef*>(ref);
    // A reference keeps its block, not its target: once the block is no longer alive, the stored
    // pointer is stale and must not be handed out.
    return block && block->alive ? target : nullptr;
}
// Gives none for plain records and for Ref<Object>, whose tables have no `component` function.
Component* ReferenceType::ComponentOf(const void* ref) const {
    void* target = component ? Target(ref) : nullptr;
    return target ? component(target) : nullptr;
}
// On false `ref` keeps what it had. Ref<Object> has no `cast`, so it always ends up there;
// `Value::To` makes such references itself.
bool ReferenceType::Set(void* ref, Component* to) const {
    void* as = cast ? cast(to) : nullptr;
    if (!as) return false;
    // `SetRecord` does not count but takes over a count, so one is added here first. It also
    // protects the block if `ref` already held it.
    to->RefBlockOf()->Hold();
    SetRecord(ref, as, to->RefBlockOf());
    return true;
}
void ReferenceType::SetRecord(void* ref, void* record, ::detail::RefBlock* block) const {
    types::AnyRef old = std::exchange(*static_cast<types::AnyRef*>(ref), types::AnyRef{record, block});
    types::DestroyRef(&old);
}

// ---- Value

Value::Value(const Type& type, const void* from) : _type(&type) {
    // `Data` chooses between the inner memory and the heap by the size in `_type`, so `_type` and
    // `_far` must both be set before `make` is called. Types of up to 32 bytes stay inside.
    if (type.size > sizeof(_memory)) _far = ::operator new(type.size);
    type.make(Data(), from);
}
Value::Value(const Value& other) {
    // With an empty `other` nothing is built, and the member initialiser leaves `_type` at none.
    if (other._type) new (this) Value(*other._type, other.Data());
}
// Types of ours may all be moved byte by byte: none points into itself except std::string, which is copied.
Value::Value(Value&& other) noexcept {
    if (!other._type) return;
    if (other._type->size > sizeof(_memory)) {
        // A big value only changes hands: without its type `other` counts as empty, and its
        // destructor will not free the memory. A small one is copied below and stays in `other`
        // until that is destroyed.
        _type = std::exchange(other._type, nullptr);
        _far = other._far;
    } else {
        new (this) Value(*other._type, other.Data());
    }
}
Value& Value::operator=(Value other) noexcept {
    // `other` is a value of its own by now, so assigning a Value to itself works although the old
    // content is destroyed first.
    this->~Value();
    return *new (this) Value(std::move(other));
}
Value::~Value() {
    if (!_type) return;
    _type->destroy(Data());
    if (_type->size > sizeof(_memory)) ::operator delete(_far);
    _type = nullptr;
}

// An empty Value means that there is no way; a none reference is still a value. So an empty
// Ref<Object> converts to an empty reference of the wanted type.
Value Value::To(const Type& type) const {
    if (!_type) return {};
    if (*_type == type) return *this;
    Value result(type, nullptr);
    // Goes through double and covers bool and enumerations: 2.75 becomes 2 as an int and true as a
    // bool. A number to a String has no `setNumber` and is written as text further down.
    if (_type->number && type.setNumber) {
        type.setNumber(result.Data(), _type->number(Data()));
        return result;
    }
    if (_type->shape == Type::Reference && type.shape == Type::Reference) {
        const ReferenceType &from = *_type->reference, &to = *type.reference;
        if (from.toObject) {
            const auto& object = *static_cast<const Ref<Object>*>(Data());
            if (!object) return result;
            bool found = false;
            object->Each<Component>(Own, AlsoInactive, [&](Component& component) {
                // The first component that fits wins; without the flag a later one would replace
                // it.
                if (!found) found = to.Set(result.Data(), &component);
            });
            return found ? result : Value();
        }
        Component* component = from.ComponentOf(Data());
        // Where T can be a component, a reference that leads to none converts to an empty
        // reference. For plain records there is no conversion at all.
        if (!component) return from.component ? result : Value();
        if (to.toObject) return Value(Ref<Object>(&component->Owner()));
        return to.Set(result.Data(), component) ? result : Value();
    }
    // The way for text to numbers, names or vectors and back: the String "1,2,3" becomes a Vec3.
    // Text that does not parse gives an empty Value instead of an exception.
    if (_type->write && type.read) {
        try {
            type.read(result.Data(), _type->write(Data()));
            return result;
        } catch (const FormatError&) {
        }
    }
    return {};
}

// ---- Describe

namespace types {

// The order of the cases matters: a text form comes before the structure. References are named,
// not followed, so objects that refer to each other cause no endless descent.
static void DescribeTo(std::string& text, const Type& type, const void* value, int depth) {
    // Tested as each value begins, so a single long text is still added whole.
    if (text.size() > 4000 || depth > 8) {
        text += "…";
        return;
    }
    auto list = [&](size_t count, auto&& item) {
        text += '[';
        for (size_t i = 0; i < count; i++) {
            if (i) text += ", ";
            item(i);
        }
        text += ']';
    };
    if (type.write) {
        text += type.write(value);
    } else if (type.shape == Type::ListOf) {
        // A null list reads "none", an empty one "[]".
        if (type.list->isNull(value))
            text += "none";
        else
            list(type.list->count(value),
                 [&](size_t i) { DescribeTo(text, *type.list->element, type.list->at(value, i), depth + 1); });
    } else if (type.shape == Type::MapOf) {
        if (type.map->isNull(value))
            text += "none";
        else
            list(type.map->count(value), [&](size_t i) {
                DescribeTo(text, *type.map->key, type.map->keyAt(value, i), depth + 1);
                text += ": ";
                DescribeTo(text, *type.map->value, type.map->valueAt(value, i), depth + 1);
            });
    } else if (type.shape == Type::Reference && type.reference->toObject) {
        const auto& object = *static_cast<const Ref<Object>*>(value);
        text += object ? object->Path().View() : "none";
    } else if (Component* component = type.shape == Type::Reference ? type.reference->ComponentOf(value) : nullptr) {
        // A reference whose target is gone yields no component and falls through to "none" near
        // the end.
        text += fmt::format("{}.{}", component->Owner().Path(), component->ClassName());
    } else if (const Class* record = type.record ? *type.record : nullptr;
               record && !record->IsComponent() && type.shape == Type::Record) {
        // The test for the shape above is needed because Ref types carry the `record` of their
        // target too; without it the bytes of the Ref would be read as its fields.
        text += '{';
        for (const Field& field : record->Fields()) {
            if (text.back() != '{') text += ", ";
            text += fmt::format("{}: ", field.name);
            DescribeTo(text, *field.type, field.In(value), depth + 1);
        }
        text += '}';
    } else if (type.shape == Type::Reference) {
        // Only asks whether it is set, which works for any T because all Refs look alike in
        // memory.
        text += *static_cast<const Ref<Referable>*>(value) ? type.name : "none";
    } else {
        text += type.name;
    }
}

} // namespace types

std::string Describe(const Type& type, const void* value) {
    std::string text;
    types::DescribeTo(text, type, value, 0);
    return text;
}

} // namespace engine
