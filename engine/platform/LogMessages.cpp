#include "engine/platform/LogMessages.h"

#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"

Event<String, String, LogKind> Log::OnMessage;

namespace engine::logMessages {

static int sink = 0;
static bool telling = false; // a listener that logs is told of that in the next frame

static void Tell(LogKind kind, const String& text, const String& stack) {
    if (!MainThread::IsCurrent() || telling) return MainThread::Post([=] { Tell(kind, text, stack); });
    if (!Log::OnMessage.HasSubscribers()) return;
    telling = true;
    try {
        Log::OnMessage(text, stack, kind);
    } catch (...) {
        telling = false;
        throw;
    }
    telling = false;
}

static const AppPart part(
    "Log messages", [] { sink = Log::AddSink(&Tell); },
    [] {
        Log::RemoveSink(sink);
        Log::OnMessage.Clear();
    },
    -30);

} // namespace engine::logMessages
