/*
 * Passes messages from a connection to the handler registered for their type and keeps statistics.
 * `MessageClient` calls `Dispatch`, which finds the handler and leaves it to `Process` to choose
 * the thread, where `Run` calls it. Register the handlers before messages arrive, since the table
 * has no lock.
 */
#include "game/net/friends/protocol/MessageDispatchers.h"

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"

namespace FriendsClient {

void BaseMessageDispatcher::RegisterHandler(int32_t messageType, Ref<IMessageHandler> messageHandler) {
    // When the type is taken, `try_emplace` leaves the first handler in place.
    if (!_messageHandlers.try_emplace(messageType, std::move(messageHandler)).second)
        throw Error(fmt::format("message type {} has a handler already", messageType));
}

void BaseMessageDispatcher::Dispatch(const MessageFrom& message) {
    constexpr size_t LongestDump = 1000;
    Stats->MessagesCount++;
    // The copied reference keeps the handler alive during the call, even if the table is cleared.
    if (auto found = _messageHandlers.find(message.Message.Type); found != _messageHandlers.end())
        return Process(message, Ref(found->second));
    Stats->UnhandledCount++;
    Log::Error("No handler for message type '{}'. dump={}.", message.Message.Type,
               Json::Write(message.Message).View().substr(0, LongestDump));
    ReportError(message);
}

void BaseMessageDispatcher::Run(const MessageFrom& message, IMessageHandler& handler) {
    uint32_t start = Clock::Milliseconds();
    bool failed = false;
    try {
        handler.Handle(message.Sender, message.Message.Data, message.Message.Tag, message.AnswerContext);
    } catch (const std::exception& error) {
        failed = true;
        Stats->HandleErrors++;
        Log::Error("Error while handling message type {}. sender={}. {}", message.Message.Type, message.Sender,
                   error.what());
    }
    Stats->HandleTime += Clock::Milliseconds() - start;
    Stats->HandledCount++;
    // Outside the `try`, so an exception from an `OnError` subscriber leaves `Run`. The background
    // dispatcher catches it, while the other one passes it on to the caller of `Dispatch`.
    if (failed) ReportError(message);
}

void BaseMessageDispatcher::ReportError(const MessageFrom& message) {
    // Lets one thread report at a time; being recursive, it also allows a subscriber to cause
    // another report on the same thread.
    std::lock_guard lock(_reporting);
    OnError(message);
}

void MtMessageDispatcher::Process(const MessageFrom& message, const Ref<IMessageHandler>& handler) {
    // Removing a `jthread` joins it, so the caller waits for the oldest one. With 4 processors,
    // the fifth message waits for the first, even if the second is done. `hardware_concurrency`
    // may return 0, and without the minimum of 1 an empty queue would be popped.
    if (_running.size() >= std::max(1u, std::thread::hardware_concurrency())) _running.pop_front();
    _running.emplace_back([this, message, handler] {
        try {
            Run(message, *handler);
        } catch (const std::exception& error) {
            Log::Error("Error in OnError: {}", error.what());
        }
    });
}

void MtMessageDispatcher::Dispose() {
    // Running handlers finish before the table is cleared.
    Finish();
    BaseMessageDispatcher::Dispose();
}

MessageClient::MessageClient(IMessageProviderEvents& provider, Ref<BaseMessageDispatcher> dispatcher)
    : _dispatcher(std::move(dispatcher)) {
    provider.OnMessage.Subscribe(this, &MessageClient::OnMessage);
}

void MessageClient::OnMessage(const Message& message, const Ref<IAnswerContext>& answerContext) {
    // The copy keeps the dispatcher alive until the call returns.
    Ref(_dispatcher)->Dispatch({message, 0, answerContext});
}

} // namespace FriendsClient
