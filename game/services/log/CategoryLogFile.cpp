/*
 * Writes the collected text of one category, under a table header, to a file named after the local
 * time, and then empties the buffer.
 */
#include "game/services/log/CategoryLogFile.h"

#include "base/DateTime.h"
#include "base/Log.h"
#include "engine/core/App.h"
#include "engine/platform/Files.h"

#include <filesystem>

String CategoryLogFile::GetPathToLogFolder() const {
    return Format("{}/Logs/{}/", engine::App::UserFolder().string(), _logCategory);
}

void CategoryLogFile::Dump() {
    if (_logData.IsEmpty()) return;
    try {
        std::filesystem::create_directories(GetPathToLogFolder().Std());
    } catch (const std::exception& error) {
        return Log::Error("Can't dump log: {}", error.what());
    }
    DateTime now = DateTime::UtcNow().ToLocalTime();
    String name = Format("Logs/{0}/{0}_{1:02}{2:02}{3:02}_{4:02}{5:02}{6:02}.txt", _logCategory, now.Year() % 100,
                         now.Month(), now.Day(), now.Hour(), now.Minute(), now.Second());
    // Added only once the folder exists: text kept after a failure there would otherwise get a
    // second header at the next `Dump`. A failed write, in contrast, still clears the text.
    _logData.AddHeader(fmt::format("{:<10} | {:<10} | {}\n{}\n", "Frame", "Time", "Message", Separator));
    try {
        engine::Files::Write(name, _logData.GetData(), false);
    } catch (const Error& error) {
        Log::Error("Failed to write log info: {}", error.what());
    }
    _logData.Clear();
}
