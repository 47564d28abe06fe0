/*
 * Runs a job's work, logs what it throws, and hands the stored result to the completion when
 * asked.
 */
#include "game/net/chat/ChatJob.h"

#include "base/Log.h"

namespace TavrinLib::ChatClient {

void ChatJob::DoJob() {
    try {
        _success = _job(*this);
    } catch (const std::exception& error) {
        Log::Error("ChatJob: {}", error.what());
    }
}

void ChatJob::NotifyComplete() const {
    if (_onComplete) _onComplete(_success);
}

} // namespace TavrinLib::ChatClient
