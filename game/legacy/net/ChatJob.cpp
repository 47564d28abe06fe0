/*
 * Runs one piece of work on its own thread and leaves the completion to the thread that polls for
 * it.
 */
#include "game/legacy/net/ChatJob.h"

#include "base/Log.h"

namespace TavrinLib::Chat {

void ChatJob::Start() {
    _thread = std::jthread([this] {
        // An exception that left the thread's function would end the program.
        try {
            _job();
        } catch (const std::exception& error) {
            Log::Info("Chat job failed: {}", error.what());
        }
        jobDone = true;
    });
}

void ChatJob::Complete() const {
    if (_onComplete) _onComplete();
}

} // namespace TavrinLib::Chat
