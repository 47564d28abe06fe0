// The description of a class: what templates, copies, the debug browser, clips and remote calls may do with it. It
// stands once, in the class's source file and namespace:
//
//     COMPONENT(BorderWatch,
//         FIELD(_centre), FIELD(_radius),      // read from templates, copied; named without the underscore
//         FIELD(_text, "key"),                 // named "key"
//         HANDLER(Reset),                      // called from templates, `Send` and clips
//         EVENT(_finished),                    // takes authored calls
//         BASE(UiButton),                      // brings the base's entries
//         PLACED(UiTransform))                 // its object has a place of that class
//
// DATA describes plain records in the same way. An entry makes a row of a constant table and no code. Other layers add
// entries of their own: a macro that expands to a type with a `static constexpr engine::Row Value`; they read them back
// with `Class::Others()`.
#pragma once

#include "engine/core/Types.h"

namespace engine {

struct Row {
    const char* kind; // compared by address
    const void* data; // whatever the kind needs
    size_t offset;    // of the member, where there is one
};

struct Field {
    std::string_view name;
    const Type* type;
    size_t offset;
    void* In(void* whole) const { return static_cast<char*>(whole) + offset; }
    const void* In(const void* whole) const { return static_cast<const char*>(whole) + offset; }
};
struct HandlerCode {
    const Type* argument; // none: takes nothing
    void (*call)(Component* component, const void* method, const void* argument);
    const void* method;
};
struct Handler {
    std::string_view name;
    const HandlerCode* code;
    // Converts the argument; gives a new value of the type when there is none.
    void operator()(Component& component, const Value& argument = {}) const;
};
struct OtherEntry {
    const char* kind;
    std::string_view name;      // the first thing in brackets, as written
    std::string_view arguments; // all of them
    const void* data;
    size_t offset;
};

struct ClassRows {
    std::string_view name; // with its namespaces
    const char* entries;   // as written, for the names
    const Row* rows;
    size_t count;
    const void* tag;
    Class** slot; // classOf<T>
    size_t size;
    Component* (*component)();                    // makes one; none for records and abstract classes
    void* (*record)(::detail::RefBlock*& block);  // makes one with its count of one
    void* (*recordIn)(::detail::RefBlock* block); // the one that this made
    void (*loaded)(void* record);                 // its public OnLoaded, if it has one
    ptrdiff_t (*shift)();                         // from a Component* to the class's own members
    bool hasSwitch;                               // derived from Switchable
};

class Class {
public:
    explicit Class(const ClassRows& rows);
    Class(const Class&) = delete;

    std::string_view Name() const { return _name; } // as in templates, without namespace
    std::string FullName() const;                   // "Keldrath.AbTesting"
    int Index() const { return _index; }            // counts up from 0
    bool IsComponent() const { return _rows.shift; }
    bool IsAbstract() const { return !_rows.component && !_rows.record; }
    bool Is(const Class& other) const; // that class or derived from it, by BASE
    const void* Tag() const { return _rows.tag; }
    size_t Size() const { return _rows.size; }

    // Offsets count from the Component*, or from the beginning of a record. Those of bases come first.
    const std::vector<Field>& Fields() const { return Use().fields; }
    const std::vector<Field>& Events() const { return Use().events; }
    const std::vector<Handler>& Handlers() const { return Use().handlers; }
    const std::vector<OtherEntry>& Others() const { return Use().others; }
    const Field* FieldNamed(std::string_view name) const;
    const Field* EventNamed(std::string_view name) const;
    const Handler* HandlerNamed(std::string_view name) const;
    const Class* PlaceClass() const { return Use().place; } // of PLACED, or none

    Component* MakeComponent() const { return _rows.component ? _rows.component() : nullptr; }
    void* MakeRecord(::detail::RefBlock*& block) const { return _rows.record ? _rows.record(block) : nullptr; }
    void Loaded(void* record) const {
        if (_rows.loaded) _rows.loaded(record);
    }
    void* RecordIn(::detail::RefBlock* block) const { return _rows.recordIn(block); }
    // A record of this class as the base with that tag, or none.
    void* RecordAs(void* record, const void* tag) const;

    // By plain name; a class of the game goes before one of the engine. "engine.Image" names one exactly.
    static const Class* Named(std::string_view name);
    static const Class* Tagged(const void* tag);
    static std::vector<const Class*> All();
    // Throws when T has no description.
    template <class T> static const Class& Of() {
        if (!classOf<T>) ThrowUndescribed(::detail::TypeName<T>());
        return *classOf<T>;
    }
    bool HoldsRecords() const;                        // whether some field refers to a DATA record
    uint32_t Callbacks() const { return _callbacks; } // those that it overrides, see Behaviour.h

private:
    friend class Copier;
    struct BaseLink {
        Class* base;
        const void* tag;
        ptrdiff_t offset;
    };
    struct Parts { // the rows with their names, made on first use and kept for good
        std::vector<BaseLink> bases;
        std::vector<Field> fields, events;
        std::vector<Handler> handlers;
        std::vector<OtherEntry> others;
        const Class* place = nullptr;
    };
    [[noreturn]] static void ThrowUndescribed(std::string_view name);
    const Parts& Use() const {
        if (!_parts) [[unlikely]]
            _parts = Prepare();
        return *_parts;
    }
    const Parts* Prepare() const;
    void FindCallbacks(const Component& made) const;

    const ClassRows& _rows;
    std::string_view _name;
    Class* _next;
    int _index;
    mutable const Parts* _parts = nullptr;
    mutable uint32_t _callbacks = 0;
    mutable bool _callbacksKnown = false;
    mutable int8_t _holdsRecords = -1; // not known yet
};

inline constexpr char FieldKind[] = "FIELD", HandlerKind[] = "HANDLER", EventKind[] = "EVENT", BaseKind[] = "BASE",
                      PlacedKind[] = "PLACED";

namespace rows {

template <size_t Offset, class T> struct FieldRow { static constexpr Row Value{FieldKind, &TypeOf<T>(), Offset}; };
template <size_t Offset, class T> struct EventRow {
    static_assert(types::EventTraits<T>::Is, "EVENT is for members of type Event<…>");
    static constexpr Row Value{EventKind, &TypeOf<T>(), Offset};
};

// Methods are kept as data of their signature, so that each signature makes code once, not each handler.
template <class Method> struct Signature;
template <class C, class Result, bool Const, class... Taken> struct SignatureOf {
    static_assert(sizeof...(Taken) <= 1, "a HANDLER takes one argument at most");
    template <class T> using As = std::conditional_t<Const, Result (T::*)(Taken...) const, Result (T::*)(Taken...)>;
    template <class Component>
    static void Call(engine::Component* component, const void* method, const void* argument) {
        auto call = *static_cast<const As<Component>*>(method);
        if constexpr (sizeof...(Taken) == 0)
            (static_cast<Component*>(component)->*call)();
        else
            (static_cast<Component*>(component)->*call)(
                *static_cast<std::remove_cvref_t<Taken>*>(const_cast<void*>(argument))...);
    }
    static constexpr const Type* Argument() {
        const Type* type = nullptr;
        ((type = &TypeOf<std::remove_cvref_t<Taken>>()), ...);
        return type;
    }
};
template <class C, class R, class... A> struct Signature<R (C::*)(A...)> : SignatureOf<C, R, false, A...> {};
template <class C, class R, class... A> struct Signature<R (C::*)(A...) const> : SignatureOf<C, R, true, A...> {};
template <class C, class R, class... A> struct Signature<R (C::*)(A...) noexcept> : SignatureOf<C, R, false, A...> {};
template <class C, class R, class... A> struct Signature<R (C::*)(A...) const noexcept>
    : SignatureOf<C, R, true, A...> {};

template <auto Method, class Component = engine::Component> struct HandlerRow {
    using Of = Signature<decltype(Method)>;
    static constexpr auto Kept = static_cast<typename Of::template As<Component>>(Method);
    static constexpr HandlerCode Code{Of::Argument(), &Of::template Call<Component>, &Kept};
    static constexpr Row Value{HandlerKind, &Code, 0};
};

struct BaseData {
    Class* const* base;
    const void* tag;
    ptrdiff_t (*offset)();
};
template <class Derived, class Base> ptrdiff_t OffsetOf() { // from Derived to Base
    auto* derived = reinterpret_cast<Derived*>(4096);
    return reinterpret_cast<char*>(static_cast<Base*>(derived)) - reinterpret_cast<char*>(derived);
}
template <class Self, class Base> struct BaseRow {
    static_assert(std::derived_from<Self, Base>);
    static constexpr BaseData Data{&classOf<Base>, &::detail::TypeTag<Base>::Id, &OffsetOf<Self, Base>};
    static constexpr Row Value{BaseKind, &Data, 0};
};
template <class Place> struct PlacedRow { static constexpr Row Value{PlacedKind, &classOf<Place>, 0}; };

template <class T, class Component = engine::Component, class Switchable = engine::Switchable>
constexpr ClassRows Describe(const char* entries, const Row* rows, size_t count) {
    ClassRows r{::detail::TypeName<T>(),
                entries,
                rows,
                count,
                &::detail::TypeTag<T>::Id,
                &classOf<T>,
                sizeof(T),
                {},
                {},
                {},
                {},
                {},
                {}};
    if constexpr (std::derived_from<T, Component>) {
        r.hasSwitch = std::derived_from<T, Switchable>;
        r.shift = [] { return -OffsetOf<T, Component>(); };
        if constexpr (!std::is_abstract_v<T>) r.component = []() -> Component* { return new T; };
    } else if constexpr (!std::is_abstract_v<T>) {
        r.record = [](::detail::RefBlock*& block) -> void* {
            auto* made = ::detail::ObjectBlock<T>::Make();
            block = made;
            return made->Get();
        };
        if constexpr (requires(T & t) { t.OnLoaded(); })
            r.loaded = [](void* record) { static_cast<T*>(record)->OnLoaded(); };
        r.recordIn = [](::detail::RefBlock* block) -> void* {
            return static_cast<::detail::ObjectBlock<T>*>(block)->Get();
        };
    }
    return r;
}

} // namespace rows
} // namespace engine

#define ENGINE_JOIN_2(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN_2(a, b)
#define ENGINE_DESCRIBE(space, type, text, ...)                                                                        \
    namespace { namespace space {                                                                                      \
    using Self = type;                                                                                                 \
    template <class... Entries> struct Table {                                                                         \
        static constexpr ::engine::Row Rows[sizeof...(Entries) + 1] = {Entries::Value..., {}};                         \
        static constexpr ::engine::ClassRows Data = ::engine::rows::Describe<Self>(text, Rows, sizeof...(Entries));    \
        static ::engine::Class Description;                                                                            \
    };                                                                                                                 \
    template <class... Entries>::engine::Class Table<Entries...>::Description{Data};                                   \
    template struct Table<__VA_ARGS__>;                                                                                \
    }                                                                                                                  \
    }

#define COMPONENT(type, ...)                                                                                           \
    ENGINE_DESCRIBE(ENGINE_JOIN(description, __COUNTER__), type, #__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__)
#define DATA(type, ...)                                                                                                \
    ENGINE_DESCRIBE(ENGINE_JOIN(description, __COUNTER__), type, #__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__)

#define FIELD(member, ...) ::engine::rows::FieldRow<__builtin_offsetof(Self, member), decltype(Self::member)>
#define EVENT(member, ...) ::engine::rows::EventRow<__builtin_offsetof(Self, member), decltype(Self::member)>
#define HANDLER(method, ...) ::engine::rows::HandlerRow<&Self::method>
#define BASE(type) ::engine::rows::BaseRow<Self, type>
#define PLACED(type) ::engine::rows::PlacedRow<type>
