// A value that travels through a room: in properties, events, remote calls and the data of a view. It holds null, a
// bool, an integer, a float, text, bytes, a vector, a quaternion, a list, a map with integer or text keys, or a type of
// the game's own once that was registered. Copies share lists and maps.
//
//     room.SetProperties({{"C0", tier}, {"BOT_NAMES", names}});                 // names: Map<int, String>
//     auto names = room.Properties().At("BOT_NAMES").As<Map<int, String>>();    // a copy with its own entries
//     int kills = player.Properties().GetOr("FRAG_SCORE", 0).Or(0);
#pragma once

#include "base/Bytes.h"
#include "base/Map.h"
#include "base/MessagePack.h"
#include "base/Vec.h"

#include <atomic>
#include <utility>
#include <variant>

namespace rooms {

class Value;
using PropertyTable = Map<String, Value>;

// Makes T a type that values can hold. The code tells the types apart on the wire; `read` gets the bytes that `write`
// gave, or forged ones, and throws a FormatError when they are none of its own. The first registration stays in force.
template <class T> void RegisterType(char code, Bytes (*write)(const T&), T (*read)(std::span<const uint8_t>));

namespace detail {

template <class T> struct CustomType {
    char code;
    Bytes (*write)(const T&);
    T (*read)(std::span<const uint8_t>);
    static inline std::atomic<const CustomType*> registered = nullptr;
};

// A registered type stays in its bytes until someone asks for it, so a host can pass on what it does not know.
struct Custom {
    char code = 0;
    std::vector<uint8_t> bytes;
    bool operator==(const Custom&) const = default;
};

template <class T> struct IsList : std::false_type {};
template <class T> struct IsList<List<T>> : std::true_type {};
template <class T> struct IsMap : std::false_type {};
template <class K, class V> struct IsMap<Map<K, V>> : std::true_type {};

} // namespace detail

class Value {
public:
    using Items = List<Value>;
    using Table = Map<Value, Value>;

    Value() = default;
    Value(std::nullptr_t) {}
    Value(const char* text) : Value(String(text)) {}
    template <class T>
    requires(!std::same_as<T, Value> && !std::is_pointer_v<T>) Value(const T& value) { Set(value); }

    bool IsNull() const { return _data.index() == 0; }
    template <class T> bool Is() const { return std::holds_alternative<T>(_data); } // of the kinds that are stored

    // Reads the value as a T; false when it is none, or an integer that does not fit. Null gives a null text, list or
    // map.
    template <class T> bool To(T& out) const;
    template <class T> T As() const {
        T value{};
        if (!To(value)) ThrowWrongKind(::detail::TypeName<T>());
        return value;
    }
    template <class T> T Or(T otherwise) const {
        T value{};
        return To(value) ? value : otherwise;
    }

    bool operator==(const Value& other) const;
    size_t Hash() const;   // of keys
    size_t Size() const;   // about as many bytes as it takes on the wire
    bool IsFinite() const; // every float in it

    static constexpr int MaxDepth = 8;
    void Write(MessagePack::Writer& writer) const;
    static Value Read(MessagePack::Reader& reader, int depth = MaxDepth); // FormatError

private:
    using Custom = Ref<detail::Custom>;
    template <class T> void Set(const T& value);
    [[noreturn]] void ThrowWrongKind(std::string_view expected) const;
    [[noreturn]] static void ThrowUnregistered(std::string_view type);

    std::variant<std::monostate, bool, int64_t, float, String, Vec3, Quat, Bytes, Items, Table, Custom> _data;
};

template <class T> void Value::Set(const T& value) {
    if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, Vec3> || std::is_same_v<T, Quat>)
        _data = value;
    else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
        _data = static_cast<int64_t>(value);
    else if constexpr (std::is_floating_point_v<T>)
        _data = static_cast<float>(value);
    else if constexpr (std::is_same_v<T, String> || std::is_same_v<T, Bytes> || std::is_same_v<T, Items> ||
                       std::is_same_v<T, Table>) {
        if (!value.IsNull()) _data = value;
    } else if constexpr (std::is_convertible_v<const T&, std::string_view>)
        _data = String(std::string_view(value));
    else if (auto* type = detail::CustomType<T>::registered.load()) {
        Bytes bytes = type->write(value);
        _data = New<detail::Custom>(detail::Custom{type->code, std::move(bytes.Std())});
    } else if constexpr (detail::IsList<T>::value) {
        if (value.IsNull()) return;
        Items items;
        for (const auto& item : value) items.Add(item);
        _data = std::move(items);
    } else if constexpr (detail::IsMap<T>::value) {
        if (value.IsNull()) return;
        Table table;
        for (const auto& [key, item] : value) table.Add(key, item);
        _data = std::move(table);
    } else
        ThrowUnregistered(::detail::TypeName<T>());
}

template <class T> bool Value::To(T& out) const {
    if constexpr (std::is_same_v<T, Value>)
        return out = *this, true;
    else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
        auto* number = std::get_if<int64_t>(&_data);
        if (!number || !std::in_range<T>(*number)) return false;
        return out = static_cast<T>(*number), true;
    } else if constexpr (std::is_enum_v<T>) {
        std::underlying_type_t<T> number;
        return To(number) && (out = static_cast<T>(number), true);
    } else if constexpr (std::is_floating_point_v<T>) {
        if (auto* number = std::get_if<int64_t>(&_data)) return out = static_cast<T>(*number), true;
        auto* number = std::get_if<float>(&_data);
        return number && (out = *number, true);
    } else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, Vec3> || std::is_same_v<T, Quat>) {
        auto* value = std::get_if<T>(&_data);
        return value && (out = *value, true);
    } else if constexpr (std::is_same_v<T, String> || std::is_same_v<T, Bytes> || std::is_same_v<T, Items> ||
                         std::is_same_v<T, Table>) {
        if (IsNull()) return out = nullptr, true;
        auto* value = std::get_if<T>(&_data);
        return value && (out = *value, true);
    } else {
        auto* type = detail::CustomType<T>::registered.load();
        auto* custom = std::get_if<Custom>(&_data);
        if (type && custom) {
            if ((*custom)->code != type->code) return false;
            try {
                return out = type->read((*custom)->bytes), true;
            } catch (const FormatError&) {
                return false;
            }
        }
        if constexpr (detail::IsList<T>::value) {
            Items items;
            if (!To(items)) return false;
            out = nullptr;
            if (items.IsNull()) return true;
            out = T();
            for (const Value& item : items) {
                typename T::value_type converted{};
                if (!item.To(converted)) return false;
                out.Add(std::move(converted));
            }
            return true;
        } else if constexpr (detail::IsMap<T>::value) {
            Table table;
            if (!To(table)) return false;
            out = nullptr;
            if (table.IsNull()) return true;
            out = T();
            for (const auto& [key, item] : table) {
                typename T::Entry converted{};
                if (!key.To(converted.key) || !item.To(converted.value)) return false;
                out.Set(std::move(converted.key), std::move(converted.value));
            }
            return true;
        } else
            return false;
    }
}

template <class T> void RegisterType(char code, Bytes (*write)(const T&), T (*read)(std::span<const uint8_t>)) {
    static const detail::CustomType<T> type{code, write, read};
    detail::CustomType<T>::registered = &type;
}

} // namespace rooms

template <> struct std::hash<rooms::Value> {
    size_t operator()(const rooms::Value& value) const noexcept { return value.Hash(); }
};
