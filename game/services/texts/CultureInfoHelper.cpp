/*
 * Answers questions about locales from ICU's data: the device language, the names of months, the
 * separators in numbers. The first two turn their text into a culture in two steps, CultureOf for
 * codes and then FindCulture over ICU's list, and give the fallback or null when both fail.
 * Separators skip that search and are cached by locale.
 */
#include "game/services/texts/CultureInfoHelper.h"

#include "base/Map.h"

#include <optional>
#include <unicode/dcfmtsym.h>
#include <unicode/dtfmtsym.h>
#include <unicode/locid.h>
#include <unicode/uchar.h>

namespace CultureInfoHelper {

namespace {

String TextOf(const icu::UnicodeString& text) {
    std::string utf8;
    text.toUTF8String(utf8);
    return utf8;
}

String EnglishNameOf(const icu::Locale& culture) {
    icu::UnicodeString name;
    return TextOf(culture.getDisplayName(icu::Locale::getEnglish(), name));
}

// A culture by its code, "ru-RU" or "zh-Hans". Codes of languages that nobody speaks give none.
std::optional<icu::Locale> CultureOf(const String& code) {
    icu::Locale culture = icu::Locale::createCanonical(code.CStr());
    if (culture.isBogus() || !*culture.getLanguage()) return std::nullopt;
    icu::UnicodeString name;
    // ICU hands back the code itself when it has no name for the language: "xx" stays "xx", equals
    // getLanguage() and counts as unknown.
    bool isKnown = TextOf(culture.getDisplayLanguage(icu::Locale::getEnglish(), name)) != culture.getLanguage();
    return isKnown ? std::optional(culture) : std::nullopt;
}

template <class Test> std::optional<icu::Locale> FindCulture(Test test) {
    int32_t count = 0;
    const icu::Locale* cultures = icu::Locale::getAvailableLocales(count);
    const icu::Locale* found = std::find_if(cultures, cultures + count, test);
    return found == cultures + count ? std::nullopt : std::optional(*found);
}

// By the first word of the English name: "Chinese (China)" is Chinese.
std::optional<EngineSystemLanguage> LanguageOf(const icu::Locale& culture) {
    return EnumFrom<EngineSystemLanguage>(EnglishNameOf(culture).Split(' ').front().View());
}

} // namespace

EngineSystemLanguage LocaleToSystemLanguage(const String& locale, EngineSystemLanguage fallback) {
    String code = locale.Replace("_", "-");
    auto culture = CultureOf(code);
    // Takes the first culture in ICU's list whose code occurs anywhere in the given one, so the
    // order of that list decides between several.
    if (!culture)
        culture = FindCulture(
            [&](const icu::Locale& known) { return code.Contains(String(known.getName()).Replace("_", "-")); });
    return culture ? LanguageOf(*culture).value_or(fallback) : fallback;
}

String GetMonthName(int month, const String& language, bool abbreviated) {
    if (month < 1 || month > 12) return nullptr;
    // These four spellings become codes first; other names, such as "Russian", are no codes and
    // fall through to the search by English name.
    auto culture = CultureOf(language == "ChineseTraditional"  ? "zh-Hant"
                             : language == "ChineseSimplified" ? "zh-Hans"
                             : language == "SerboCroatian"     ? "sr"
                             : language == "Hugarian"          ? "hu-HU"
                                                               : language);
    if (!culture) culture = FindCulture([&](const icu::Locale& known) { return EnglishNameOf(known) == language; });
    if (!culture) return nullptr;
    UErrorCode error = U_ZERO_ERROR;
    icu::DateFormatSymbols symbols(*culture, error);
    if (U_FAILURE(error)) return nullptr;
    int32_t count = 0;
    // The standalone form is the name as it stands alone: Russian gives "январь", not the "января"
    // of a full date.
    const icu::UnicodeString* names =
        symbols.getMonths(count, icu::DateFormatSymbols::STANDALONE,
                          abbreviated ? icu::DateFormatSymbols::ABBREVIATED : icu::DateFormatSymbols::WIDE);
    return month <= count ? TextOf(names[month - 1]) : String();
}

static Separators ReadSeparators(const String& locale) {
    UErrorCode status = U_ZERO_ERROR;
    icu::DecimalFormatSymbols symbols(icu::Locale(locale.CStr()), status);
    if (U_FAILURE(status)) return {",", "."};
    icu::UnicodeString thousands = symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol);
    // A no-break space, wide or narrow, also counts as white space here and becomes an ordinary
    // one.
    bool isBlank = u_isUWhiteSpace(thousands.char32At(0)); // the fonts lack the narrow kinds
    return {isBlank ? String(" ") : TextOf(thousands),
            TextOf(symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol))};
}

Separators SeparatorsOf(const String& locale) {
    // Filled once for each locale asked for and kept for the whole run, which saves reading ICU's
    // symbols anew.
    static Map<String, Separators> known; // labels of a battle ask often
    if (const Separators* separators = known.Find(locale)) return *separators;
    known.Set(locale, ReadSeparators(locale));
    return known.At(locale);
}

} // namespace CultureInfoHelper
