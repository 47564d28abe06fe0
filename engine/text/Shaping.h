// Turns words into glyphs with HarfBuzz and remembers them. A word is what lies between two places where a line may
// break; its glyphs do not depend on the text size, so each word is shaped once in the life of the program.
#pragma once

#include "engine/text/Font.h"

#include <string_view>
#include <vector>

namespace engine {

// Lengths are shares of the text size.
struct ShapedGlyph {
    uint32_t glyph;
    uint32_t at; // byte of the word where its character begins
    float advance;
    float x, y; // where it stands, from the pen
};

// Valid until the next call.
const std::vector<ShapedGlyph>& Shape(const FontFace& face, std::string_view word);

} // namespace engine
