/*
 * Turns text into glyphs, breaks them into lines and finds places in them. Read sends a Reader
 * through the text and keeps the glyphs at their unscaled size, each with the byte that it came
 * from. Place then chooses line breaks and scale and gives each line its position; glyphs and line
 * widths themselves stay unscaled. Height measures a wrapped text without touching the placed
 * lines. PointOf, RectsOf and ByteAt use the lines and scale of the last Place, so after a Read,
 * Place must come before them.
 */
#include "engine/text/TextLayout.h"

#include "base/Utf8.h"
#include "engine/render/Sprite.h"
#include "engine/text/Characters.h"
#include "engine/text/Markup.h"
#include "engine/text/Shaping.h"

#include <limits>

namespace engine {
namespace {

constexpr float Unlimited = std::numeric_limits<float>::max();
constexpr float SmallestText = 12;    // that shrinking may lead to
constexpr float Tolerance = 0.01f;    // a text fits into exactly the width that it asked for
constexpr float SpriteHeight = 1.15f; // of inline sprites, as a share of the text size

} // namespace

// Goes through the text once, collecting words of one face and style.
struct TextLayout::Reader {
    TextLayout& layout;
    std::string_view text;
    const Font& font;
    std::vector<Colour32> colours{};
    std::vector<float> sizes{};
    int bold = 0;

    // The open word, in bytes of the text; there is none while both are equal.
    size_t wordBegin = 0, wordEnd = 0;
    const FontFace* wordFace = nullptr;
    bool wordMayBegin = false;
    char32_t last = 0;                             // character before this place, 0 at the beginning of a line
    static constexpr char32_t FirmHyphen = 0x2011; // no line breaks behind it: "--host" is one word

    TextGlyph Styled(size_t at) const {
        TextGlyph glyph;
        glyph.at = static_cast<uint32_t>(at);
        glyph.size = sizes.empty() ? layout._style.size : sizes.back();
        glyph.hasColour = !colours.empty();
        if (glyph.hasColour) glyph.colour = colours.back();
        return glyph;
    }

    // Shapes the open word in the style that holds now. So it must run before a colour, size or
    // weight changes, and before any other glyph is added, or the glyphs would be out of order.
    void EndWord() {
        if (wordEnd == wordBegin) return;
        AddShaped(wordBegin, wordEnd, *wordFace, TextGlyph::Letter);
        wordBegin = wordEnd;
    }

    void AddShaped(size_t begin, size_t end, const FontFace& face, TextGlyph::Kind kind) {
        TextGlyph glyph = Styled(begin);
        glyph.face = &face;
        glyph.kind = kind;
        glyph.mayBeginLine = wordMayBegin;
        for (const ShapedGlyph& shaped : Shape(face, text.substr(begin, end - begin))) {
            glyph.glyph = shaped.glyph;
            glyph.at = static_cast<uint32_t>(begin + shaped.at);
            glyph.advance = shaped.advance * glyph.size;
            glyph.x = shaped.x * glyph.size;
            glyph.y = shaped.y * glyph.size;
            layout._glyphs.push_back(glyph);
            // Only the first glyph of a word may begin a line.
            glyph.mayBeginLine = false;
        }
    }

    // The first code point between at and end decides for the whole stretch. A letter merely
    // lengthens the open word, which is shaped once something ends it, so that the font sees
    // neighbouring letters together.
    void AddCharacter(size_t at, size_t end) {
        std::string_view rest = text.substr(at, end - at);
        char32_t character = utf8::Next(rest);
        if (character == '\n' || character == '\r') {
            EndWord();
            TextGlyph lineEnd = Styled(at);
            lineEnd.kind = TextGlyph::LineEnd;
            layout._glyphs.push_back(lineEnd);
            last = 0;
            return;
        }
        bool space = Characters::IsSpace(character);
        // A hidden character stays in the face of the open word, since a change of face would cut
        // the word in two.
        const FontFace& face = Characters::IsHidden(character) && wordFace && wordEnd > wordBegin
                                   ? *wordFace
                                   : font.For(character, bold > 0 || layout._style.bold);
        // No break is offered at the beginning of a line, where last is 0, nor before a space:
        // spaces stay at the end of the line that they follow.
        bool mayBegin = last && !space && (Characters::IsSpace(last) || Characters::MayBreak(last, character));
        if (space || mayBegin || &face != wordFace || wordEnd != at) {
            EndWord();
            wordBegin = at;
            wordFace = &face;
            wordMayBegin = mayBegin;
        }
        wordEnd = end;
        if (space) {
            // A space is shaped at once and alone, so that its glyph has a kind of its own, which
            // Line and Break treat differently from letters.
            AddShaped(at, end, face, TextGlyph::Space);
            if (character == '\t') layout._glyphs.back().advance = Styled(at).size;
            wordBegin = end;
        }
        // In "--host" both hyphens count as firm, the second because it follows a firm one. In
        // "well-known" the hyphen follows a letter and stays an ordinary one.
        bool beginsOption = character == '-' && (!last || Characters::IsSpace(last) || last == FirmHyphen);
        last = beginsOption ? FirmHyphen : character;
    }

    // False when the tag stands for itself.
    bool Apply(const Markup::Tag& tag, size_t at) {
        switch (tag.kind) {
        case Markup::Kind::None: return false;
        case Markup::Kind::Colour: return Nest(colours, tag.closes, Colour32(tag.colour));
        case Markup::Kind::Size:
            // The percentage is of the style's size, not of the enclosing tag's: with a style of
            // 20, 80% gives 16 even inside a tag of size 50.
            return Nest(sizes, tag.closes, tag.percent ? layout._style.size * tag.number / 100 : tag.number);
        case Markup::Kind::Bold:
            if (tag.closes && bold == 0) return false;
            EndWord();
            bold += tag.closes ? -1 : 1;
            return true;
        case Markup::Kind::Sprite: return AddSprite(static_cast<int>(tag.number), at);
        }
        return false;
    }
    template <class T> bool Nest(std::vector<T>& open, bool closes, T value) {
        if (closes && open.empty()) return false;
        EndWord();
        if (closes)
            open.pop_back();
        else
            open.push_back(value);
        return true;
    }
    bool AddSprite(int index, size_t at) {
        EndWord();
        Ref<Sprite> sprite = Sprite::Inline(index);
        TextGlyph glyph = Styled(at);
        glyph.kind = TextGlyph::Sprite;
        glyph.glyph = static_cast<uint32_t>(index);
        // The width follows from the fixed height and the sprite's proportions: at text size 20, a
        // sprite of 32 by 16 is 20 * 1.15 * 2 = 46 wide. A missing sprite keeps the room of a
        // square.
        glyph.advance = glyph.size * SpriteHeight * (sprite ? sprite->Size().x / std::max(1.f, sprite->Size().y) : 1);
        glyph.mayBeginLine = Characters::IsSpace(last); // stays beside its number
        layout._glyphs.push_back(glyph);
        // The character that Unicode has for an object within text, so that the check for a break
        // after the sprite has something to go by.
        last = 0xFFFC;
        return true;
    }

    void ReadAll() {
        for (size_t at = 0; at < text.size();) {
            if (text[at] == '<' && layout._style.markup) {
                Markup::Tag tag = Markup::Read(text.substr(at));
                // When the tag is refused, its "<" is read below as a character like any other,
                // and the rest of it after that.
                if (Apply(tag, at)) {
                    at += tag.length;
                    wordBegin = wordEnd = at;
                    continue;
                }
            }
            size_t end = Characters::Next(text, at);
            AddCharacter(at, end);
            at = end;
        }
        EndWord();
    }
};

void TextLayout::Read(std::string_view text, const TextStyle& style) {
    _style = style;
    _length = text.size();
    _glyphs.clear();
    _dots.clear();
    // Forgets the height that was kept for the previous text.
    _askedWidth = -1;
    const Font& font = style.font ? *style.font : Font::Standard();
    const FontFace& face = font.Face(style.bold);
    _lineHeight = face.LineHeight();
    _baseline = face.Baseline();
    Reader{*this, text, font}.ReadAll();

    _width = 0;
    // Runs one step past the last glyph, so that the stretch behind the last line end is measured
    // too. The result is the width of the widest line when nothing wraps.
    for (uint32_t i = 0, first = 0; i <= _glyphs.size(); i++)
        if (i == _glyphs.size() || _glyphs[i].kind == TextGlyph::LineEnd) {
            _width = std::max(_width, Line(first, i, i).width);
            first = i + 1;
        }
}

// Describes the glyphs from first up to end; next is where the following line starts. Spaces at
// the end are left out of last and of the width, so they do not disturb the alignment, but their
// size still counts for the height.
TextLine TextLayout::Line(uint32_t first, uint32_t end, uint32_t next) const {
    TextLine line{first, end, next, 0, 0, 0};
    while (line.last > first && _glyphs[line.last - 1].kind == TextGlyph::Space) line.last--;
    // An empty line has no glyph to take its height from and gets that of the style.
    float size = first == end ? _style.size : 0;
    for (uint32_t i = first; i < end; i++) {
        size = std::max(size, _glyphs[i].size);
        if (i < line.last) line.width += _glyphs[i].advance;
    }
    line.height = size * _lineHeight;
    line.baseline = size * _baseline;
    return line;
}

// Fills each line as far as it goes and returns to the last allowed break when a glyph does not
// fit. With glyphs 10 wide and a width of 50, "aaaa bbb" breaks at the first b, and the first line
// measures 40. splitsWord is only ever set to true, so the caller must clear it before.
void TextLayout::Break(float width, std::vector<TextLine>& lines, bool* splitsWord) const {
    lines.clear();
    uint32_t first = 0, breakAt = 0, count = static_cast<uint32_t>(_glyphs.size());
    float pen = 0;
    for (uint32_t i = 0; i < count; i++) {
        const TextGlyph& glyph = _glyphs[i];
        if (glyph.kind == TextGlyph::LineEnd) {
            lines.push_back(Line(first, i, i + 1));
            first = breakAt = i + 1;
            pen = 0;
            continue;
        }
        if (glyph.mayBeginLine) breakAt = i;
        // Spaces may stick out over the edge. The first glyph of a line stays even if it is too
        // wide; otherwise the loop would make empty lines without end.
        if (glyph.kind != TextGlyph::Space && pen + glyph.advance > width + Tolerance && i > first) {
            if (breakAt <= first) { // a word longer than the line
                // Glyphs with the same byte belong to one character, so the split moves back to
                // where that character begins, but leaves the line at least one glyph.
                breakAt = i;
                while (breakAt > first + 1 && _glyphs[breakAt - 1].at == _glyphs[breakAt].at) breakAt--;
                if (splitsWord) *splitsWord = true;
            }
            lines.push_back(Line(first, breakAt, breakAt));
            first = breakAt;
            i = breakAt - 1; // goes on with the word that did not fit
            pen = 0;
            continue;
        }
        pen += glyph.advance;
    }
    // Added in any case: an empty text has one line, and a text that ends with a line end has an
    // empty one behind it.
    lines.push_back(Line(first, count, count));
}

// Remembers the answer for the last width only. The lines go into a vector of their own, so
// measuring does not disturb what Place has set.
float TextLayout::Height(float width) const {
    if (width == _askedWidth) return _askedHeight;
    static thread_local std::vector<TextLine> lines;
    Break(width, lines);
    _askedWidth = width;
    _askedHeight = 0;
    for (const TextLine& line : lines) _askedHeight += line.height;
    return _askedHeight;
}

void TextLayout::Place(Vec2 room, Vec2 align, bool wraps, TextOverflow overflow) {
    _scale = 1;
    Break(wraps ? room.x : Unlimited, _lines);
    if (overflow == TextOverflow::shrink) Shrink(room, wraps);
    // Runs after shrinking too, for texts that are too large even at the smallest size. The room
    // is divided by the scale because the lines are measured unscaled.
    if (overflow != TextOverflow::show) Cut(room / _scale);

    float height = 0;
    for (const TextLine& line : _lines) height += line.height * _scale;
    // Heights grow upwards. With a room of 100, a text 40 high and align.y of 0.5, the top is 50 +
    // 20 = 70 and the text reaches down to 30; 1 puts it at the top, 0 at the bottom.
    float top = room.y * align.y + height * (1 - align.y);
    for (TextLine& line : _lines) {
        top -= line.height * _scale;
        line.x = (room.x - line.width * _scale) * align.x;
        line.y = top + line.baseline * _scale;
    }
}

// Tries one scale and leaves the lines of that trial in _lines. At scale 0.5, a room 100 wide
// holds 200 of unscaled glyphs. A size at which a word must be split counts as not fitting.
bool TextLayout::Fits(Vec2 room, bool wraps, float scale) {
    bool splitsWord = false;
    Break(wraps ? room.x / scale : Unlimited, _lines, &splitsWord);
    float width = 0, height = 0;
    for (const TextLine& line : _lines) {
        width = std::max(width, line.width);
        height += line.height;
    }
    return !splitsWord && width * scale <= room.x + Tolerance && height * scale <= room.y + Tolerance;
}

void TextLayout::Shrink(Vec2 room, bool wraps) {
    if (Fits(room, wraps, 1)) return;
    // Half units, so that a text that changes a little keeps its size and glyphs are shared.
    int least = static_cast<int>(std::min(_style.size, SmallestText) * 2),
        most = static_cast<int>(std::ceil(_style.size * 2)) - 1;
    // Looks for the largest size that fits, in half units: for a style of 20 between 24 and 39,
    // that is 12 to 19.5, as 20 has already failed. The middle is rounded up, or the loop would
    // stand still with two sizes left.
    while (least < most) {
        int middle = (least + most + 1) / 2;
        if (Fits(room, wraps, static_cast<float>(middle) / 2 / _style.size))
            least = middle;
        else
            most = middle - 1;
    }
    // The lower bound itself may never have been tried, so the text can still be too large here.
    _scale = std::min(1.f, static_cast<float>(least) / 2 / _style.size);
    // Needed because the last trial may have been for another size than the one chosen.
    Break(wraps ? room.x / _scale : Unlimited, _lines);
}

void TextLayout::Cut(Vec2 room) {
    float height = 0;
    size_t fitting = 0;
    // The first line stays even when it is too high for the room, so that something of the text is
    // seen.
    while (fitting < _lines.size() && (fitting == 0 || height + _lines[fitting].height <= room.y + Tolerance))
        height += _lines[fitting++].height;
    bool dropped = fitting < _lines.size();
    _lines.resize(fitting);
    for (TextLine& line : _lines)
        if (line.width > room.x + Tolerance || (dropped && &line == &_lines.back())) CutLine(line, room.x);
}

void TextLayout::CutLine(TextLine& line, float room) {
    // Made once for each text, since Read empties them, and in the style's own size, whatever the
    // tags around the cut say.
    if (_dots.empty()) {
        const FontFace& face = (_style.font ? *_style.font : Font::Standard()).For(U'…', _style.bold);
        for (const ShapedGlyph& shaped : Shape(face, "…")) {
            TextGlyph& dots = _dots.emplace_back();
            dots.face = &face;
            dots.glyph = shaped.glyph;
            dots.size = _style.size;
            dots.advance = shaped.advance * _style.size;
        }
    }
    float dots = 0;
    for (const TextGlyph& glyph : _dots) dots += glyph.advance;
    auto endsBadly = [&] { // in the middle of a character, or with a space
        const TextGlyph& before = _glyphs[line.last - 1];
        return before.kind == TextGlyph::Space || (line.last < _glyphs.size() && _glyphs[line.last].at == before.at);
    };
    // Takes glyphs off the end until the dots fit: with a room of 40, glyphs and dots 10 wide,
    // three glyphs remain. If the room is too small even for the dots, they stand alone.
    while (line.last > line.first && (line.width + dots > room + Tolerance || endsBadly()))
        line.width -= _glyphs[--line.last].advance;
    line.width += dots;
    line.dots = true;
}

Vec2 TextLayout::PointOf(size_t byte, size_t* lineIndex) const {
    if (_lines.empty()) return {};
    size_t index = _lines.size() - 1;
    // Takes the first line whose successor begins behind the byte. If the next line begins at byte
    // 6, byte 5 is still on this one and 6 on the next. Behind a final line end no glyph follows,
    // so there the length of the text serves as the beginning.
    for (size_t i = 0; i + 1 < _lines.size(); i++)
        if (byte < (_lines[i].next < _glyphs.size() ? _glyphs[_lines[i].next].at : _length)) {
            index = i;
            break;
        }
    const TextLine& line = _lines[index];
    if (lineIndex) *lineIndex = index;
    float x = line.x;
    // Adds up the glyphs that begin before the byte, so the point is the left edge of the glyph at
    // that byte. Its height is that of the baseline.
    for (uint32_t i = line.first; i < line.next && _glyphs[i].at < byte && _glyphs[i].kind != TextGlyph::LineEnd; i++)
        x += _glyphs[i].advance * _scale;
    return {x, line.y};
}

std::vector<Rect> TextLayout::RectsOf(size_t from, size_t to) const {
    std::vector<Rect> rects;
    for (const TextLine& line : _lines) {
        float x = line.x, left = x, right = x;
        // Each glyph before from pushes the left edge along: with glyphs 10 wide at bytes 0, 1 and
        // 2, the range from 1 to 2 covers 10 to 20. Lines outside the range end with both edges
        // equal and give no rectangle.
        for (uint32_t i = line.first; i < line.next && _glyphs[i].at < to; i++) {
            if (_glyphs[i].at < from) left = x + _glyphs[i].advance * _scale;
            x += _glyphs[i].advance * _scale;
            right = x;
        }
        if (right > left) rects.push_back({left, line.y - line.baseline * _scale, right - left, line.height * _scale});
    }
    return rects;
}

size_t TextLayout::ByteAt(Vec2 point) const {
    if (_lines.empty()) return 0;
    const TextLine* line = &_lines.back();
    // Lines run from top to bottom, so the first whose lower edge is not above the point is the
    // right one. Points over the text get the first line, points under it the last.
    for (const TextLine& candidate : _lines)
        if (point.y >= candidate.y - candidate.baseline * _scale) {
            line = &candidate;
            break;
        }
    float x = line->x;
    for (uint32_t i = line->first; i < line->next; i++) {
        float advance = _glyphs[i].advance * _scale;
        // The middle of a glyph divides: with an advance of 10, a point at 4 gives this glyph's
        // byte, one at 6 goes on to the next. A line end is as far as a point can get on its line.
        if (_glyphs[i].kind == TextGlyph::LineEnd || point.x < x + advance / 2) return _glyphs[i].at;
        x += advance;
    }
    // Right of a wrapped line the answer is the byte of its last glyph, because the byte after it
    // would already count as the next line in PointOf.
    return line->next < _glyphs.size() ? _glyphs[line->next - 1].at : _length;
}

} // namespace engine
