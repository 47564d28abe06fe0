#include "game/ui/mail/UiMailButton.h"

#include "game/services/inbox/ServerMessagesHandler.h"
#include "game/ui/mail/UiMail.h"
#include "sharedlogic/modules/MessageInboxModule.h"

COMPONENT(UiMailButton, FIELD(_badge), FIELD(_amount), HANDLER(OnClick))

void UiMailButton::OnClick() { ContainerHolder::Get().Resolve<Gui>()->Show<Keldrath::UiMail>(); }

void UiMailButton::OnFrame() {
    if (!_messagesHandler || _messagesHandler->Version() == _version) return;
    _version = _messagesHandler->Version();
    CheckUnread();
}

void UiMailButton::CheckUnread() {
    int unread = _inboxModule->UnreadMessages().Count();
    _badge->SetActive(unread > 0);
    _amount->SetText(unread < 100 ? Format("{}", unread) : String("99+"));
}
