// Fills the mail screen's list with the letters that have come, newest first, and counts the unread ones.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"

class MessageInboxModule;
class ServerMessagesHandler;
class UiMailMessageList;

class UiMailInbox : public engine::Behaviour {
public:
    void UpdateInbox();
    void UpdateAmount();
    void CheckUnread() { UpdateAmount(); }
    void DeleteAll(); // the player's state allows it once all are read

protected:
    void OnEnabled() override { _version = -1; } // the language may have changed
    void OnLateFrame() override;

private:
    Ref<UiMailMessageList> _list;
    Ref<engine::Text> _amount;
    Ref<engine::Button> _deleteButton;
    Service<ServerMessagesHandler> _messagesHandler;
    Service<MessageInboxModule> _inboxModule;
    int32_t _version = -1; // of the handler's letters, as shown
};
