// One line of the chat window: who, when and what. A name may bring its colour; everything else is shown as typed.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/net/chat/ChatMessage.h"

class UiMsgChatView : public engine::Behaviour {
public:
    void SetMsg(const TavrinLib::ChatClient::ChatMessage& message);

private:
    Ref<engine::Text> _msg, _time, _sender;
    Ref<engine::Text> _msgText, _timeText, _senderText; // optional: the same in a font for Asian scripts
};
