// Calls that come at the end of this frame, after layout and drawing.
#pragma once

#include "engine/core/Component.h"

namespace CoroutineUtil {
// Not when the component's object was deactivated or destroyed before.
void WaitForEndFrame(engine::Component& component, std::function<void()> callback);
} // namespace CoroutineUtil

namespace DebugUtils {
// Throws at the end of the frame, outside of the caller, who goes on. The log gets the message with the stack given.
void ThrowOnEndOfFrame(const String& message, const String& stack);
} // namespace DebugUtils
