/*
 * Divides UTF-8 text into what a reader takes for single characters, and into words, and decides
 * where lines may break. Next does the main work by joining code points to the one before them;
 * Previous, the word steps and Cut are all built on it. Places are byte offsets and should lie
 * where a character begins.
 */
#include "engine/text/Characters.h"

#include "base/Utf8.h"

#include <hb.h>

namespace engine::Characters {
namespace {

constexpr char32_t ZeroWidthJoiner = 0x200D;

// Joiner, skin tones and tag characters are listed by hand because Unicode does not class them as
// marks; the library's category finds the accents. Nothing below 0x300 combines, which spares
// plain text the lookup.
bool IsCombining(char32_t c) {
    if (c < 0x300) return false;
    if (c == ZeroWidthJoiner || (c >= 0x1F3FB && c <= 0x1F3FF) || (c >= 0xE0020 && c <= 0xE007F)) return true;
    hb_unicode_general_category_t kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), c);
    return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK ||
           kind == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK;
}
bool IsFlagLetter(char32_t c) { return c >= 0x1F1E6 && c <= 0x1F1FF; }
bool IsKoreanEnding(char32_t c) { return c >= 0x1160 && c <= 0x11FF; }

// Beyond ASCII, all counts as part of a word except spaces and two blocks of punctuation.
bool IsWordPart(char32_t c) {
    if (c < 0x80) return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_';
    return !IsSpace(c) && !(c >= 0x2010 && c <= 0x206F) && !(c >= 0x3000 && c <= 0x303F);
}

// Characters that are written without spaces between words.
bool IsIdeograph(char32_t c) {
    return (c >= 0x2E80 && c <= 0xA4CF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFE30 && c <= 0xFE4F) ||
           (c >= 0xFF00 && c <= 0xFFEF) || (c >= 0x20000 && c <= 0x3FFFF);
}
// What must not begin a line: closing marks, small kana and the like.
bool StaysWithLast(char32_t c) {
    return std::u32string_view(U"!%),.:;?]}"
                               U"¢°’”‰…、。々〉》」』】〕〗〞ぁぃぅぇぉっゃゅょゎ゛゜ゝゞ・ァィゥェォッャュョヮヵヶーヽ"
                               U"ヾ！％），．：；？］｝～")
               .find(c) != std::u32string_view::npos;
}
// What must not end one: opening marks.
bool StaysWithNext(char32_t c) {
    return std::u32string_view(U"$([{£¥‘“〈《「『【〔〖〝＄（［｛￡￥").find(c) != std::u32string_view::npos;
}

} // namespace

// 0x2007, 0xA0 and 0x202F are left out, since a line must not break at them.
bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000 || (c >= 0x2000 && c <= 0x200B && c != 0x2007); }

bool IsHidden(char32_t c) {
    return c == 0xAD || (c >= 0x200B && c <= 0x200F) || (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) ||
           (c >= 0xFE00 && c <= 0xFE0F) || c == 0xFEFF || (c < 0x20 && c != '\n' && c != '\t');
}

// Between ideographs a break is the rule and the two lists are the exceptions. Elsewhere it needs
// a hyphen or dash before a word: "sea-bed" may break, "10-20" may not.
bool MayBreak(char32_t before, char32_t after) {
    if (IsIdeograph(before) || IsIdeograph(after)) return !StaysWithLast(after) && !StaysWithNext(before);
    return (before == '-' || before == 0x2013 || before == 0x2014 || before == 0xAD) && IsWordPart(after) &&
           !(after >= '0' && after <= '9');
}

size_t Next(std::string_view text, size_t at) {
    if (at >= text.size()) return text.size();
    std::string_view rest = text.substr(at);
    char32_t last = utf8::Next(rest);
    // Flags are pairs of letters. The loop clears this after one join, so four letters of 4 bytes
    // each end at 8 and then at 16, as two flags.
    bool flag = IsFlagLetter(last);
    while (!rest.empty()) {
        std::string_view after = rest;
        char32_t next = utf8::Next(after);
        bool joined = IsCombining(next) || IsKoreanEnding(next) || last == ZeroWidthJoiner ||
                      (flag && IsFlagLetter(next)) || (last == '\r' && next == '\n');
        if (!joined) break;
        flag = false;
        last = next;
        rest = after;
    }
    return text.size() - rest.size();
}

// Walks from the start, because whether a flag letter opens or closes a pair depends on those
// before it. The cost grows with `at`.
size_t Previous(std::string_view text, size_t at) {
    size_t begin = 0;
    for (size_t next = 0; next < at; next = Next(text, next)) begin = next;
    return begin;
}

// Leaves the current word, then the gap: in "reef, two" both 1 and 4 lead to 6.
size_t NextWord(std::string_view text, size_t at) {
    auto isWord = [&](size_t i) {
        std::string_view rest = text.substr(i);
        return IsWordPart(utf8::Next(rest));
    };
    while (at < text.size() && isWord(at)) at = Next(text, at);
    while (at < text.size() && !isWord(at)) at = Next(text, at);
    return at;
}

size_t PreviousWord(std::string_view text, size_t at) {
    size_t begin = 0;
    for (size_t next = 0; next < at; next = NextWord(text, next)) begin = next;
    return begin;
}

// With 2 units, "a" and an emoji of 2 units give just "a". The result is empty when the first
// character is already too wide.
std::string_view Cut(std::string_view text, size_t units) {
    size_t end = 0;
    while (end < text.size()) {
        size_t next = Next(text, end), width = utf8::Utf16Units(text.substr(end, next - end));
        if (width > units) break;
        units -= width;
        end = next;
    }
    return text.substr(0, end);
}

} // namespace engine::Characters
