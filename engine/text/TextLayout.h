// Where the characters of a text stand: reads markup, picks fonts, breaks lines. Needs no graphics, so sizes are right
// at once, in stored templates and without a window too. `Read` shapes the text; `Place` fits it into a rectangle.
#pragma once

#include "base/Enum.h"
#include "engine/render/Mesh2D.h"
#include "engine/text/Font.h"

namespace engine {

// What happens to text that needs more room than it has.
ENUM_HERE(TextOverflow, show,
          cut,    // ends with "…"
          shrink) // becomes smaller, down to a size that can still be read

struct TextStyle {
    Ref<Font> font; // none: the first of the list
    float size = 27;
    bool bold = false;
    bool markup = true;
    bool operator==(const TextStyle&) const = default;
};

struct TextGlyph {
    enum Kind : uint8_t { Letter, Sprite, Space, LineEnd };
    const FontFace* face = nullptr;
    uint32_t glyph = 0; // in the face; of a sprite its number
    uint32_t at = 0;    // byte of the text where its character begins
    float size = 0, advance = 0;
    float x = 0, y = 0; // from the pen
    Colour32 colour;    // of its tag
    Kind kind = Letter;
    bool hasColour = false;
    bool mayBeginLine = false;
};

struct TextLine {
    uint32_t first, last; // glyphs, last one excluded, without the spaces at its end
    uint32_t next;        // first glyph of the next line
    float width, height, baseline;
    float x = 0, y = 0; // where the pen begins, from the rectangle's lower left corner
    bool dots = false;  // "…" follows
};

class TextLayout {
public:
    void Read(std::string_view text, const TextStyle& style);
    // The alignment goes from (0, 0), lower left, to (1, 1).
    void Place(Vec2 room, Vec2 align, bool wraps, TextOverflow overflow);

    float Width() const { return _width; } // without wrapping
    float Height(float width) const;       // wrapped at that width

    const std::vector<TextGlyph>& Glyphs() const { return _glyphs; }
    const std::vector<TextGlyph>& Dots() const { return _dots; }
    const std::vector<TextLine>& Lines() const { return _lines; }
    float Scale() const { return _scale; } // of all glyph lengths; below 1 after shrinking
    bool IsCut() const {
        return std::any_of(_lines.begin(), _lines.end(), [](const TextLine& line) { return line.dots; });
    }

    // For text fields. Points count like lines.
    Vec2 PointOf(size_t byte, size_t* line = nullptr) const; // on the baseline
    size_t ByteAt(Vec2 point) const;
    std::vector<Rect> RectsOf(size_t from, size_t to) const; // one for each line

private:
    struct Reader;
    void Break(float width, std::vector<TextLine>& lines, bool* splitsWord = nullptr) const;
    TextLine Line(uint32_t first, uint32_t end, uint32_t next) const;
    void Shrink(Vec2 room, bool wraps);
    void Cut(Vec2 room);
    void CutLine(TextLine& line, float room);
    bool Fits(Vec2 room, bool wraps, float scale);

    std::vector<TextGlyph> _glyphs, _dots;
    std::vector<TextLine> _lines;
    TextStyle _style;
    size_t _length = 0;
    float _width = 0, _scale = 1;
    float _lineHeight = 0, _baseline = 0; // of the font, as shares of the size
    mutable float _askedWidth = -1, _askedHeight = 0;
};

} // namespace engine
