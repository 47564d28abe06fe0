// The dynamic value that event server and client exchange, and the four event records that carry one. It takes a value
// of any kind; those that BinaryExtender has no tag for travel as "unknown". Sequences are std::vectors.
#pragma once

#include "base/Enum.h"
#include "base/String.h"

#include <any>
#include <array>
#include <map>

namespace NodeNet {

class NodeValue {
public:
    NodeValue() = default;
    NodeValue(std::nullptr_t) {}
    NodeValue(const char* text) : NodeValue(String(text)) {}
    NodeValue(const std::string& text) : NodeValue(String(text)) {}
    NodeValue(String text) {
        if (!text.IsNull()) Hold(std::move(text));
    }
    template <class T> NodeValue(T value) { Hold(std::move(value)); }
    // Enumerations travel as their names.
    template <NamedEnum E> NodeValue(E value) { Hold(NameOf(value)); }
    template <NamedEnum E> NodeValue(std::vector<E> values) {
        std::vector<String> names;
        for (E value : values) names.push_back(NameOf(value));
        Hold(std::move(names));
    }
    // A fixed array travels as a sequence; only its debug text differs.
    template <class T, size_t Count> NodeValue(std::array<T, Count> values)
        : NodeValue(std::vector<T>(values.begin(), values.end())) {
        _typeName = ::detail::TypeName<T>();
        _isArray = true;
    }

    bool IsEmpty() const { return !_value.has_value(); }
    // By the exact kind: a response is no NodeServerEvent here.
    template <class T> const T* TryGet() const { return std::any_cast<T>(&_value); }
    template <class T> const T& As() const {
        if (const T* value = TryGet<T>()) return *value;
        throw FormatError(Format("Expected {}, found {}", ::detail::TypeName<T>(), _typeName).Std());
    }

    const std::type_info& Type() const { return _value.type(); }
    bool IsArray() const { return _isArray; }
    std::string_view TypeName() const { return _typeName; } // of an array: that of its elements

private:
    template <class T> void Hold(T value) {
        _value = std::move(value);
        _typeName = ::detail::TypeName<T>();
    }
    template <class E> static String NameOf(E value) {
        std::string_view name = EnumText(value);
        return name.empty() ? String(std::to_string(static_cast<int32_t>(value))) : String(name);
    }

    std::any _value;
    std::string_view _typeName = "null";
    bool _isArray = false;
};

using ByteProperties = std::map<uint8_t, NodeValue>;
using Properties = std::map<String, NodeValue>;

struct NodeEvent {
    NodeValue data;
};
struct NodeServerEvent : NodeEvent {
    String name;
};
struct NodeServerEventResponse : NodeServerEvent {
    uint16_t errorCode = 0; // one of ErrorCodes
};
struct NodeCodeServerEvent : NodeEvent {
    uint16_t code = 0;
};
struct NodeCodeServerEventResponse : NodeCodeServerEvent {
    uint16_t errorCode = 0;
};

namespace ErrorCodes {
constexpr uint16_t Ok = 0, InternalServerError = 1, OperationInvalid = 2, OperationDenied = 3,
                   InvalidAuthentication = 65534, GameIdAlreadyExists = 65533, GameFull = 65532, GameClosed = 65531,
                   GameIdNotExists = 65530, ServerFull = 65529, UserBlocked = 65528, NoMatchFound = 65527;
}

} // namespace NodeNet
