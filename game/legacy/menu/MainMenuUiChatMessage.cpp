/*
 * Shows a line and remembers it; with a player name, what is remembered is the whole formatted
 * line, markup included.
 */
#include "game/legacy/menu/MainMenuUiChatMessage.h"

COMPONENT(MainMenuUiChatMessage, FIELD(_textMessage))

void MainMenuUiChatMessage::SetMessage(const String& message) {
    _message = message;
    _textMessage->SetText(message);
}

void MainMenuUiChatMessage::SetMessage(const String& playerName, const String& message) {
    SetMessage(Format("<color=orange>{}</color> <color=grey>say</color>: {}", playerName, message));
}
