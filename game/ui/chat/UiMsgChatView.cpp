/*
 * Fills one chat line, writing each part to its main label and, where the template has one, to the
 * Asian twin.
 */
#include "game/ui/chat/UiMsgChatView.h"

#include "engine/text/Markup.h"

COMPONENT(UiMsgChatView, FIELD(_msg), FIELD(_time), FIELD(_sender), FIELD(_msgText), FIELD(_timeText),
          FIELD(_senderText))

void UiMsgChatView::SetMsg(const TavrinLib::ChatClient::ChatMessage& message) {
    auto write = [](engine::Text& label, const Ref<engine::Text>& asian, const String& text) {
        label.SetText(text);
        if (asian) asian->SetText(text);
    };
    // The time of the message becomes the player's local time first; five past nine is written as
    // 09:05.
    DateTime time = message.Time.ToLocalTime();
    write(*_msg, _msgText, engine::Markup::Literal(message.Message));
    write(*_time, _timeText, Format("{:02}:{:02}", time.Hour(), time.Minute()));
    write(*_sender, _senderText, engine::Markup::OnlyColours(message.FromName));
}
