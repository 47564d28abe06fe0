// Writes log lines under a fixed tag, by default the name of a class: "Weapon: no such row".
#pragma once

#include "base/Log.h"

template <class T> class TypedLogger {
public:
    TypedLogger() : _tag(::detail::TypeName<T>()) {}
    explicit TypedLogger(String tag) : _tag(std::move(tag)) {}

    void Log(const String& message) const { Log(LogKind::Info, message); }
    void LogWarning(const String& message) const { Log(LogKind::Warning, message); }
    void LogError(const String& message) const { Log(LogKind::Error, message); }
    void Log(LogKind kind, const String& message) const { ::Log::Write(kind, Format("{}: {}", _tag, message)); }

    // These two leave the tag out.
    template <class... Args> void LogFormat(LogKind kind, fmt::format_string<Args...> format, Args&&... args) const {
        ::Log::Write(kind, Format(format, std::forward<Args>(args)...));
    }
    void LogException(const std::exception& exception) const { ::Log::Write(LogKind::Exception, exception.what()); }

    bool IsLogTypeAllowed(LogKind) const { return true; } // the log filters nothing

private:
    String _tag;
};
