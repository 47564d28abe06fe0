// The main screen's envelope, with the number of unread letters on its badge.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Text.h"

class MessageInboxModule;
class ServerMessagesHandler;

class UiMailButton : public engine::Behaviour {
public:
    void OnClick();

protected:
    void OnEnabled() override { CheckUnread(); }
    void OnFrame() override;

private:
    void CheckUnread();

    Ref<engine::Object> _badge;
    Ref<engine::Text> _amount;
    Service<ServerMessagesHandler> _messagesHandler;
    Service<MessageInboxModule> _inboxModule;
    int32_t _version = -1;
};
