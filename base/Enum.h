// Enumerations that keep their names: templates, design tables and debug views read and write them as text.
//
//     ENUM(S, SubmarineBlueprintType, None, Hull, Engine, MainWeapon, SecondWeapon)   // opens namespace S
//     ENUM_HERE(Ease, Linear = 0, InQuad = 10)                                        // in the present namespace
//
// Always int32 underneath; values that no name has are carried through.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

struct EnumValue {
    std::string_view name;
    int32_t value;
};

namespace detail {
std::vector<EnumValue> ParseEnum(std::string_view list);
std::optional<int32_t> EnumFromText(const std::vector<EnumValue>& names, std::string_view text);
std::string_view EnumToText(const std::vector<EnumValue>& names, int32_t value);
} // namespace detail

#define ENUM_HERE(name, ...)                                                                                           \
    enum class name : int32_t { __VA_ARGS__ };                                                                         \
    inline constexpr const char* EnumList(name) { return #__VA_ARGS__; }

#define ENUM(space, name, ...)                                                                                         \
    namespace space {                                                                                                  \
    ENUM_HERE(name, __VA_ARGS__)                                                                                       \
    }

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) {
    EnumList(e);
};

// All names in the order written.
template <NamedEnum E> const std::vector<EnumValue>& EnumNames() {
    static const std::vector<EnumValue> names = detail::ParseEnum(EnumList(E{}));
    return names;
}

// Empty for a value without a name.
template <NamedEnum E> std::string_view EnumText(E value) {
    return detail::EnumToText(EnumNames<E>(), static_cast<int32_t>(value));
}

// By exact name, or as a number.
template <NamedEnum E> std::optional<E> EnumFrom(std::string_view text) {
    auto value = detail::EnumFromText(EnumNames<E>(), text);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}
