/*
 * Builds the options of a drop-down from the languages that the localization service offers and
 * sends the player's choice back to it. The drop-down knows only positions, so the list of names
 * and the list of locale codes must keep the same order. All the work is done once, on creation;
 * after that only the subscribed handler runs.
 */
#include "game/ui/settings/LanguageChoice.h"

#include "engine/ui/widgets/DropDown.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(LanguageChoice)

// Never translated: whoever chose a language by mistake must find the way back.
static String OwnNameOf(const String& locale) {
    static constexpr std::pair<const char*, const char*> Names[] = {{"en_US", "English"},
                                                                    {"ru_RU", "Русский"},
                                                                    {"fr_FR", "Français"},
                                                                    {"it_IT", "Italiano"},
                                                                    {"de_DE", "Deutsch"},
                                                                    {"es_ES", "Español (España)"},
                                                                    {"es_MX", "Español (México)"},
                                                                    {"pt_BR", "Português (Brasil)"},
                                                                    {"pt_PT", "Português (Portugal)"},
                                                                    {"tr_TR", "Türkçe"},
                                                                    {"id_ID", "Bahasa Indonesia"},
                                                                    {"ja_JP", "日本語"},
                                                                    {"ko_KR", "한국어"},
                                                                    {"zh_CN", "简体中文"},
                                                                    {"zh_TW", "繁體中文"}};
    // The code must match exactly. One without a row in the table is shown as it is, so a new
    // language still appears in the list: "pl_PL" would read "pl_PL".
    for (auto [code, name] : Names)
        if (locale == code) return name;
    return locale;
}

void LanguageChoice::OnCreated() {
    List<String> locales = _localization->Languages(), names;
    // One name per locale, in the same order, since the position is all that links them: with
    // en_US and fr_FR the names are English and Français, and choosing 1 sets fr_FR.
    for (const String& locale : locales) names.Add(OwnNameOf(locale));
    Ref<engine::DropDown> list = Find<engine::DropDown>();
    list->SetOptions(names);
    // Done before the subscription below, so that showing the current language does not count as
    // choosing one.
    list->SetValue(locales.IndexOf(_localization->CurrentLocale()));
    // The handler keeps the locales by value, because it runs long after this method's own list
    // has gone.
    list->OnChange.Subscribe(this, [this, locales](int chosen) { _localization->SetCurrentLocale(locales[chosen]); });
}
