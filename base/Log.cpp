#include "base/Log.h"

#include <algorithm>
#include <atomic>
#include <mutex>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

namespace Log {

namespace {

struct Sinks {
    std::mutex mutex;
    std::vector<std::pair<int, Sink>> all;
    int last = 0;
};
Sinks& LogSinks() {
    static auto* sinks = new Sinks; // still there for lines that static destructors write
    return *sinks;
}

std::atomic<bool> consoleOn = true;

spdlog::logger& Console() {
    static auto logger = [] {
        auto made = spdlog::stderr_color_mt("keldrath");
        made->set_pattern("%H:%M:%S.%e %^%L%$ %v");
        return made;
    }();
    return *logger;
}

} // namespace

void Write(LogKind kind, const String& text, const String& stack) {
    if (consoleOn) {
        auto level = kind == LogKind::Info      ? spdlog::level::info
                     : kind == LogKind::Warning ? spdlog::level::warn
                                                : spdlog::level::err;
        Console().log(level, text.View());
    }
    std::vector<std::pair<int, Sink>> sinks;
    {
        std::lock_guard lock(LogSinks().mutex);
        sinks = LogSinks().all;
    }
    for (auto& [number, sink] : sinks) sink(kind, text, stack);
}

int AddSink(Sink sink) {
    std::lock_guard lock(LogSinks().mutex);
    LogSinks().all.emplace_back(++LogSinks().last, std::move(sink));
    return LogSinks().last;
}

void RemoveSink(int number) {
    std::lock_guard lock(LogSinks().mutex);
    std::erase_if(LogSinks().all, [number](const auto& entry) { return entry.first == number; });
}

void SetConsole(bool on) { consoleOn = on; }

} // namespace Log
