// What the friends client knows of its connection: where messages come from, where they go, and who handles them.
#pragma once

#include "base/Event.h"
#include "sharedlogic/layouts/FriendsRecords.h"

namespace FriendsClient {

// The way back for a request that the server has made.
class IAnswerContext {
public:
    virtual ~IAnswerContext() = default;
    virtual bool AnswerSent() const = 0;
    virtual bool Answer(int32_t type, const Bytes& data) = 0; // false the second time, and when it cannot be written
};

class IMessageHandler {
public:
    virtual ~IMessageHandler() = default;
    virtual void Handle(int32_t sender, const Bytes& data, int32_t tag, const Ref<IAnswerContext>& answerContext) = 0;
};

class IMessageProviderEvents {
public:
    virtual ~IMessageProviderEvents() = default;
    Event<const Message&, const Ref<IAnswerContext>&> OnMessage; // all but answers
    Event<> OnConnected, OnConnectionError, OnDisconnected;

    virtual bool IsConnected() const = 0;
    virtual void Start() = 0;
    virtual void Stop() = 0;
};

class IMessageSender {
public:
    virtual ~IMessageSender() = default;
    virtual bool IsValid() const = 0; // false once a write has failed
    virtual void Notify(int32_t target, int32_t type, const Bytes& data) = 0;
    virtual void Notify(const List<int32_t>& targets, int32_t type, const Bytes& data) = 0;
    // Gives the tag that the answer will bear.
    virtual int32_t Request(int32_t target, int32_t type, const Bytes& data, Ref<IMessageHandler> answerHandler) = 0;
};

struct MessageFrom {
    ::FriendsClient::Message Message;
    int32_t Sender = 0;
    Ref<IAnswerContext> AnswerContext; // none unless the server wants an answer
};

} // namespace FriendsClient
