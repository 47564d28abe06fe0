// A line of the older menu's chat. It shows markup as markup, also in a name: the caller makes others' words literal.
#pragma once

#include "engine/ui/widgets/Text.h"

class MainMenuUiChatMessage : public engine::Behaviour {
public:
    const String& Message() const { return _message; }
    void SetMessage(const String& message);
    void SetMessage(const String& playerName, const String& message);

private:
    Ref<engine::Text> _textMessage;
    String _message = "";
};
