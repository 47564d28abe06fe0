// Goes between locale codes, the list of device languages and the names of months.
#pragma once

#include "base/EngineSystemLanguage.h"
#include "base/String.h"

namespace CultureInfoHelper {

// "ru_RU" gives Russian, both kinds of Chinese give Chinese.
EngineSystemLanguage LocaleToSystemLanguage(const String& locale, EngineSystemLanguage fallback);

// The language as "ru-RU", as an English name, or as a name of EngineSystemLanguage. Null when there is no such.
String GetMonthName(int month, const String& language, bool abbreviated);

// How a locale such as "de_DE" writes numbers.
struct Separators {
    String thousands, point;
};
Separators SeparatorsOf(const String& locale);

} // namespace CultureInfoHelper
