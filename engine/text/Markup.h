// The tags that texts may hold: <color=red>, <size=16>, <size=80%>, <b>, each with its closing tag, and <sprite
// index=3>. What players wrote goes through `Literal`, or through `OnlyColours` where they may colour it: such a text
// can neither use other tags nor change what stands around it.
#pragma once

#include "base/String.h"
#include "base/Vec.h"

#include <optional>

namespace engine::Markup {

String Literal(std::string_view text);
String OnlyColours(std::string_view text);
String Plain(std::string_view text); // what a reader sees

// "#RRGGBB", "#RRGGBBAA" or one of white, black, red, green, blue, yellow, orange, grey, cyan.
std::optional<Colour> ReadColour(std::string_view text);

enum class Kind : uint8_t { None, Colour, Size, Bold, Sprite };

struct Tag {
    Kind kind = Kind::None;
    bool closes = false;
    bool percent = false; // of `number`, for sizes
    float number = 0;     // size or sprite
    ::Colour colour;
    size_t length = 0; // bytes
};
// The tag with which the text begins, or one of kind `None`.
Tag Read(std::string_view text);

} // namespace engine::Markup
