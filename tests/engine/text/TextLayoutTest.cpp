/*
 * Checks how TextLayout breaks, measures, cuts and shrinks text, and how Characters finds the
 * borders of what readers take for one character. A layout first reads a text, can then tell its
 * width and height, and is placed into a box, after which its lines, glyphs and scale can be
 * looked at. Glyphs remember the byte they came from, which lets the tests turn lines back into
 * text.
 */
#include "engine/text/TextLayout.h"

#include "base/Utf8.h"
#include "engine/core/Headless.h"
#include "engine/text/Characters.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The lines as text, without the blanks at their ends.
std::vector<std::string> LinesOf(const TextLayout& layout, std::string_view text) {
    std::vector<std::string> lines;
    for (const TextLine& line : layout.Lines()) {
        // A line runs from glyph first up to, but without, glyph last. The index behind the last
        // glyph has no byte of its own and stands for the end of the text, as with the empty line
        // after a closing line break.
        auto byteOf = [&](uint32_t glyph) {
            return glyph < layout.Glyphs().size() ? layout.Glyphs()[glyph].at : text.size();
        };
        lines.emplace_back(text.substr(byteOf(line.first), byteOf(line.last) - byteOf(line.first)));
        if (line.dots) lines.back() += "…";
    }
    return lines;
}

std::vector<std::string> Broken(std::string_view text, float width) {
    TextLayout layout;
    layout.Read(text, {});
    layout.Place({width, 1000}, {0, 1}, true, TextOverflow::show);
    return LinesOf(layout, text);
}

using Lines = std::vector<std::string>;

} // namespace

TEST(TextLayout, BreaksWhereLanguagesAllow) {
    Headless app;
    EXPECT_EQ(Broken("Torpedoes are ready", 160), (Lines{"Torpedoes", "are ready"}));
    EXPECT_EQ(Broken("Подводная лодка", 160), (Lines{"Подводная", "лодка"}));
    EXPECT_EQ(Broken("one\ntwo\n", 500), (Lines{"one", "two", ""}));
    // Four characters of 27 fit on a line. The は would still fit on the first, but then the 、
    // would begin the second, so both move down; い and 。 do the same.
    EXPECT_EQ(Broken("潜水艦は、強い。", 27 * 4 + 1),
              (Lines{"潜水艦", "は、強", "い。"})); // marks stay with their word
    EXPECT_EQ(Broken("fifty-five", 70), (Lines{"fifty-", "five"}));
    EXPECT_EQ(Broken("play --host", 80), (Lines{"play", "--host"}));
    Lines split = Broken("Unterseebootskommandant", 150);
    EXPECT_EQ(split.size(), 3u);
    EXPECT_EQ(split[0] + split[1] + split[2], "Unterseebootskommandant");
}

TEST(TextLayout, FitsIntoWhatItAskedFor) {
    Headless app;
    TextLayout layout;
    for (const char* text :
         {"Battle", "24 350", "<b>Морской</b> <size=40>бой</size>", "潜水艦 잠수함", "a <color=red>b</color>"}) {
        layout.Read(text, {});
        // The box is exactly as wide as the layout says it needs, so the slightest rounding the
        // wrong way would wrap or cut the text.
        layout.Place({layout.Width(), 100}, {0, 0}, true, TextOverflow::cut);
        EXPECT_EQ(layout.Lines().size(), 1u) << text;
        EXPECT_FALSE(layout.IsCut()) << text;
        EXPECT_FLOAT_EQ(layout.Height(layout.Width()), layout.Height(10000)) << text;
        for (const TextGlyph& glyph : layout.Glyphs())
            EXPECT_TRUE(glyph.glyph) << text << ": no font has byte " << glyph.at;
    }
}

TEST(TextLayout, CutsOrShrinksWhatDoesNotFit) {
    Headless app;
    std::string text = "The torpedo room reports ready";
    TextLayout layout;
    layout.Read(text, {});
    float full = layout.Width(), line = layout.Height(full);

    layout.Place({full * 0.64f, line}, {0, 0}, false, TextOverflow::cut);
    EXPECT_EQ(LinesOf(layout, text), (Lines{"The torpedo room…"}));
    // Room for two and a half lines holds two whole ones; the dots go on the last that fits.
    layout.Place({full * 0.4f, line * 2.5f}, {0, 0}, true, TextOverflow::cut);
    EXPECT_EQ(LinesOf(layout, text), (Lines{"The torpedo", "room…"}));

    layout.Place({full * 0.6f, line}, {0, 0}, false, TextOverflow::shrink);
    EXPECT_FALSE(layout.IsCut());
    EXPECT_NEAR(layout.Scale(), 0.59f, 0.02f);
    layout.Place({full * 0.1f, line}, {0, 0}, false, TextOverflow::shrink); // no smaller than can be read
    EXPECT_TRUE(layout.IsCut());
    // The text has size 27 and stops shrinking at 12, a scale of about 0.44, although a tenth of
    // the width would call for about 0.1.
    EXPECT_FLOAT_EQ(layout.Scale() * 27, 12);
}

// What a person takes for one character is never taken apart.
TEST(Characters, WholeOnes) {
    const char* whole[] = {
        "a", "é", "e\u0301", "й", "潜", "각", "\u1100\u1161\u11A8", "😀", "👍🏽", "👩‍👩‍👧", "🇫🇮"};
    // All are joined without gaps, so each border has to be found from the neighbours alone,
    // forwards and backwards.
    std::string text;
    for (const char* character : whole) text += character;
    size_t at = 0;
    for (const char* character : whole) {
        size_t next = Characters::Next(text, at);
        EXPECT_EQ(text.substr(at, next - at), character);
        EXPECT_EQ(Characters::Previous(text, next), at);
        at = next;
    }
    // The limit counts UTF-16 units, of which the face takes two: 3 leave no room for it, 4 do. In
    // bytes, 4 would be too few, and in code points 3 would be enough.
    EXPECT_EQ(Characters::Cut("ab😀", 3), "ab");
    EXPECT_EQ(Characters::Cut("ab😀", 4), "ab😀");
    EXPECT_EQ(Characters::Cut("e\u0301e\u0301", 3), "e\u0301");
}
