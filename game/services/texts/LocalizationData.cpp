/*
 * Looks up interface texts by key in the column of the current locale. OnInjected loads the rows,
 * picks a locale and points engine::Translate at the container's ILocalization. SetCurrentLocale
 * turns the locale into a column number, which Get then uses for its lookups, falling back to
 * English and at last to an empty text. Columns come from the record description of
 * LocalizationDef, so a new language is a new field there.
 */
#include "game/services/texts/LocalizationData.h"

#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Translated.h"
#include "engine/ui/widgets/Shortcut.h"
#include "game/services/texts/CultureInfoHelper.h"

static constexpr const char* CurrentLocaleKey = "CurrentLocale";

// The columns of languages are the record's fields behind the id.
static std::span<const record::Field> LanguageColumns() {
    // Dropping the id shifts the numbering: column 0 is the record's second field. ColumnOf and
    // TextIn both count this way.
    return std::span(record::RecordOf<LocalizationDef>.fields,
                     static_cast<size_t>(record::RecordOf<LocalizationDef>.count))
        .subspan(1);
}
static const String& TextIn(const LocalizationDef& row, int column) {
    // Reads the field by its byte offset, which holds only while each field behind the id is a
    // String; column must not be -1.
    return *reinterpret_cast<const String*>(reinterpret_cast<const char*>(&row) +
                                            LanguageColumns()[static_cast<size_t>(column)].offset);
}

void LocalizationData::OnInjected() {
    // Rows come first, because choosing a locale raises OnChangeLocale and a listener may ask for
    // texts at once.
    ProcessDefinitions();
    ChooseCurrentLocale();
    engine::Translate = [](const String& english) {
        auto texts = ContainerHolder::Get().Resolve<ILocalization>();
        return texts ? texts->Get(english) : english;
    };
}

void LocalizationData::ProcessDefinitions() {
    auto defs = ContainerHolder::Get().Resolve<List<Ref<LocalizationDef>>>();
    if (defs.IsNullOrEmpty()) return;
    for (const Ref<LocalizationDef>& row : defs) _data.Set(row->Id, row);
    for (const record::Field& column : LanguageColumns()) _languages.Add(column.name);
}

int LocalizationData::ColumnOf(const String& locale) {
    auto columns = LanguageColumns();
    auto found = std::find_if(columns.begin(), columns.end(),
                              [&](const record::Field& column) { return locale == column.name; });
    return found == columns.end() ? -1 : static_cast<int>(found - columns.begin());
}

String LocalizationData::StoredLocale() {
    String stored = engine::Preferences::Text(CurrentLocaleKey);
    return ColumnOf(stored) < 0 ? String() : stored; // one that another version had counts as none
}

void LocalizationData::ChooseCurrentLocale() {
    if (String stored = StoredLocale(); !stored.IsNull()) return SetCurrentLocale(stored);
    switch (engine::Device::Language) {
    case EngineSystemLanguage::French: return SetCurrentLocale("fr_FR");
    case EngineSystemLanguage::Indonesian: return SetCurrentLocale("id_ID");
    case EngineSystemLanguage::Russian: return SetCurrentLocale("ru_RU");
    default: SetCurrentLocale(DefaultLanguage);
    }
}

void LocalizationData::SetCurrentLocale(const String& locale) {
    if (locale == _currentLocale) return;
    _currentLocale = locale;
    _column = ColumnOf(locale);
    _isAsian = locale == "ja_JP" || locale == "zh_TW" || locale == "zh_CN" || locale == "ko_KR";
    // An automatic pick is saved too, so the next run finds it as the stored choice, if the table
    // has that column, and no longer looks at the device.
    engine::Preferences::SetText(CurrentLocaleKey, locale);
    // Comes last, since LocalizeText asks for its text inside this event and needs the new column.
    OnChangeLocale();
}

EngineSystemLanguage LocalizationData::CurrentLanguage() const {
    return CultureInfoHelper::LocaleToSystemLanguage(_currentLocale, EngineSystemLanguage::English);
}

// "{key W}" stands for what the player's keyboard shows in that place.
static String WithKeyNames(const String& text) {
    constexpr std::string_view Opening = "{key ";
    std::string filled(text.View());
    // With "{key W}" at 0 the name starts at 5 and ends at 6, so 7 characters are replaced. An
    // unknown name stays, and the search resumes one character on.
    for (size_t at = filled.find(Opening); at != std::string::npos; at = filled.find(Opening, at + 1)) {
        size_t name = at + Opening.size(), end = filled.find('}', name);
        if (end == std::string::npos) break;
        if (auto place = EnumFrom<engine::Key>(std::string_view(filled).substr(name, end - name)))
            filled.replace(at, end + 1 - at, engine::Shortcut::Caption(*place).View());
    }
    return filled;
}

String LocalizationData::Get(const String& key) const {
    if (key.IsNullOrEmpty() || _column < 0) return key;
    const Ref<LocalizationDef>* row = _data.Find(key);
    if (!row) {
        if (OnMissingKey) OnMissingKey(key);
        return key;
    }
    const String& text = TextIn(**row, _column);
    if (!text.IsNull()) return text.Contains("{key ") ? WithKeyNames(text) : text;
    return (*row)->en_US.IsNull() ? String("") : (*row)->en_US; // not translated yet
}

String LocalizationData::Format(const String& key, std::initializer_list<String> arguments) const {
    String text = Get(key);
    return text == key ? key : FillText(text, arguments);
}
