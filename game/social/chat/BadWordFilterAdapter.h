// The filter for chat and names. It takes tags out and puts stars in place of links and of the words that the lists in
// assets/config/BadWords name: "_global" and "_emoji" for everybody, one list a language, and in "iana" the endings of
// domain names. Word lists have the form that Censure reads.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/core/Censure.h"
#include "game/net/chat/IBadWordFilter.h"

#include <map>

class BadWordFilterAdapter : public engine::Behaviour, public TavrinLib::ChatClient::IBadWordFilter {
public:
    TavrinLib::ChatClient::FilterReport Filter(String& text, EngineSystemLanguage language) override;

    static int RemoveTags(String& text); // each "<" up to the next ">" of its line; gives their number

protected:
    void OnCreated() override;

private:
    const Keldrath::Censure& WordsOf(EngineSystemLanguage language);
    bool IsLink(std::string_view text) const;

    std::vector<String> _emoji, _domains;
    std::map<EngineSystemLanguage, Keldrath::Censure> _words; // read on first use
};
