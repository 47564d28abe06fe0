// Makes the triangles of a laid-out text. Glyphs are drawn for the pixels that they will cover and stand on whole ones,
// so texts are sharp at every size.
#pragma once

#include "engine/text/TextLayout.h"

namespace engine {

struct TextLook {
    Colour32 colour;
    Colour32 outline{0, 0, 0, 0}; // invisible: none
    Colour32 shadow{0, 0, 0, 0};
    float pixels = 1; // that one unit takes on the screen
};

// Adds to the mesh. `corner` is where the layout's lower left corner comes to: a whole pixel on the screen.
void DrawText(const TextLayout& layout, Vec2 corner, const TextLook& look, Mesh2D& mesh);

} // namespace engine
