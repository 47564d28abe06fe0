// The languages that a device can be set to. Their names travel to the servers and mark the language of letters.
// `Hugarian` is another name of `Hungarian`.
#pragma once

#include "base/Enum.h"

ENUM_HERE(EngineSystemLanguage, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish,
          Dutch, English, Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Hugarian = 18,
          Icelandic, Indonesian, Italian, Japanese, Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese,
          Romanian, Russian, SerboCroatian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese,
          ChineseSimplified, ChineseTraditional, Unknown)
