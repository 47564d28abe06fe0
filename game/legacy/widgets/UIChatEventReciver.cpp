/*
 * Sends a handler's name to the receiver and logs an error when the send returns zero.
 */
#include "game/legacy/widgets/UIChatEventReciver.h"

COMPONENT(UIChatEventReciver, FIELD(Reciver), HANDLER(OnChatHide), HANDLER(OnChatShow))
COMPONENT(QEL_UIChat)

void UIChatEventReciver::Forward(const char* handler) const {
    if (Reciver->Send(handler) == 0) Log::Error("{} has no receiver on {}", handler, Reciver->Name());
}
