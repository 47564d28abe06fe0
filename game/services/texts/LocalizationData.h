// The table of texts in all languages. Its user is the whole interface, through ILocalization; the game's own class is
// GameLocalizationData.
#pragma once

#include "base/Container.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/LocalizationDef.h"

class LocalizationData : public Referable, public ILocalization, public IDependent {
public:
    static inline void (*OnMissingKey)(const String& key) = nullptr; // for the driver, which looks for such keys

    static constexpr const char* DefaultLanguage = "en_US";

    void OnInjected() override; // reads the table and picks the first locale

    const String& CurrentLocale() const override { return _currentLocale; }
    void SetCurrentLocale(const String& locale) override; // keeps it in the preferences
    EngineSystemLanguage CurrentLanguage() const override;
    const List<String>& Languages() override { return _languages; }
    List<String> Keys() const { return _data.Keys(); }
    bool IsAsian() const { return _isAsian; } // Japanese, Korean, Chinese

    String Get(const String& key) const override;
    String Format(const String& key, std::initializer_list<String> arguments) const override;

protected:
    virtual void ChooseCurrentLocale();
    // The stored choice of an earlier run; null when there is none.
    static String StoredLocale();

private:
    void ProcessDefinitions();
    static int ColumnOf(const String& locale); // -1 for none

    Map<String, Ref<LocalizationDef>> _data;
    List<String> _languages;
    String _currentLocale = "";
    int _column = -1; // of the current locale; -1: none
    bool _isAsian = false;
};
