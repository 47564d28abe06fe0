/*
 * Puts a callback off to the end of the frame by a routine on a component, and throws errors that
 * way, outside the caller's stack.
 */
#include "game/core/CoroutineUtil.h"

#include "base/Container.h"
#include "game/core/UpdateProvider.h"

// Takes the callback by value, so that the routine owns it across the wait.
static engine::Routine CallAtEndOfFrame(std::function<void()> callback) {
    co_await engine::EndOfFrame();
    callback();
}

void CoroutineUtil::WaitForEndFrame(engine::Component& component, std::function<void()> callback) {
    component.StartRoutine(CallAtEndOfFrame(std::move(callback)));
}

void DebugUtils::ThrowOnEndOfFrame(const String& message, const String& stack) {
    auto provider = ContainerHolder::Get().Resolve<UpdateProvider>();
    // Without a component to run the routine, the message is logged at once.
    if (!provider) return Log::Write(LogKind::Exception, message, stack);
    CoroutineUtil::WaitForEndFrame(*provider, [message, stack] { throw Error(fmt::format("{}\n{}", message, stack)); });
}
