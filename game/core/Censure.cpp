/*
 * Cuts a text into simplified words and tests them against a list of entries. The constructor
 * sorts the entries into whole words, prefixes, suffixes and roots; `IsMatches` tests the words as
 * they stand, then joined with their neighbours. Texts are UTF-8, and `LengthAt` keeps characters
 * of several bytes whole. Entries are not simplified themselves, so they must be written as
 * `Normalized` leaves a word: without digits and with at most two equal letters in a row.
 */
#include "game/core/Censure.h"

#include "engine/templates/Assets.h"

namespace Keldrath {
namespace censure {

constexpr size_t MostWords = 50, MostPatterns = 200;
constexpr std::string_view Splitters = " \t\n\r,.;!?%$#@~'\"^+_-=></\\*|()[]`";
constexpr std::string_view NumeroSign = "№";

// The bytes of the character that begins there.
size_t LengthAt(std::string_view text, size_t at) {
    // Bytes of the form 10xxxxxx continue a character in UTF-8, and the mask finds them. For "№",
    // which takes three bytes, the result is 3.
    size_t end = at + 1;
    while (end < text.size() && (text[end] & 0xC0) == 0x80) end++;
    return end - at;
}

// Counts characters, not bytes: "да" has four bytes and counts as 2.
size_t CountOf(std::string_view text) {
    size_t count = 0;
    for (size_t at = 0; at < text.size(); at += LengthAt(text, at)) count++;
    return count;
}

// Without digits, and with at most two equal letters in a row.
std::string Normalized(std::string_view word) {
    std::string text;
    std::string_view last;
    int repeats = 0;
    for (size_t at = 0; at < word.size(); at += LengthAt(word, at)) {
        std::string_view letter = word.substr(at, LengthAt(word, at));
        // A digit leaves `last` and `repeats` as they are, so it cannot break up a run: "a1aa"
        // becomes "aa".
        if (letter[0] >= '0' && letter[0] <= '9') continue;
        // Counts the equal letters before this one: in "heeello" the third "e" gets 2 and is
        // dropped, which gives "heello".
        repeats = letter == last ? repeats + 1 : 0;
        last = letter;
        if (repeats < 2) text += letter;
    }
    return text;
}

std::vector<std::string> WordsOf(std::string_view text) {
    std::vector<std::string> words;
    size_t begin = 0;
    // Closes the word that runs from `begin` to `at`. Nothing is added for two splitters side by
    // side or for a word of digits alone.
    auto end = [&](size_t at) {
        if (std::string word = Normalized(text.substr(begin, at - begin)); !word.empty())
            words.push_back(std::move(word));
    };
    for (size_t at = 0; at < text.size(); at += LengthAt(text, at)) {
        size_t length = LengthAt(text, at);
        // Looking up the first byte is enough, as all the splitters are ASCII and no byte of a
        // longer character is. "№" has three bytes and is compared whole.
        if (Splitters.find(text[at]) == Splitters.npos && text.substr(at, length) != NumeroSign) continue;
        end(at);
        begin = at + length;
    }
    // The last word has no splitter behind it to close it.
    end(text.size());
    return words;
}

} // namespace censure

Censure& Censure::Instance() {
    static Censure instance(engine::Assets::Text("Other/censure"));
    return instance;
}

Censure::Censure(const String& list) {
    // Without a list all the containers stay empty, and no text matches.
    if (list.IsNull()) return;
    for (const String& raw : list.Trim().Split('\n')) {
        String line = raw.Trim().Replace("ё", "е");
        std::string_view text = line;
        if (text.find_first_not_of("*?") == text.npos) continue; // it would match every word
        // A "?" at the end of a line counts like a "*" there: "abc?" becomes the prefix "abc".
        bool opens = text.front() == '*', isPart = text.size() > 1 && text.back() == '*';
        if (opens && isPart)
            _roots.emplace_back(text.substr(1, text.size() - 2));
        else if (opens)
            _suffixs.emplace_back(text.substr(1));
        else if (isPart || text.back() == '?')
            _prefixs.emplace_back(text.substr(0, text.size() - 1));
        else
            _words.emplace(text);
    }
}

bool Censure::IsMatches(const String& text) const {
    if (text.IsNullOrEmpty()) return false;
    std::vector<std::string> words = censure::WordsOf(text.ToLower());
    if (Matches(words)) return true;

    // Letters spread over several words: try the ways of joining neighbours. Each bit of a pattern splits one gap, the
    // lowest one the first; no more than the first eight bits ever change.
    std::vector<std::string> joined;
    size_t gaps = words.empty() ? 0 : words.size() - 1;
    // Three words have two gaps, which gives the patterns 1 to 3. One word or none has no gap, so
    // `patterns` is 0 and the loop, which reads `words[0]`, is not entered.
    size_t patterns = gaps < 8 ? (size_t(1) << gaps) - 1 : censure::MostPatterns;
    for (size_t pattern = 1; pattern <= std::min(patterns, censure::MostPatterns); pattern++) {
        std::string run = words[0];
        auto keep = [&] {
            // Joining can bring equal letters together, so the run is simplified again: "too" and
            // "on" give "tooon", then "toon". Runs of one or two characters are left out.
            if (std::string word = censure::Normalized(run); censure::CountOf(word) > 2)
                joined.push_back(std::move(word));
        };
        for (size_t gap = 0; gap < gaps; gap++) {
            // Pattern 2, binary 10, splits only the second gap: "f", "oo", "bar" become "foo" and
            // "bar". The test of `gap` comes first because a shift by the width of `size_t` or
            // more is undefined.
            if (gap < 8 && pattern >> gap & 1) {
                keep();
                run.clear();
            }
            run += words[gap + 1];
        }
        keep();
        if (joined.size() > censure::MostWords) return false; // too long a text to tell
    }
    return Matches(joined);
}

bool Censure::Matches(const std::vector<std::string>& words) const {
    return words.size() <= censure::MostWords &&
           std::any_of(words.begin(), words.end(), [this](const std::string& word) { return Matches(word); });
}

bool Censure::Matches(const std::string& word) const {
    auto any = [](const std::vector<std::string>& parts, auto test) {
        return std::any_of(parts.begin(), parts.end(), test);
    };
    // Whole words take one hash look-up; the parts need a scan of each list, which ends at the
    // first hit.
    return _words.contains(word) ||
           any(_roots, [&](const std::string& root) { return word.find(root) != word.npos; }) ||
           any(_prefixs, [&](const std::string& prefix) { return word.starts_with(prefix); }) ||
           any(_suffixs, [&](const std::string& suffix) { return word.ends_with(suffix); });
}

} // namespace Keldrath
