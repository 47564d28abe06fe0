#include "game/ui/mail/UiMailInbox.h"

#include "game/services/inbox/ServerMessagesHandler.h"
#include "game/ui/mail/UiMailMessageList.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MessageInboxModule.h"

COMPONENT(UiMailInbox, FIELD(_list), FIELD(_amount), FIELD(_deleteButton), HANDLER(CheckUnread), HANDLER(DeleteAll))

void UiMailInbox::OnLateFrame() {
    if (std::exchange(_version, _messagesHandler->Version()) != _messagesHandler->Version()) UpdateInbox();
}

void UiMailInbox::UpdateInbox() {
    UpdateAmount();
    auto letters = _messagesHandler->LocalizedMessages().Copy();
    std::ranges::stable_sort(letters, std::greater(), [](const auto& letter) { return letter->DeliveryDate; });
    List<Ref<MailMessageData>> messages;
    for (const auto& letter : letters) {
        if (messages.Any([&](const auto& known) { return known->id() == letter->Id; })) {
            Log::Error("Message list has duplicate id = {}", letter->Id);
            continue;
        }
        messages.Add(New<MailMessageData>(letter));
        messages.Last()->onIsReadChanged.Subscribe(this, &UiMailInbox::CheckUnread);
    }
    _list->SetData(messages);
}

void UiMailInbox::UpdateAmount() {
    int unread = _inboxModule->UnreadMessages().Count(), all = _messagesHandler->LocalizedMessages().Count();
    _amount->SetText(Format("{}/{}", unread, all));
    _deleteButton->Owner().SetActive(unread == 0 && all > 0);
}

void UiMailInbox::DeleteAll() {
    SharedLogicCommand::MessageInboxModule::DeleteAllMessages();
    UpdateInbox();
}
