/*
 * Draws glyphs and inline sprites once and keeps them side by side in one large texture. Glyph and
 * InlineSprite look in `_images` under a 64-bit key; on a miss, Draw or a copy of the sprite makes
 * the pixels and Store finds them a place and gives its texture coordinates. When the page is
 * full, Store replaces the whole object, so earlier coordinates and references to images end with
 * it.
 */
#include "engine/text/GlyphPage.h"

#include "base/Log.h"
#include "engine/core/Frame.h"
#include "engine/render/Sprite.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace engine {
namespace glyphs {

constexpr int PageSize = 2048;

// One byte a pixel, rows from the top down, with a free pixel all around so that filtering finds nothing else.
struct Mask {
    // `left` and `top` place the upper left corner relative to the glyph's origin, with `top`
    // counted upwards. The margin therefore lowers one and raises the other.
    int width = 0, height = 0, left = 0, top = 0;
    std::vector<uint8_t> bytes;

    Mask() = default;
    Mask(const FT_Bitmap& bitmap, int left, int top, int margin)
        : width(static_cast<int>(bitmap.width) + 2 * margin), height(static_cast<int>(bitmap.rows) + 2 * margin),
          left(left - margin), top(top + margin), bytes(static_cast<size_t>(width) * static_cast<size_t>(height)) {
        for (int y = 0; y < static_cast<int>(bitmap.rows); y++)
            std::copy_n(bitmap.buffer + y * bitmap.pitch, bitmap.width,
                        &bytes[static_cast<size_t>((y + margin) * width + margin)]);
    }
    // The texture wants its bottom row first, so rows are turned over. Colour is white throughout
    // and the coverage goes into alpha.
    std::vector<uint8_t> Rgba() const { // white, rows from the bottom up
        std::vector<uint8_t> out(bytes.size() * 4, 255);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                out[static_cast<size_t>(((height - 1 - y) * width + x) * 4 + 3)] =
                    bytes[static_cast<size_t>(y * width + x)];
        return out;
    }
};

// A running average along rows or columns.
void Blur(Mask& mask, int radius, int step, int length, int lines, int lineStep) {
    // A copy of the line, since the averages overwrite values that still have to leave the sum.
    std::vector<uint8_t> line(static_cast<size_t>(length));
    int span = 2 * radius + 1;
    for (int l = 0; l < lines; l++) {
        uint8_t* at = mask.bytes.data() + l * lineStep;
        for (int i = 0; i < length; i++) line[static_cast<size_t>(i)] = at[i * step];
        int sum = 0;
        // Starts `radius` early to fill the sum before the first write. At i the sum covers i -
        // radius to i + radius; pixels outside the line count as 0, yet the divisor stays `span`,
        // so ends fade out.
        for (int i = -radius; i < length; i++) {
            if (i + radius < length) sum += line[static_cast<size_t>(i + radius)];
            if (i - radius > 0) sum -= line[static_cast<size_t>(i - radius - 1)];
            if (i >= 0) at[i * step] = static_cast<uint8_t>(sum / span);
        }
    }
}
// Two passes turn the box average into a softer slope and spread ink by 2 * radius, for which Draw
// leaves room.
void Soften(Mask& mask, int radius) {
    for (int pass = 0; pass < 2; pass++) {
        Blur(mask, radius, 1, mask.width, mask.height, mask.width);
        Blur(mask, radius, mask.width, mask.height, mask.width, 1);
    }
    for (uint8_t& byte : mask.bytes)
        byte = static_cast<uint8_t>(std::min(255, byte * 3 / 2)); // thin strokes stay visible
}

// Keeps the outer border of the stroke, which is the glyph grown by `width` on all sides. The
// given glyph is freed when this succeeds, so use the returned one. FreeType counts in 1/64 pixel.
FT_Glyph Outlined(FT_Glyph glyph, float width) {
    static FT_Stroker stroker = [&] {
        FT_Stroker made = nullptr;
        FT_Stroker_New(glyph->library, &made);
        return made;
    }();
    FT_Stroker_Set(stroker, static_cast<FT_Fixed>(width * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    return glyph;
}

} // namespace glyphs

// Made by the first Current and dropped by the part below; a later Current would begin an empty
// page.
static std::unique_ptr<GlyphPage> currentPage;
static const AppPart glyphPages(
    "glyphs", [] {}, [] { currentPage.reset(); }); // before the graphics device goes

GlyphPage& GlyphPage::Current() {
    if (!currentPage) currentPage = std::make_unique<GlyphPage>();
    return *currentPage;
}

GlyphPage::GlyphPage() : _picture(New<Texture>(glyphs::PageSize, glyphs::PageSize)) {
    _picture->SetName("glyphs");
    _picture->SetWrap(TextureWrap::Clamp);
}

// Sizes are rounded to eighths of a pixel so that nearly equal ones share an image: 20.3 becomes
// 162 / 8 = 20.25. Copy the result before asking for another image, since a full page replaces the
// map it lies in.
const GlyphImage& GlyphPage::Glyph(const FontFace& face, uint32_t glyph, float pixels, int step, GlyphLook look) {
    auto eighths = static_cast<uint64_t>(std::clamp(pixels, 4.f, 256.f) * 8 + 0.5f);
    // The fields must not overlap: 8 bits for the face, 4 each for look and step, 32 for the
    // glyph. The size is at most 256 * 8 = 2048, which leaves the top four bits 0.
    uint64_t key = eighths << 48 | static_cast<uint64_t>(face.Index()) << 40 | static_cast<uint64_t>(look) << 36 |
                   static_cast<uint64_t>(step) << 32 | glyph;
    auto found = _images.find(key);
    if (found != _images.end()) return found->second;
    GlyphImage image = Draw(face, glyph, static_cast<float>(eighths) / 8, step, look);
    return _images.insert_or_assign(key, image).first->second;
}

GlyphImage GlyphPage::Draw(const FontFace& face, uint32_t glyph, float pixels, int step, GlyphLook look) {
    FT_Face outlines = face.Outlines();
    // At 72 dots an inch a point is a pixel, so the size can be given in pixels.
    FT_Set_Char_Size(outlines, 0, static_cast<FT_F26Dot6>(pixels * 64), 72, 72);
    // Light hinting aligns heights to whole pixels and leaves widths as designed.
    if (FT_Load_Glyph(outlines, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return {};
    // A strength of one pixel at a size of 24, and in proportion at others.
    if (face.Thickens()) FT_Outline_Embolden(&outlines->glyph->outline, static_cast<FT_Pos>(pixels * 64 / 24));
    // Shifts the outline by a fraction of a pixel before it is drawn: step 1 of 4 would be 16/64.
    FT_Outline_Translate(&outlines->glyph->outline, step * 64 / StepsAt(pixels), 0);

    FT_Glyph drawn = nullptr;
    if (FT_Get_Glyph(outlines->glyph, &drawn)) return {};
    if (look == GlyphLook::Outline) drawn = glyphs::Outlined(drawn, std::max(1.f, pixels * 0.07f));
    glyphs::Mask mask;
    int blur = look == GlyphLook::Shadow ? std::max(1, static_cast<int>(pixels * 0.06f + 0.5f)) : 0;
    if (!FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(drawn);
        // The margin is one free pixel plus the reach of both blur passes. A space has no width,
        // so its mask stays empty.
        if (bitmap->bitmap.width > 0) mask = glyphs::Mask(bitmap->bitmap, bitmap->left, bitmap->top, 1 + 2 * blur);
    }
    // Frees the bitmap, or the outline if the conversion failed and left it in place.
    FT_Done_Glyph(drawn);
    // Glyph stores this empty image too, so a space is not drawn again.
    if (mask.bytes.empty()) return {};
    if (blur) glyphs::Soften(mask, blur);
    return {Store(mask.width, mask.height, mask.Rgba()), static_cast<float>(mask.left),
            static_cast<float>(mask.top - mask.height), static_cast<float>(mask.width),
            static_cast<float>(mask.height)};
}

const GlyphImage& GlyphPage::InlineSprite(int index) {
    // For an index from 0 up, the inverted bits begin with ones, where the keys of glyphs have
    // zeros, so the two kinds never meet.
    uint64_t key = ~static_cast<uint64_t>(index);
    auto found = _images.find(key);
    if (found != _images.end()) return found->second;
    GlyphImage image;
    if (Ref<Sprite> sprite = Sprite::Inline(index)) {
        Pixels page = sprite->Page()->Read();
        int width = static_cast<int>(sprite->Size().x), height = static_cast<int>(sprite->Size().y);
        int left = static_cast<int>(sprite->Uv().x * static_cast<float>(page.width) + 0.5f);
        int bottom = static_cast<int>(sprite->Uv().y * static_cast<float>(page.height) + 0.5f);
        // Starts out transparent and is two pixels larger each way, which gives the sprite a clear
        // border. The offset of -1 below makes up for it.
        std::vector<uint8_t> part(static_cast<size_t>((width + 2) * (height + 2) * 4));
        for (int y = 0; y < height; y++)
            std::copy_n(&page.rgba[static_cast<size_t>(((bottom + y) * page.width + left) * 4)], width * 4,
                        &part[static_cast<size_t>(((y + 1) * (width + 2) + 1) * 4)]);
        image = {Store(width + 2, height + 2, part), -1, -1, static_cast<float>(width + 2),
                 static_cast<float>(height + 2)};
    }
    return _images.insert_or_assign(key, image).first->second;
}

// Fills the page in rows from left to right; a row is as high as its tallest image. An image
// larger than the page gets an empty rectangle.
Rect GlyphPage::Store(int width, int height, std::span<const uint8_t> rgba) {
    constexpr int size = glyphs::PageSize;
    if (width > size || height > size) return {};
    if (_x + width > size) {
        _x = 0;
        _y += _rowHeight;
        _rowHeight = 0;
    }
    // A fresh page has a new texture and no images, so glyphs still in use are drawn again when
    // next asked for.
    if (_y + height > size) *this = GlyphPage();
    _picture->Write(_x, _y, width, height, rgba);
    Rect uv{static_cast<float>(_x) / size, static_cast<float>(_y) / size, static_cast<float>(width) / size,
            static_cast<float>(height) / size};
    _x += width;
    _rowHeight = std::max(_rowHeight, height);
    return uv;
}

} // namespace engine
