/*
 * Cleans a chat text in place and reports how many finds of each kind there were. Filter takes out
 * tags first, then puts stars over links, listed words and listed emoji. The order matters: a word
 * split by tags is whole again when the words are checked. Emoji and link endings are read once at
 * creation, word lists when a language is first needed.
 */
#include "game/social/chat/BadWordFilterAdapter.h"

#include "engine/templates/Assets.h"

COMPONENT(BadWordFilterAdapter)

namespace badWords {

static String ListText(const String& name) {
    return "" + engine::Assets::Text("BadWords/" + name);
} // most languages have none

// An empty sign would be found everywhere, without end.
static std::vector<String> ListLines(const String& name) {
    std::vector<String> lines;
    for (const String& line : ListText(name).Split('\n'))
        if (String sign = line.Trim(); !sign.IsNullOrEmpty()) lines.push_back(sign);
    return lines;
}

static std::string StarsFor(std::string_view text) { return std::string(String(text).Length(), '*'); }

// Digits, and the letters of all scripts; dashes, quotes and emoji begin with E2 or F0.
static bool IsInWord(std::string_view text, size_t at) {
    while (at > 0 && (text[at] & 0xC0) == 0x80) at--;
    // Here the index stands on the first byte of a UTF-8 character, as bytes of the form 10xxxxxx
    // were stepped over backwards. So é (C3 A9) belongs to a word, and « (C2 AB) does not.
    auto first = static_cast<uint8_t>(text[at]);
    return first < 0x80 ? std::isalnum(first) : first != 0xC2 && first != 0xE2 && first < 0xF0;
}

static bool IsInLink(std::string_view text, size_t at) {
    return IsInWord(text, at) || std::string_view(".-_/:?=&%").find(text[at]) != text.npos;
}

// Puts stars in place of each longest run of such characters that fails the test, and counts those.
static int Hide(String& text, bool (*isInRun)(std::string_view, size_t), auto isBad) {
    std::string_view all = text.View();
    std::string result;
    int count = 0;
    for (size_t at = 0, end; at < all.size(); at = end) {
        bool isRun = isInRun(all, at);
        // All bytes of one character pass the same test, so a run never ends inside a character.
        // Runs and gaps alternate, and gaps are copied unchanged.
        for (end = at + 1; end < all.size() && isInRun(all, end) == isRun;) end++;
        std::string_view part = all.substr(at, end - at);
        bool hides = isRun && isBad(part);
        result += hides ? StarsFor(part) : std::string(part);
        count += hides;
    }
    text = result;
    return count;
}

} // namespace badWords

void BadWordFilterAdapter::OnCreated() {
    _emoji = badWords::ListLines("_emoji");
    _domains = badWords::ListLines("iana");
}

const Keldrath::Censure& BadWordFilterAdapter::WordsOf(EngineSystemLanguage language) {
    // The common list and that of the language are joined into one, and kept for later messages.
    if (!_words.contains(language))
        _words.emplace(language,
                       badWords::ListText("_global") + "\n" + badWords::ListText(String(EnumText(language)).ToLower()));
    return _words.at(language);
}

// A name, a dot, and a known ending that no letter follows.
bool BadWordFilterAdapter::IsLink(std::string_view text) const {
    // The search starts at 1, so there is always a character before the dot to look at.
    for (size_t dot = text.find('.', 1); dot != text.npos; dot = text.find('.', dot + 1)) {
        size_t end = dot + 1;
        while (end < text.size() && badWords::IsInWord(text, end)) end++;
        // The whole word behind the dot is compared, so the ending of "a.comma" is "comma" and not
        // "com".
        if (badWords::IsInWord(text, dot - 1) &&
            std::ranges::count(_domains, String(text.substr(dot + 1, end - dot - 1)).ToLower()))
            return true;
    }
    return false;
}

int BadWordFilterAdapter::RemoveTags(String& text) {
    std::string left = text.Std();
    int count = 0;
    for (size_t open = left.find('<'); open != left.npos; open = left.find('<', open)) {
        size_t close = left.find_first_of(">\n", open);
        if (close == left.npos || left[close] == '\n') {
            // A sign without its end on the same line stays as text, and the search goes on behind
            // it. At the end of the text this is npos, which ends the loop.
            open = close;
        } else {
            // The position stays where it is, as the next tag may now begin there: "a<b>c</b>"
            // becomes "ac" with a count of 2.
            left.erase(open, close - open + 1);
            count++;
        }
    }
    text = left;
    return count;
}

TavrinLib::ChatClient::FilterReport BadWordFilterAdapter::Filter(String& text, EngineSystemLanguage language) {
    using TavrinLib::ChatCommon::BanReason;
    int tags = RemoveTags(text);
    // Links come before words, because a star inside a link would break its run and hide it from
    // IsLink.
    int links = badWords::Hide(text, badWords::IsInLink, [this](std::string_view run) { return IsLink(run); });
    int words = badWords::Hide(text, badWords::IsInWord, [&list = WordsOf(language)](std::string_view word) {
        return list.IsMatches(String(word).ToLower().Replace("ё", "е"));
    });
    // Each sign found becomes a single star and counts as a bad word.
    for (const String& sign : _emoji)
        for (int at; (at = text.IndexOf(sign)) >= 0; words++)
            text = text.Substring(0, static_cast<size_t>(at)) + "*" +
                   text.Substring(static_cast<size_t>(at) + sign.Size());

    TavrinLib::ChatClient::FilterReport report;
    for (auto [reason, count] :
         {std::pair(BanReason::BadWord, words), {BanReason::Links, links}, {BanReason::RichText, tags}})
        if (count > 0) report.Set(reason, count);
    return report;
}
