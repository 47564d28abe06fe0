// Every log line, of any thread, told on the main thread: for the debug window and the upload to the log server.
#pragma once

#include "base/Event.h"
#include "base/Log.h"

namespace Log {

extern Event<String, String, LogKind> OnMessage; // text, stack, kind

} // namespace Log
