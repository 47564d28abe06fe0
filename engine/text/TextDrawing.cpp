/*
 * Writes quads for the glyphs of a placed layout, in up to three passes: shadow, outline, then the
 * letters with the sprites. DrawText sets up a GlyphWriter, which walks along the lines with a pen
 * in layout units. WriteLetter turns the pen into screen pixels, gets the matching image from the
 * glyph page and turns the result back into units. Lines, dots and scale come from the layout, so
 * it must have been placed before.
 */
#include "engine/text/TextDrawing.h"

#include "engine/text/GlyphPage.h"

namespace engine {
namespace {

constexpr size_t MostVertices = 65532; // what indices of a mesh can name

// One pass over all glyphs in one look.
struct GlyphWriter {
    const TextLayout& layout;
    Vec2 corner;
    const TextLook& look;
    Mesh2D& mesh;
    GlyphPage& page = GlyphPage::Current();

    void Write(GlyphLook kind, Colour32 colour, Vec2 offset = {}) {
        for (const TextLine& line : layout.Lines()) {
            Vec2 pen = Vec2(line.x, line.y) + offset;
            for (uint32_t i = line.first; i < line.last; i++) Write(layout.Glyphs()[i], pen, kind, colour);
            if (!line.dots) continue;
            for (const TextGlyph& glyph : layout.Dots()) Write(glyph, pen, kind, colour);
        }
    }

    // The pen moves on even where nothing is drawn, as for spaces, or for sprites in the shadow
    // and outline passes. Otherwise the passes would drift apart.
    void Write(const TextGlyph& glyph, Vec2& pen, GlyphLook kind, Colour32 colour) {
        float scale = layout.Scale();
        if (glyph.kind == TextGlyph::Letter) {
            // A colour from a tag replaces that of the look, but the look's alpha still counts, so
            // coloured parts fade with the rest.
            if (kind == GlyphLook::Plain && glyph.hasColour) colour = glyph.colour * Colour32(255, 255, 255, colour.a);
            WriteLetter(glyph, pen + Vec2(glyph.x, glyph.y) * scale, kind, colour);
        } else if (glyph.kind == TextGlyph::Sprite && kind == GlyphLook::Plain) {
            WriteSprite(glyph, pen, colour.a);
        }
        pen.x += glyph.advance * scale;
    }

    void WriteLetter(const TextGlyph& glyph, Vec2 pen, GlyphLook kind, Colour32 colour) {
        float pixels = glyph.size * layout.Scale() * look.pixels;
        int steps = GlyphPage::StepsAt(pixels);
        // Counts in parts of a pixel: with 4 steps, 10.3 pixels become 41 parts, which is pixel 10
        // and the image moved by 1 part.
        auto place = static_cast<int>(std::floor(pen.x * look.pixels * static_cast<float>(steps) + 0.5f));
        // Rounds down below zero as well, where plain division would round up: -1 of 4 parts gives
        // pixel -1 and step 3. So the step is never negative.
        int whole = place >= 0 ? place / steps : -((steps - 1 - place) / steps);
        const GlyphImage& image = page.Glyph(*glyph.face, glyph.glyph, pixels, place - whole * steps, kind);
        if (image.width == 0 || mesh.vertices.size() > MostVertices) return;
        float x = static_cast<float>(whole) + image.x, y = std::floor(pen.y * look.pixels + 0.5f) + image.y;
        mesh.Quad({corner.x + x / look.pixels, corner.y + y / look.pixels, image.width / look.pixels,
                   image.height / look.pixels},
                  image.uv, colour);
    }

    // As wide as its advance; a free pixel lies all around it.
    void WriteSprite(const TextGlyph& glyph, Vec2 pen, uint8_t alpha) {
        const GlyphImage& image = page.InlineSprite(static_cast<int>(glyph.glyph));
        if (image.width == 0) return;
        // The free pixels at both sides do not count for the advance: an image 34 wide with an
        // advance of 64 gets 2 units per pixel, and its quad begins 2 units left of the pen.
        float unit = glyph.advance * layout.Scale() / (image.width - 2), height = (image.height - 2) * unit;
        float middle = glyph.size * layout.Scale() * 0.36f; // of capital letters
        mesh.Quad({corner.x + pen.x - unit, corner.y + pen.y + middle - height / 2 - unit, image.width * unit,
                   image.height * unit},
                  image.uv, {255, 255, 255, alpha});
    }
};

} // namespace

void DrawText(const TextLayout& layout, Vec2 corner, const TextLook& look, Mesh2D& mesh) {
    size_t vertices = mesh.vertices.size(), indices = mesh.indices.size();
    // A page that gets full on the way is replaced: then all glyphs must come from the new one.
    for (int attempt = 0; attempt < 2; attempt++) {
        // On the second attempt this removes the quads of the first, whose uv belong to the
        // replaced picture. What the mesh held before the call stays.
        mesh.vertices.resize(vertices);
        mesh.indices.resize(indices);
        GlyphWriter writer{layout, corner, look, mesh};
        mesh.texture = writer.page.Picture();
        float size = layout.Glyphs().empty() ? 0 : layout.Glyphs()[0].size * layout.Scale();
        // Later quads cover earlier ones, so the shadow goes first and the letters last. The first
        // glyph sets the distance for the whole text: at size 100 the shadow lies 3 to the right
        // and 6 down.
        if (look.shadow.a) writer.Write(GlyphLook::Shadow, look.shadow, {size * 0.03f, -size * 0.06f});
        if (look.outline.a) writer.Write(GlyphLook::Outline, look.outline);
        writer.Write(GlyphLook::Plain, look.colour);
        if (writer.page.Picture() == mesh.texture) return;
    }
}

} // namespace engine
