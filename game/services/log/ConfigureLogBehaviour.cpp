/*
 * Replaces spdlog's default logger with one whose sink passes each message on to the game's log.
 */
#include "game/services/log/ConfigureLogBehaviour.h"

#include <spdlog/sinks/base_sink.h>
#include <spdlog/spdlog.h>

COMPONENT(ConfigureLogBehaviour)

namespace {

// The mutex of `base_sink` is held around `sink_it_`, so threads sharing this sink pass one at a
// time.
class EngineLogAppender : public spdlog::sinks::base_sink<std::mutex> {
protected:
    void sink_it_(const spdlog::details::log_msg& message) override {
        // Critical counts as an error; trace, debug and info all become Info.
        LogKind kind = message.level >= spdlog::level::err   ? LogKind::Error
                       : message.level < spdlog::level::warn ? LogKind::Info
                                                             : LogKind::Warning;
        std::string_view text(message.payload.data(), message.payload.size()),
            name(message.logger_name.data(), message.logger_name.size());
        // The default logger's empty name adds no prefix.
        Log::Write(kind, name.empty() ? String(text) : Format("{}: {}", name, text));
    }
    void flush_() override {}
};

} // namespace

// `spdlog::default_logger()->clone("ChatClient")` gives a class its own.
void ConfigureLogBehaviour::OnCreated() {
    spdlog::set_default_logger(std::make_shared<spdlog::logger>("", std::make_shared<EngineLogAppender>()));
}
