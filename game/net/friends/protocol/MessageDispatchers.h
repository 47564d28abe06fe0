// Hands each message that the server sends unasked to the handler of its type. A message without a handler, or whose
// handler throws, is counted, logged and dropped.
#pragma once

#include "game/net/friends/transport/MessageInterfaces.h"

#include <deque>
#include <mutex>
#include <thread>
#include <unordered_map>

namespace FriendsClient {

class BaseMessageDispatcher {
public:
    struct Statistics {
        std::atomic<int64_t> MessagesCount, UnhandledCount, HandleErrors;
        std::atomic<int64_t> HandledCount, HandleTime; // failed runs too; milliseconds
        int64_t AverageHandleTime() const { return HandledCount == 0 ? 0 : HandleTime / HandledCount; }
    };
    virtual ~BaseMessageDispatcher() = default;

    Event<const MessageFrom&> OnError;
    Ref<Statistics> Stats = New<Statistics>();

    void RegisterHandler(int32_t messageType, Ref<IMessageHandler> messageHandler); // throws for a second one
    void Dispatch(const MessageFrom& message);
    virtual void Dispose() { _messageHandlers.clear(); }

protected:
    virtual void Process(const MessageFrom& message, const Ref<IMessageHandler>& handler) = 0;
    void Run(const MessageFrom& message, IMessageHandler& handler);
    void ReportError(const MessageFrom& message);

private:
    std::unordered_map<int32_t, Ref<IMessageHandler>> _messageHandlers;
    std::recursive_mutex _reporting;
};

// Runs the handlers on the caller's thread.
class StMessageDispatcher : public BaseMessageDispatcher {
protected:
    void Process(const MessageFrom& message, const Ref<IMessageHandler>& handler) override { Run(message, *handler); }
};

// Runs them in the background, as many at once as there are processors; `OnError` comes from there too. The game's own
// handlers need the main thread.
class MtMessageDispatcher : public BaseMessageDispatcher {
public:
    ~MtMessageDispatcher() override { Finish(); }
    void Dispose() override;

protected:
    void Process(const MessageFrom& message, const Ref<IMessageHandler>& handler) override;

private:
    void Finish() { _running.clear(); } // waits for them

    std::deque<std::jthread> _running;
};

// Joins a connection to a dispatcher.
class MessageClient : public Referable {
public:
    MessageClient(IMessageProviderEvents& provider, Ref<BaseMessageDispatcher> dispatcher);

private:
    void OnMessage(const Message& message, const Ref<IAnswerContext>& answerContext);

    Ref<BaseMessageDispatcher> _dispatcher;
};

} // namespace FriendsClient
