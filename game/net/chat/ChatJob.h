// One piece of the chat client's outgoing work. It is done in one frame and reported in the next, so that a caller
// never hears of its own request while it is still making it.
#pragma once

#include "game/net/chat/ChatMessage.h"

#include <functional>

namespace TavrinLib::ChatClient {

class ChatJob {
public:
    using Work = std::function<bool(ChatJob&)>;
    using Completion = std::function<void(bool success)>;

    ChatJob(Work job, Completion onComplete, Ref<ChatCommon::ChatProtocol> record)
        : _job(std::move(job)), _onComplete(std::move(onComplete)), _chatProtocol(std::move(record)) {}

    void DoJob(); // work that throws has failed
    void NotifyComplete() const;
    const Ref<ChatCommon::ChatProtocol>& ChatProtocol() const { return _chatProtocol; }

private:
    Work _job;
    Completion _onComplete;
    Ref<ChatCommon::ChatProtocol> _chatProtocol;
    bool _success = false;
};

} // namespace TavrinLib::ChatClient
