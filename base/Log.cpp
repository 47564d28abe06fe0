/*
 * Passes each line that gets through the warning limit to the console, if that is on, and then to
 * the registered sinks. One mutex guards both the sink list and the warning counter.
 */
#include "base/Log.h"

#include "base/Clock.h"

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
    uint32_t windowBegan = 0; // of the warnings
    int warnings = 0;
};
Sinks& LogSinks() {
    static auto* sinks = new Sinks; // still there for lines that static destructors write
    return *sinks;
}

// Strangers can cause as many warnings as they like, and must not fill the disk with them.
constexpr int MostWarnings = 200;
constexpr uint32_t Window = 10'000; // ms

int CountWarning() {
    std::lock_guard lock(LogSinks().mutex);
    uint32_t now = Clock::Milliseconds();
    // The unsigned difference stays right when the counter wraps: from 4294967290 to 5 it gives
    // 11.
    if (now - LogSinks().windowBegan >= Window) {
        LogSinks().windowBegan = now;
        LogSinks().warnings = 0;
    }
    return ++LogSinks().warnings;
}

std::atomic<bool> consoleOn = true;

spdlog::logger& Console() {
    // Runs once, since spdlog registers the name and throws if it is made again.
    static auto logger = [] {
        auto made = spdlog::stderr_color_mt("keldrath");
        made->set_pattern("%H:%M:%S.%e %^%L%$ %v");
        return made;
    }();
    return *logger;
}

} // namespace

void Write(LogKind kind, const String& text, const String& stack) {
    if (kind == LogKind::Warning) {
        int number = CountWarning();
        // The 200th warning of a window becomes this notice, and later ones are dropped until a
        // new window begins. As Info it is not counted itself.
        if (number == MostWarnings) return Write(LogKind::Info, "More warnings are left out for some seconds.");
        if (number > MostWarnings) return;
    }
    if (consoleOn) {
        auto level = kind == LogKind::Info      ? spdlog::level::info
                     : kind == LogKind::Warning ? spdlog::level::warn
                                                : spdlog::level::err;
        Console().log(level, text.View());
    }
    std::vector<std::pair<int, Sink>> sinks;
    {
        // The sinks are copied under the lock and called without it. The mutex is not recursive,
        // so a sink that logs a warning or adds another sink would otherwise lock up.
        std::lock_guard lock(LogSinks().mutex);
        sinks = LogSinks().all;
    }
    for (auto& [number, sink] : sinks) sink(kind, text, stack);
}

int AddSink(Sink sink) {
    std::lock_guard lock(LogSinks().mutex);
    // Numbers count up from 1 and are not reused after a removal.
    LogSinks().all.emplace_back(++LogSinks().last, std::move(sink));
    return LogSinks().last;
}

void RemoveSink(int number) {
    std::lock_guard lock(LogSinks().mutex);
    std::erase_if(LogSinks().all, [number](const auto& entry) { return entry.first == number; });
}

void SetConsole(bool on) { consoleOn = on; }

} // namespace Log
