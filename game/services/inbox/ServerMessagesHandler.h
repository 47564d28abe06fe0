// Polls the player's inbox on the game server twice a minute. It keeps the letters for the mail screen, tells the
// player's state which there are, and hands all other messages to `OnMessage`.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "sharedlogic/layouts/InboxRecords.h"

class Config;
class ILocalization;
class MessageInboxModule;
class RequestQueue;
class RequestQueueItem;

ENUM_HERE(ServerMessagesHandlerState, Idle, PullingMessages, ParsingMessages)

class ServerMessagesHandler : public engine::Behaviour {
public:
    using Letter = Ref<ServerShared::Messaging::LocalizedMessage>;

    Event<const String&, const Bytes&> OnMessage; // its type and its data
    bool Muted = false;                           // no regular polls

    // One call, muted or not, as soon as no other is under way. `onDone` runs once an answer has been dealt with.
    void CheckMessagesNow(std::function<void()> onDone = {});
    const List<Letter>& LocalizedMessages() const { return _localizedMessages; } // each id once
    int32_t Version() const { return _version; }                                 // rises when letters have come
    ServerMessagesHandlerState State() const { return _state; }

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Routine Poll();
    void OnInboxReceived(const Bytes& data);
    List<Letter> Sort(const Bytes& data); // gives the letters, and hands on the rest
    void MessagesDeleted(const List<int64_t>& serialIds);

    Service<RequestQueue> _requestQueue;
    Service<Config> _config;
    Service<ILocalization> _localization;
    Service<MessageInboxModule> _messageInboxModule;
    List<Letter> _localizedMessages;
    std::vector<std::function<void()>> _waiting; // for the next call
    std::vector<std::function<void()>> _asked;   // for the answer to the latest one
    Ref<RequestQueueItem> _call;                 // the latest
    ServerMessagesHandlerState _state = ServerMessagesHandlerState::Idle;
    int32_t _version = 0;
    int64_t _lastSeenSerialId = 0;
    bool _checkMessages = false;
};
