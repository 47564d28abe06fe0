// Small values that layout and texts share: room at the edges, and where something stands in the room that is left.
#pragma once

#include "engine/core/Types.h"

namespace engine {

// Written "left,top,right,bottom", or one number for all sides.
struct Padding {
    float left = 0, top = 0, right = 0, bottom = 0;
    constexpr bool operator==(const Padding&) const = default;
    constexpr Vec2 Size() const { return {left + right, top + bottom}; }
};

// Written "top-left", "top", "centre", "bottom-right" and so on, as in `rect`.
enum class Align : int32_t { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight };

// As shares of the room, from the lower left: Top is (0.5, 1).
constexpr Vec2 AlignShare(Align align) {
    int at = static_cast<int>(align);
    return {static_cast<float>(at % 3) / 2, 1 - static_cast<float>(at / 3) / 2};
}

template <> struct TextForm<Padding> {
    static Padding Read(std::string_view text);
    static std::string Write(const Padding& value);
};
template <> struct TextForm<Align> {
    static Align Read(std::string_view text);
    static std::string Write(Align value);
};

} // namespace engine
