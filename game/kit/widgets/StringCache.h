// Texts without building them anew: numbers up to 999, and one builder that widgets share. Whoever fills the builder
// uses what is in it before anybody else clears it.
#pragma once

#include "base/DateTime.h"
#include "game/services/texts/ILocalization.h"

#include <string>

namespace Keldrath {

class StringCache {
public:
    static std::string builder;
    static String ToStringFast(int number);

    // The time left, in the unit that fits: days and hours, or "1:5:7", or "3:7".
    static const std::string& FormatTime(TimeSpan span, const ILocalization& localization);
    static void ConcatTime(TimeSpan span, const ILocalization& localization); // the same, without clearing before

    // "<sprite index=3> Fire", or the text alone.
    static void ConcatLabel(std::string& to, const String& spriteIndex, const String& text);
};

} // namespace Keldrath
