// A test panel for the chat's word filter: shows what becomes of a text, a second after the last key.
#pragma once

#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Text.h"
#include "game/net/chat/IBadWordFilter.h"

class BadWordTester : public engine::Behaviour {
public:
    void InputChanged(const String& text);
    void Filter();

protected:
    void OnStarted() override;

private:
    engine::Routine FilterSoon();

    Ref<engine::InputField> _input;
    Ref<engine::Text> _output;
    Ref<TavrinLib::ChatClient::IBadWordFilter> _filter; // on this object
    engine::Running _filterCr;
};
