// What templates, copies, clips and the debug browser need to know about the C++ type of a field: how to read, write
// and copy its values. `TypeOf<T>()` makes the one table for T. Give types of your own a form in text beside the type:
//
//     template <> struct engine::TextForm<Padding> {
//         static Padding Read(std::string_view text);          // throws FormatError
//         static std::string Write(const Padding& value);
//     };
//
// Assets that are named in text (sprites, sounds, materials…) need no form, only `static Ref<T>
// T::Named(std::string_view)`.
#pragma once

#include "base/Enum.h"
#include "base/Event.h"
#include "base/Map.h"
#include "base/Vec.h"

#include <concepts>
#include <limits>
#include <optional>

namespace engine {

class Class;
class Component;
class Object;
class Switchable;
struct Type;

template <class T> struct TextForm;

template <class T>
concept HasTextForm = requires(std::string_view text, const T& value) {
    { TextForm<T>::Read(text) } -> std::convertible_to<T>;
    { TextForm<T>::Write(value) } -> std::convertible_to<std::string>;
};
template <class T>
concept NamedAsset = requires(std::string_view name) {
    { T::Named(name) } -> std::convertible_to<Ref<T>>;
};

// What a `Ref<T>` field may point at. All Refs look the same in memory, so that only casts are made for each T.
struct ReferenceType {
    bool toObject;                                      // Ref<Object>
    const void* tag;                                    // TypeTag of T
    void* (*cast)(Component* component);                // as a T, or none; no function for plain records
    Component* (*component)(void* target);              // a T as the component that it is, or none
    void (*setNamed)(void* ref, std::string_view name); // for assets that are found by name

    void* Target(const void* ref) const; // what it points at, or none
    Component* ComponentOf(const void* ref) const;
    bool Set(void* ref, Component* to) const;                                 // false when it is no T
    void SetRecord(void* ref, void* record, ::detail::RefBlock* block) const; // takes over one count
};
struct ListType {
    const Type* element;
    bool (*isNull)(const void* list);
    void (*clear)(void* list); // a new empty list
    size_t (*count)(const void* list);
    void* (*at)(const void* list, size_t index); // for a List<bool> a copy
    void (*add)(void* list, void* value);        // moves it there
};
struct MapType {
    const Type* key;
    const Type* value;
    bool (*isNull)(const void* map);
    void (*clear)(void* map);
    size_t (*count)(const void* map);
    const void* (*keyAt)(const void* map, size_t index);
    void* (*valueAt)(const void* map, size_t index);
    bool (*add)(void* map, void* key, void* value); // false when the key is there
};
struct EventType {
    const Type* argument; // of the event's first value, none without
    void* (*authored)(const void* event);
    void (*setAuthored)(const void* event, std::shared_ptr<void> calls, void (*run)(void* calls, const void* argument));
};

struct Type {
    enum Shape : uint8_t {
        Plain,     // a value that is copied as a whole
        Reference, // Ref<T>
        ListOf,    // List<T>, std::vector<T>
        MapOf,     // Map<K, V>
        Record,    // a DATA class held by value, or a type that nothing is known about
        Signal,    // Event<…>
    };
    std::string_view name;
    const void* tag; // TypeTag: the same for the same type
    uint32_t size;
    Shape shape;
    bool isBits;    // copied by copying its bytes
    uint8_t floats; // how many floats it consists of: 1 for float, 3 for Vec3, else 0. Clips blend these
    bool isWhole;   // bool, integer or enumeration
    void (*make)(void* memory, const void* from); // copies, or without `from` makes a new one
    void (*destroy)(void* value);
    void (*assign)(void* to, const void* from);
    void (*read)(void* to, std::string_view text); // throws FormatError. None when the type has no text form
    std::string (*write)(const void* value);       // the same
    double (*number)(const void* value);           // of numbers and enumerations
    void (*setNumber)(void* to, double value);
    const ReferenceType* reference;
    const ListType* list;
    const MapType* map;
    const EventType* event;
    Class* const* record; // points at the description, which is none for a type without DATA

    bool operator==(const Type& other) const { return tag == other.tag; }
};

template <class T> constexpr const Type& TypeOf();
template <class T> inline Class* classOf = nullptr; // the description of T, set before main

// How a value looks in a log line or the debug browser, lists and records included.
std::string Describe(const Type& type, const void* value);

// Any one value with its type: the argument of a `Send` or of an authored call.
class Value {
public:
    Value() = default;
    template <class T>
    requires(!std::same_as<std::remove_cvref_t<T>, Value> && !std::is_pointer_v<std::remove_reference_t<T>> &&
             !std::is_array_v<std::remove_reference_t<T>>) Value(const T& value)
        : Value(TypeOf<T>(), &value) {}
    Value(const char* text) : Value(String(text)) {}
    template <std::derived_from<Referable> T> Value(T* object) : Value(Ref<T>(object)) {}
    Value(const Type& type, const void* from);
    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(Value other) noexcept;
    ~Value();

    bool IsEmpty() const { return !_type; }
    const Type* ValueType() const { return _type; }
    const void* Data() const { return _type && _type->size > sizeof(_memory) ? _far : _memory; }
    void* Data() { return const_cast<void*>(std::as_const(*this).Data()); }
    // The value as another type, or an empty one when there is no way: numbers become one another, text is read and
    // written, references lead to another class of the same object.
    Value To(const Type& type) const;
    template <class T> std::optional<T> As() const {
        Value as = To(TypeOf<T>());
        return as.IsEmpty() ? std::nullopt : std::optional<T>(*static_cast<const T*>(as.Data()));
    }

private:
    const Type* _type = nullptr;
    union {
        alignas(16) std::byte _memory[32];
        void* _far;
    };
};

namespace types {

template <class T> struct ListTraits { static constexpr bool Is = false; };
template <class T> struct ListTraits<List<T>> {
    static constexpr bool Is = true;
    using Element = T;
    static std::vector<T>& Items(const void* list) { return static_cast<const List<T>*>(list)->Std(); }
    static bool IsNull(const void* list) { return static_cast<const List<T>*>(list)->IsNull(); }
};
template <class T> struct ListTraits<std::vector<T>> {
    static constexpr bool Is = true;
    using Element = T;
    static std::vector<T>& Items(const void* list) { return *static_cast<std::vector<T>*>(const_cast<void*>(list)); }
    static bool IsNull(const void*) { return false; }
};
template <class T> struct RefTraits { static constexpr bool Is = false; };
template <class T> struct RefTraits<Ref<T>> {
    static constexpr bool Is = true;
    using Target = T;
};
template <class T> struct MapTraits { static constexpr bool Is = false; };
template <class K, class V> struct MapTraits<Map<K, V>> {
    static constexpr bool Is = true;
    using Key = K;
    using Item = V;
};
template <class T> struct EventTraits { static constexpr bool Is = false; };
template <> struct EventTraits<Event<>> {
    static constexpr bool Is = true;
    static constexpr const Type* Argument() { return nullptr; }
    static void Set(const void* event, std::shared_ptr<void> calls, void (*run)(void*, const void*)) {
        void* all = calls.get();
        static_cast<const Event<>*>(event)->SetAuthored(std::move(calls), [all, run] { run(all, nullptr); });
    }
};
template <class First, class... More> struct EventTraits<Event<First, More...>> {
    static constexpr bool Is = true;
    static constexpr const Type* Argument() {
        if constexpr (std::copy_constructible<std::remove_cvref_t<First>>)
            return &TypeOf<std::remove_cvref_t<First>>();
        else
            return nullptr;
    }
    static void Set(const void* event, std::shared_ptr<void> calls, void (*run)(void*, const void*)) {
        void* all = calls.get();
        static_cast<const Event<First, More...>*>(event)->SetAuthored(
            std::move(calls),
            [all, run](const std::remove_cvref_t<First>& first, const auto&...) { run(all, &first); });
    }
};

void MakeRef(void* memory, const void* from);
void DestroyRef(void* ref);
void AssignRef(void* to, const void* from);

template <class T, class Component = engine::Component> constexpr ReferenceType MakeReference() {
    static_assert(sizeof(T) > 0, "include the header of the class that this field refers to");
    ReferenceType r{};
    r.tag = &::detail::TypeTag<T>::Id;
    r.toObject = std::same_as<T, Object>;
    if constexpr (std::is_polymorphic_v<T> && !std::same_as<T, Object>) {
        r.cast = [](engine::Component* component) -> void* {
            return dynamic_cast<T*>(static_cast<Component*>(component));
        };
        r.component = [](void* target) -> engine::Component* {
            if constexpr (std::derived_from<T, Component>)
                return static_cast<T*>(target);
            else
                return dynamic_cast<Component*>(static_cast<T*>(target));
        };
    }
    if constexpr (NamedAsset<T>)
        r.setNamed = [](void* ref, std::string_view name) { *static_cast<Ref<T>*>(ref) = T::Named(name); };
    return r;
}
template <class T> inline constexpr ReferenceType referenceType = MakeReference<T>();

template <class L> constexpr ListType MakeList() {
    using Traits = ListTraits<L>;
    using Element = typename Traits::Element;
    return {.element = &TypeOf<Element>(),
            .isNull = &Traits::IsNull,
            .clear = [](void* list) { *static_cast<L*>(list) = L(); },
            .count = [](const void* list) { return Traits::Items(list).size(); },
            .at = [](const void* list, size_t index) -> void* {
                if constexpr (std::same_as<Element, bool>) {
                    static thread_local bool copy;
                    copy = Traits::Items(list)[index];
                    return &copy;
                } else {
                    return &Traits::Items(list)[index];
                }
            },
            .add = [](void* list,
                      void* value) { Traits::Items(list).push_back(std::move(*static_cast<Element*>(value))); }};
}
template <class M> constexpr MapType MakeMap() {
    using K = typename MapTraits<M>::Key;
    using V = typename MapTraits<M>::Item;
    return {.key = &TypeOf<K>(),
            .value = &TypeOf<V>(),
            .isNull = [](const void* map) { return static_cast<const M*>(map)->IsNull(); },
            .clear = [](void* map) { *static_cast<M*>(map) = M(); },
            .count = [](const void* map) { return static_cast<size_t>(static_cast<const M*>(map)->Count()); },
            .keyAt = [](const void* map, size_t i) -> const void* {
                return &(static_cast<const M*>(map)->begin() + static_cast<ptrdiff_t>(i))->key;
            },
            .valueAt = [](const void* map, size_t i) -> void* {
                return &(static_cast<const M*>(map)->begin() + static_cast<ptrdiff_t>(i))->value;
            },
            .add =
                [](void* map, void* key, void* value) {
                    return static_cast<M*>(map)->Add(std::move(*static_cast<K*>(key)),
                                                     std::move(*static_cast<V*>(value)));
                }};
}
template <class L> inline constexpr ListType listType = MakeList<L>();
template <class M> inline constexpr MapType mapType = MakeMap<M>();

template <class E> inline constexpr EventType eventType{
    EventTraits<E>::Argument(), [](const void* event) { return static_cast<const E*>(event)->Authored(); },
    &EventTraits<E>::Set};

template <class T> constexpr uint8_t FloatsOf() {
    if constexpr (std::same_as<T, float>)
        return 1;
    else if constexpr (std::same_as<T, Vec2>)
        return 2;
    else if constexpr (std::same_as<T, Vec3>)
        return 3;
    else if constexpr (std::same_as<T, Vec4> || std::same_as<T, Quat> || std::same_as<T, Colour> ||
                       std::same_as<T, Rect>)
        return 4;
    else
        return 0;
}

template <class T> constexpr Type MakeType() {
    Type t{};
    t.name = ::detail::TypeName<T>();
    t.tag = &::detail::TypeTag<T>::Id;
    t.size = sizeof(T);
    t.floats = FloatsOf<T>();
    t.isBits = std::is_trivially_copyable_v<T>;
    if constexpr (RefTraits<T>::Is) {
        t.make = &MakeRef;
        t.destroy = &DestroyRef;
        t.assign = &AssignRef;
        t.shape = Type::Reference;
        t.reference = &referenceType<typename RefTraits<T>::Target>;
        t.record = &classOf<typename RefTraits<T>::Target>;
        return t;
    }
    t.make = [](void* memory, const void* from) {
        if constexpr (std::copy_constructible<T>)
            if (from) return void(new (memory) T(*static_cast<const T*>(from)));
        if constexpr (std::default_initializable<T>) new (memory) T();
    };
    t.destroy = [](void* value) { static_cast<T*>(value)->~T(); };
    if constexpr (std::is_copy_assignable_v<T>)
        t.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        t.isWhole = !std::is_floating_point_v<T>;
        t.number = [](const void* value) { return static_cast<double>(*static_cast<const T*>(value)); };
        t.setNumber = [](void* to, double value) {
            if constexpr (std::same_as<T, bool>)
                *static_cast<T*>(to) = value != 0;
            else if constexpr (std::is_enum_v<T>)
                *static_cast<T*>(to) = static_cast<T>(static_cast<int64_t>(value));
            else
                *static_cast<T*>(to) = static_cast<T>(value);
        };
    }
    if constexpr (HasTextForm<T>) {
        t.read = [](void* to, std::string_view text) { *static_cast<T*>(to) = TextForm<T>::Read(text); };
        t.write = [](const void* value) { return std::string(TextForm<T>::Write(*static_cast<const T*>(value))); };
    }
    if constexpr (ListTraits<T>::Is) {
        t.shape = Type::ListOf;
        t.list = &listType<T>;
    } else if constexpr (MapTraits<T>::Is) {
        t.shape = Type::MapOf;
        t.map = &mapType<T>;
    } else if constexpr (EventTraits<T>::Is) {
        t.shape = Type::Signal;
        t.event = &eventType<T>;
    } else if constexpr (!HasTextForm<T> && std::is_class_v<T>) {
        t.shape = Type::Record;
        t.record = &classOf<T>;
    }
    return t;
}

template <class T> inline constexpr Type type = MakeType<T>();

} // namespace types

template <class T> constexpr const Type& TypeOf() { return types::type<T>; }

// The forms of the usual types. Rotations are written as Euler angles; a text is itself.
#define ENGINE_TEXT_FORM(T)                                                                                            \
    template <> struct TextForm<T> {                                                                                   \
        static T Read(std::string_view text);                                                                          \
        static std::string Write(const T& value);                                                                      \
    };
ENGINE_TEXT_FORM(bool)
ENGINE_TEXT_FORM(float)
ENGINE_TEXT_FORM(double)
ENGINE_TEXT_FORM(String)
ENGINE_TEXT_FORM(std::string)
ENGINE_TEXT_FORM(Vec2)
ENGINE_TEXT_FORM(Vec3)
ENGINE_TEXT_FORM(Vec4)
ENGINE_TEXT_FORM(Quat)
ENGINE_TEXT_FORM(Colour)
ENGINE_TEXT_FORM(Rect)

namespace types {
int64_t ReadWhole(std::string_view text, int64_t least, int64_t most);
[[noreturn]] void ThrowNoName(std::string_view text, const std::vector<EnumValue>& names);
} // namespace types

template <std::integral T>
requires(!std::same_as<T, bool>) struct TextForm<T> {
    static T Read(std::string_view text) {
        return static_cast<T>(
            types::ReadWhole(text, static_cast<int64_t>(std::numeric_limits<T>::min()),
                             sizeof(T) < 8 ? static_cast<int64_t>(std::numeric_limits<T>::max()) : INT64_MAX));
    }
    static std::string Write(T value) { return std::to_string(value); }
};
template <NamedEnum T> struct TextForm<T> {
    static T Read(std::string_view text) {
        std::optional<T> value = EnumFrom<T>(text);
        if (!value) types::ThrowNoName(text, EnumNames<T>());
        return *value;
    }
    static std::string Write(T value) { return std::string(EnumText(value)); }
};

} // namespace engine
