/*
 * Waits, picks a language, maps it to a locale and hands that to the localization service. If no
 * locale matches, the current one stays; only a language named by the template is then logged as
 * an error.
 */
#include "game/legacy/menu/i2SetLangugage.h"

#include "base/Log.h"
#include "engine/platform/Device.h"
#include "game/services/texts/CultureInfoHelper.h"

COMPONENT(i2SetLangugage, FIELD(_autoSelectLanguage), FIELD(StartLanguage))

engine::Routine i2SetLangugage::SetLanguage() {
    using enum EngineSystemLanguage;
    co_await engine::EndOfFrame();
    co_await engine::EndOfFrame();
    EngineSystemLanguage language = _autoSelectLanguage ? engine::Device::Language : StartLanguage;
    // Applies to the device's language only; a template that names one of these two gets it
    // unchanged.
    if (_autoSelectLanguage && (language == Belarusian || language == Ukrainian)) language = Russian;
    if (String locale = LocaleOf(language); !locale.IsNull())
        _localization->SetCurrentLocale(locale);
    else if (!_autoSelectLanguage)
        Log::Error("No langugage: {}", EnumText(language));
}

String i2SetLangugage::LocaleOf(EngineSystemLanguage language) {
    using enum EngineSystemLanguage;
    // These codes are returned without checking the available languages.
    if (language == Chinese || language == ChineseSimplified) return "zh_CN";
    if (language == ChineseTraditional) return "zh_TW";
    for (const String& locale : _localization->Languages())
        if (CultureInfoHelper::LocaleToSystemLanguage(locale, Unknown) == language) return locale;
    return nullptr;
}
