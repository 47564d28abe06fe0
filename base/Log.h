// The log. Lines go to the console and to every sink, such as the debug window or the upload to the log server.
// Any thread may write; sinks are called on the thread that wrote.
#pragma once

#include "base/Enum.h"
#include "base/String.h"

ENUM_HERE(LogKind, Info, Warning, Error, Exception)

namespace Log {

using Sink = std::function<void(LogKind kind, const String& text, const String& stack)>;

void Write(LogKind kind, const String& text, const String& stack = {});
int AddSink(Sink sink); // returns a number for RemoveSink
void RemoveSink(int number);
void SetConsole(bool on); // on at first

// Log::Warning("No sprite \"{}\"", name). A line without arguments is written as it stands.
template <class First, class... Args>
void Info(fmt::format_string<First, Args...> format, First&& first, Args&&... args) {
    Write(LogKind::Info, Format(format, std::forward<First>(first), std::forward<Args>(args)...));
}
template <class First, class... Args>
void Warning(fmt::format_string<First, Args...> format, First&& first, Args&&... args) {
    Write(LogKind::Warning, Format(format, std::forward<First>(first), std::forward<Args>(args)...));
}
template <class First, class... Args>
void Error(fmt::format_string<First, Args...> format, First&& first, Args&&... args) {
    Write(LogKind::Error, Format(format, std::forward<First>(first), std::forward<Args>(args)...));
}
inline void Info(const String& text) { Write(LogKind::Info, text); }
inline void Warning(const String& text) { Write(LogKind::Warning, text); }
inline void Error(const String& text) { Write(LogKind::Error, text); }

} // namespace Log
