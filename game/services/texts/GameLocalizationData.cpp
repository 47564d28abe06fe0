/*
 * Maps the device language to a locale when no valid choice is stored. Catalan shares Spanish, the
 * kinds of Chinese share zh_CN, and languages without a case get English.
 */
#include "game/services/texts/GameLocalizationData.h"

#include "engine/platform/Device.h"

// A locale named here needs its column in the table, else Get returns bare keys.
static const char* LocaleOf(EngineSystemLanguage language) {
    using enum EngineSystemLanguage;
    switch (language) {
    case Catalan:
    case Spanish: return "es_ES";
    case Chinese:
    case ChineseSimplified:
    case ChineseTraditional: return "zh_CN";
    case French: return "fr_FR";
    case German: return "de_DE";
    case Indonesian: return "id_ID";
    case Italian: return "it_IT";
    case Japanese: return "ja_JP";
    case Korean: return "ko_KR";
    case Portuguese: return "pt_BR";
    case Russian: return "ru_RU";
    default: return "en_US";
    }
}

void GameLocalizationData::ChooseCurrentLocale() {
    String stored = StoredLocale();
    SetCurrentLocale(stored.IsNull() ? String(LocaleOf(engine::Device::Language)) : stored);
}
