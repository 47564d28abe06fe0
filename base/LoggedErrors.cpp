/*
 * Registers a sink for the object's lifetime and keeps the text of errors and exceptions that
 * contain no allowed part.
 */
#include "base/LoggedErrors.h"

#include "base/Log.h"

#include <algorithm>

// _sink is declared last, so the mutex and both vectors exist before the first line can arrive.
LoggedErrors::LoggedErrors()
    : _sink(Log::AddSink([this](LogKind kind, const String& text, const String&) {
          if (kind != LogKind::Error && kind != LogKind::Exception) return;
          std::lock_guard lock(_mutex);
          auto isIn = [&](const std::string& part) { return text.View().find(part) != std::string_view::npos; };
          if (std::ranges::none_of(_allowed, isIn)) _errors.push_back(text.Std());
      })) {}

LoggedErrors::~LoggedErrors() { Log::RemoveSink(_sink); }

void LoggedErrors::Allow(std::string_view part) {
    std::lock_guard lock(_mutex);
    _allowed.emplace_back(part);
}

std::vector<std::string> LoggedErrors::Take() {
    std::lock_guard lock(_mutex);
    return std::exchange(_errors, {});
}
