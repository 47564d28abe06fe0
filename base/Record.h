// Records: plain structs whose fields are named once, with their keys. Writing, reading, deep copies, JSON, the state's
// hash and command dispatch all follow from that one list.
//
//     RECORD(S, QuestState, (0, Id, String), (1, Timestamp, int64_t), (6, Rewards, Made<List<Ref<ChestsRewardDef>>>))
//
// A key is a place in the MessagePack array; keys that no row has are written as nil. `NoKey` keeps a field out of
// MessagePack. `Ref<X>` stands for a record that may be null, plain `X` for one that is always there. A field named
// like its type needs the type written in full. Fields start as zero or null; marks around the type say otherwise.
#pragma once

#include "base/Bytes.h"
#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/Enum.h"
#include "base/Guid.h"
#include "base/Map.h"

#include <array>
#include <cstddef>

template <class T> struct Made;               // starts as a new, empty T instead of null
template <class T, auto Value> struct Starts; // starts with that value
template <class T> struct Masked;             // a secret: debug views leave it out
template <class T> struct Document;           // bytes that hold a whole document of their own
struct Now;                                   // a DateTime that starts as the present time

constexpr int NoKey = -1;
constexpr int NextKey = -2; // one more than the row before; 1 in the first row

namespace record {

enum class Kind : uint8_t {
    // clang-format off
    Bool, Int8, UInt8, Int16, UInt16, Int32, UInt32, Int64, UInt64, Float, Double, Enum,
    DateTime, TimeSpan, Guid, Decimal, String, Bytes, List, Map, Pair, Record, Ref
    // clang-format on
};

struct RecordType;

struct Values {
    std::byte* first; // none for null
    size_t count;
};

// How the codecs reach into lists, maps and refs without knowing their C++ type.
struct Holder {
    using Fill = void (*)(void* context, void* key, void* value);

    Values (*view)(const void* holder);
    void (*clear)(void* holder);                         // makes it null
    void* (*grow)(void* holder, size_t count);           // lists: at least so many elements; refs: a new record
    bool (*insert)(void* map, Fill fill, void* context); // one more entry; false when its key was there
};

struct Type {
    Kind kind;
    uint32_t size = 0;
    const Type* item = nullptr; // of a list, map, ref or pair
    const Type* key = nullptr;  // of a map or pair
    uint32_t keyAt = 0, itemAt = 0, entrySize = 0;
    const Holder* holder = nullptr;
    const RecordType* record = nullptr;
    const std::vector<EnumValue>& (*names)() = nullptr; // of an enumeration
    bool emptyIsZero = false;                           // a number that some write as an empty array
};

struct Field {
    int16_t key = NoKey;
    bool masked = false;
    bool document = false;
    Kind kind{}; // of the type
    uint32_t offset = 0;
    const Type* type = nullptr;
    const char* name = nullptr;
};

// One of the records that a Ref to their common base may hold. Its place in the list is its union key.
struct Choice {
    const void* tag;
    const RecordType* record;
    void* (*make)(void* ref);
};

struct RecordType {
    const char* space;
    const char* name;
    const Field* fields;
    int count;
    int length;                      // entries of the array
    bool lenient;                    // see MESSAGE
    std::span<const Choice> choices; // of an abstract record

    std::string FullName() const; // "TavrinLib.SharedLogic.Modules.ItemClass"
    const Field* Find(std::string_view field) const;
};

template <class T> struct TypeFor; // no member here: the type has no description, so no record can hold it
template <class T> inline constexpr Type TypeOf = TypeFor<T>::Make();

template <class T>
concept Described = requires {
    typename T::Described_;
};

// --- What the rows say about their types

template <class T> struct Mark {
    using type = T;
    static constexpr bool masked = false;
    static constexpr bool document = false;
    static constexpr T First() {
        if constexpr (std::is_convertible_v<std::nullptr_t, T>)
            return nullptr;
        else
            return T{};
    }
};
template <class T> struct Mark<Made<T>> : Mark<T> {
    static T First() { return T(); }
};
template <class T> struct Mark<Made<Ref<T>>> : Mark<Ref<T>> {
    static Ref<T> First() { return New<T>(); }
};
template <class T, auto Value> struct Mark<Starts<T, Value>> : Mark<T> {
    static constexpr T First() { return T(Value); }
};
template <> struct Mark<Now> : Mark<DateTime> {
    static DateTime First() { return DateTime::UtcNow(); }
};
template <class T> struct Mark<Masked<T>> : Mark<T> { static constexpr bool masked = true; };
template <class T> struct Mark<Document<T>> : Mark<T> { static constexpr bool document = true; };

// --- One description for each type

template <Kind kind, class T> struct PlainType {
    static constexpr Type Make() { return {.kind = kind, .size = sizeof(T)}; }
};
template <> struct TypeFor<bool> : PlainType<Kind::Bool, bool> {};
template <> struct TypeFor<int8_t> : PlainType<Kind::Int8, int8_t> {};
template <> struct TypeFor<uint8_t> : PlainType<Kind::UInt8, uint8_t> {};
template <> struct TypeFor<int16_t> : PlainType<Kind::Int16, int16_t> {};
template <> struct TypeFor<uint16_t> : PlainType<Kind::UInt16, uint16_t> {};
template <> struct TypeFor<int32_t> : PlainType<Kind::Int32, int32_t> {};
template <> struct TypeFor<uint32_t> : PlainType<Kind::UInt32, uint32_t> {};
template <> struct TypeFor<int64_t> : PlainType<Kind::Int64, int64_t> {};
template <> struct TypeFor<uint64_t> : PlainType<Kind::UInt64, uint64_t> {};
template <> struct TypeFor<float> : PlainType<Kind::Float, float> {};
template <> struct TypeFor<double> : PlainType<Kind::Double, double> {};
template <> struct TypeFor<DateTime> : PlainType<Kind::DateTime, DateTime> {};
template <> struct TypeFor<TimeSpan> : PlainType<Kind::TimeSpan, TimeSpan> {};
template <> struct TypeFor<Guid> : PlainType<Kind::Guid, Guid> {};
template <> struct TypeFor<Decimal> : PlainType<Kind::Decimal, Decimal> {};
template <> struct TypeFor<String> : PlainType<Kind::String, String> {};
template <> struct TypeFor<Bytes> : PlainType<Kind::Bytes, Bytes> {};

template <NamedEnum T> struct TypeFor<T> {
    static constexpr Type Make() { return {.kind = Kind::Enum, .size = sizeof(T), .names = EnumNames<T>}; }
};

template <class T> struct TypeFor<List<T>> {
    static_assert(!std::is_same_v<T, bool>, "a List<bool> has no addressable elements");
    static constexpr Holder holder = {
        .view = [](const void* at) -> Values {
            auto& list = *static_cast<const List<T>*>(at);
            if (list.IsNull()) return {};
            auto& items = list.Std();
            // An empty vector has no data, yet is not null.
            return {items.empty() ? reinterpret_cast<std::byte*>(&items) : reinterpret_cast<std::byte*>(items.data()),
                    items.size()};
        },
        .clear = [](void* at) { *static_cast<List<T>*>(at) = nullptr; },
        .grow = [](void* at, size_t count) -> void* {
            auto& list = *static_cast<List<T>*>(at);
            if (list.IsNull()) list = List<T>();
            list.Std().resize(count);
            return list.Std().data();
        },
        .insert = nullptr,
    };
    static constexpr Type Make() {
        return {.kind = Kind::List, .size = sizeof(List<T>), .item = &TypeOf<T>, .holder = &holder};
    }
};

template <class K, class V> struct TypeFor<Map<K, V>> {
    using Entry = typename Map<K, V>::Entry;
    static constexpr Holder holder = {
        .view = [](const void* at) -> Values {
            auto& map = *static_cast<const Map<K, V>*>(at);
            if (map.IsNull()) return {};
            size_t count = static_cast<size_t>(map.Count());
            return {count ? reinterpret_cast<std::byte*>(&*map.begin())
                          : reinterpret_cast<std::byte*>(const_cast<void*>(at)),
                    count};
        },
        .clear = [](void* at) { *static_cast<Map<K, V>*>(at) = nullptr; },
        .grow = [](void* at, size_t) -> void* {
            *static_cast<Map<K, V>*>(at) = Map<K, V>();
            return at;
        },
        .insert =
            [](void* at, Holder::Fill fill, void* context) {
                K key = Mark<K>::First();
                V value = Mark<V>::First();
                fill(context, &key, &value);
                return static_cast<Map<K, V>*>(at)->Add(std::move(key), std::move(value));
            },
    };
    static constexpr Type Make() {
        return {.kind = Kind::Map,
                .size = sizeof(Map<K, V>),
                .item = &TypeOf<V>,
                .key = &TypeOf<K>,
                .keyAt = offsetof(Entry, key),
                .itemAt = offsetof(Entry, value),
                .entrySize = sizeof(Entry),
                .holder = &holder};
    }
};

template <class K, class V> struct TypeFor<std::pair<K, V>> {
    using Pair = std::pair<K, V>;
    static constexpr Type Make() {
        return {.kind = Kind::Pair,
                .size = sizeof(Pair),
                .item = &TypeOf<V>,
                .key = &TypeOf<K>,
                .keyAt = offsetof(Pair, first),
                .itemAt = offsetof(Pair, second)};
    }
};

template <class T> struct TypeFor<Ref<T>> {
    static constexpr Holder holder = {
        .view = [](const void* at) -> Values {
            auto* object = static_cast<const Ref<T>*>(at)->TryGet();
            return {reinterpret_cast<std::byte*>(object), object ? size_t(1) : 0};
        },
        .clear = [](void* at) { *static_cast<Ref<T>*>(at) = nullptr; },
        .grow = [](void* at, size_t) -> void* {
            auto& ref = *static_cast<Ref<T>*>(at);
            ref = New<T>();
            return ref.TryGet();
        },
        .insert = nullptr,
    };
    static constexpr Type Make() {
        return {.kind = Kind::Ref, .size = sizeof(Ref<T>), .item = &TypeOf<T>, .holder = &holder};
    }
};

// --- Records

// Specialized by UNION and RECORD_LENGTH.
template <class T> struct Choices { static constexpr std::array<Choice, 0> list{}; };
template <class T> inline constexpr int LengthOf = 0;

template <class T> struct Rows {
    using Description = typename T::Described_;
    using Base = typename Description::Base;
    static constexpr auto& own = Description::template Rows<T>::list; // ends with an empty row

    static constexpr auto All() {
        constexpr size_t Inherited = [] {
            if constexpr (std::is_void_v<Base>)
                return size_t(0);
            else
                return std::size(Rows<Base>::own) - 1;
        }();
        std::array<Field, Inherited + std::size(own)> all{};
        if constexpr (Inherited > 0) std::copy_n(Rows<Base>::own, Inherited, all.begin());
        std::copy_n(own, std::size(own), all.begin() + Inherited);
        for (size_t i = 0; all[i].name; ++i) {
            all[i].kind = all[i].type->kind;
            if (all[i].key == NextKey) all[i].key = i == 0 ? 1 : static_cast<int16_t>(all[i - 1].key + 1);
        }
        return all;
    }
    static constexpr auto all = All();

    static constexpr RecordType Make() {
        const Field* fields = all.data();
        int count = 0, length = 0;
        for (; fields[count].name; ++count) {
            int key = fields[count].key;
            if (key == NoKey) continue;
            if (key < length) throw "the keys of a record must rise";
            length = key + 1;
        }
        if (LengthOf < T >> length) length = LengthOf<T>;
        return {Description::Space(), Description::Name(), fields, count, length,
                Description::Lenient, Choices<T>::list};
    }
};

template <Described T> inline constexpr RecordType RecordOf = Rows<T>::Make();

template <Described T> struct TypeFor<T> {
    static constexpr Type Make() { return {.kind = Kind::Record, .size = sizeof(T), .record = &RecordOf<T>}; }
};

template <class Base, class... Records> constexpr std::array<Choice, sizeof...(Records)> ChoicesOf() {
    return {Choice{&detail::TypeTag<Records>::Id, &RecordOf<Records>, [](void* ref) -> void* {
                       Ref<Records> made = New<Records>();
                       *static_cast<Ref<Base>*>(ref) = made;
                       return made.TryGet();
                   }}...};
}

void CopyValue(const Type& type, const void* from, void* to);
void ClearValue(const Type& type, void* at); // zero or null

} // namespace record

// A deep copy: shared records come apart, fields without a key start anew.
template <class T> T Clone(const T& value) {
    T copy = record::Mark<T>::First();
    record::CopyValue(record::TypeOf<T>, &value, &copy);
    return copy;
}

// --- The macros

// EACH(m, (1, a), (2, b)) gives m(1, a) m(2, b), for up to 84 rows.
// RECORD_LIST puts commas between.
#define RECORD_PAREN ()
#define RECORD_EACH(m, ...) __VA_OPT__(RECORD_E3(RECORD_EACH_(m, __VA_ARGS__)))
#define RECORD_EACH_(m, row, ...) m row __VA_OPT__(RECORD_AGAIN RECORD_PAREN(m, __VA_ARGS__))
#define RECORD_AGAIN() RECORD_EACH_
#define RECORD_LIST(m, ...) __VA_OPT__(RECORD_E2(RECORD_LIST_(m, __VA_ARGS__)))
#define RECORD_LIST_(m, row, ...) m row __VA_OPT__(, RECORD_LIST_AGAIN RECORD_PAREN(m, __VA_ARGS__))
#define RECORD_LIST_AGAIN() RECORD_LIST_
#define RECORD_E3(...) RECORD_E2(RECORD_E2(RECORD_E2(RECORD_E2(__VA_ARGS__))))
#define RECORD_E2(...) RECORD_E1(RECORD_E1(RECORD_E1(RECORD_E1(__VA_ARGS__))))
#define RECORD_E1(...) RECORD_E0(RECORD_E0(RECORD_E0(RECORD_E0(__VA_ARGS__))))
#define RECORD_E0(...) __VA_ARGS__

#define RECORD_MEMBER(key, name, ...)                                                                                  \
    typename ::record::Mark<__VA_ARGS__>::type name = ::record::Mark<__VA_ARGS__>::First();
#define RECORD_ROW(key, name, ...)                                                                                     \
    {key,                                                                                                              \
     ::record::Mark<__VA_ARGS__>::masked,                                                                              \
     ::record::Mark<__VA_ARGS__>::document,                                                                            \
     {},                                                                                                               \
     offsetof(Self, name),                                                                                             \
     &::record::TypeOf<decltype(Self::name)>,                                                                          \
     #name},

// The description is a template, made only where a record is written or read. It is the one helper name in a record.
#define RECORD_BODY(space, name, base, lenient, ...)                                                                   \
    RECORD_EACH(RECORD_MEMBER, __VA_ARGS__)                                                                            \
    struct Described_ {                                                                                                \
        using Base = base;                                                                                             \
        static constexpr bool Lenient = lenient;                                                                       \
        static constexpr const char* Space() { return #space; }                                                        \
        static constexpr const char* Name() { return #name; }                                                          \
        template <class Self> struct Rows {                                                                            \
            static constexpr ::record::Field list[] = {RECORD_EACH(RECORD_ROW, __VA_ARGS__){}};                        \
        };                                                                                                             \
    };

#define RECORD(space, name, ...)                                                                                       \
    namespace space {                                                                                                  \
    struct name {                                                                                                      \
        RECORD_BODY(space, name, void, false, __VA_ARGS__)                                                             \
    };                                                                                                                 \
    }

// A record that adds fields to those of another; the other's come first.
#define RECORD_FROM(base, space, name, ...)                                                                            \
    namespace space {                                                                                                  \
    struct name : base {                                                                                               \
        RECORD_BODY(space, name, base, false, __VA_ARGS__)                                                             \
    };                                                                                                                 \
    }

// A record that peers with looser habits send: any integer form that fits, and missing fields keep what they start as.
#define MESSAGE(space, name, ...)                                                                                      \
    namespace space {                                                                                                  \
    struct name {                                                                                                      \
        RECORD_BODY(space, name, void, true, __VA_ARGS__)                                                              \
    };                                                                                                                 \
    }

// Says which records a Ref to an abstract one may hold; their order is their union key.
#define UNION(base, ...)                                                                                               \
    template <> struct record::Choices<base> { static constexpr auto list = record::ChoicesOf<base, __VA_ARGS__>(); };

// For an array that is longer than its highest key tells.
#define RECORD_LENGTH(name, length) template <> inline constexpr int record::LengthOf<name> = length;

#pragma GCC diagnostic ignored "-Winvalid-offsetof" // of records that add fields to others
