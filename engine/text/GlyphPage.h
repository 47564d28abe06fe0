// The picture that all texts draw from: every glyph once for each size in pixels, with the inline sprites between them.
// When it is full, a new one begins; texts made before keep the old one until they are built again.
#pragma once

#include "engine/render/Texture.h"
#include "engine/text/Font.h"

#include <unordered_map>

namespace engine {

enum class GlyphLook : uint8_t { Plain, Outline, Shadow };

// In pixels, from the pen on the baseline to the lower left corner.
struct GlyphImage {
    Rect uv;
    float x = 0, y = 0, width = 0, height = 0;
};

class GlyphPage {
public:
    static GlyphPage& Current();
    // Where finer steps than pixels show: glyphs of small texts exist moved by parts of a pixel to the right.
    static int StepsAt(float pixels) { return pixels < 24 ? 4 : pixels < 48 ? 2 : 1; }

    const Ref<Texture>& Picture() const { return _picture; }
    const GlyphImage& Glyph(const FontFace& face, uint32_t glyph, float pixels, int step, GlyphLook look);
    const GlyphImage& InlineSprite(int index); // its own pixels, whatever the text size

    GlyphPage();

private:
    GlyphImage Draw(const FontFace& face, uint32_t glyph, float pixels, int step, GlyphLook look);
    Rect Store(int width, int height, std::span<const uint8_t> rgba);

    Ref<Texture> _picture;
    std::unordered_map<uint64_t, GlyphImage> _images;
    int _x = 0, _y = 0, _rowHeight = 0;
};

} // namespace engine
