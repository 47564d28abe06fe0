// Checks what players write, in the chat and as their name. Ask the container for it.
#pragma once

#include "base/EngineSystemLanguage.h"
#include "game/net/chat/ChatMessage.h"

namespace TavrinLib::ChatClient {

class IBadWordFilter {
public:
    virtual ~IBadWordFilter() = default;
    virtual FilterReport Filter(String& text, EngineSystemLanguage language) = 0; // and rewrites the text
};

} // namespace TavrinLib::ChatClient
