// The texts that the player reads, by key, in the language that the player chose.
#pragma once

#include "base/EngineSystemLanguage.h"
#include "base/Event.h"
#include "base/List.h"
#include "base/String.h"

class ILocalization {
public:
    virtual ~ILocalization() = default;
    Event<> OnChangeLocale;

    virtual const String& CurrentLocale() const = 0; // "en_US"
    virtual void SetCurrentLocale(const String& locale) = 0;
    virtual EngineSystemLanguage CurrentLanguage() const = 0;
    virtual const List<String>& Languages() = 0; // the locales that there are

    // The key itself when there is no such text.
    virtual String Get(const String& key) const = 0;
    // The text with "{0}", "{1}" … filled in; an unknown key stays as it is.
    virtual String Format(const String& key, std::initializer_list<String> arguments) const = 0;
};
