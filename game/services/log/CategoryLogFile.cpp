#include "game/services/log/CategoryLogFile.h"

#include "base/DateTime.h"
#include "base/Log.h"
#include "engine/platform/Files.h"

void CategoryLogFile::Dump() {
    if (_data.empty()) return;
    DateTime now = DateTime::UtcNow().ToLocalTime();
    String name = Format("Logs/{0}/{0}_{1:02}{2:02}{3:02}_{4:02}{5:02}{6:02}.txt", _logCategory, now.Year() % 100,
                         now.Month(), now.Day(), now.Hour(), now.Minute(), now.Second());
    std::string text =
        fmt::format("{:<10} | {:<10} | {}\n-----------|------------|------------\n", "Frame", "Time", "Message") +
        std::exchange(_data, "");
    try {
        engine::Files::Write(name, text, false);
    } catch (const Error& error) {
        Log::Error("Failed to write log info: {}", error.what());
    }
}
