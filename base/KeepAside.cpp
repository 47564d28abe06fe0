/*
 * Moves an unreadable file out of the way within its own folder and builds the dated names for
 * that. The name is chosen and logged before the rename, and it is returned even if the rename
 * fails, which is only logged.
 */
#include "base/KeepAside.h"

#include "base/DateTime.h"
#include "base/Log.h"

std::filesystem::path DatedPath(const std::filesystem::path& folder, std::string_view name, std::string_view ending) {
    DateTime now = DateTime::UtcNow();
    std::string dated = fmt::format("{}-{:04}-{:02}-{:02}-{:02}{:02}{:02}", name, now.Year(), now.Month(), now.Day(),
                                    now.Hour(), now.Minute(), now.Second());
    std::error_code error;
    std::filesystem::path path = folder / fmt::format("{}{}", dated, ending);
    // A second file within the same second gets "-2" before the ending, a third "-3". If the check
    // itself fails, exists gives false and the loop ends.
    for (int i = 2; std::filesystem::exists(path, error); i++) path = folder / fmt::format("{}-{}{}", dated, i, ending);
    return path;
}

std::string KeepAside(const std::filesystem::path& file, std::string_view reason) {
    std::filesystem::path aside = DatedPath(file.parent_path(), file.filename().string() + ".damaged");
    Log::Error("\"{}\" is damaged and kept as \"{}\": {}", file.filename().string(), aside.filename().string(), reason);
    std::error_code error, none;
    std::filesystem::rename(file, aside, error);
    if (error) Log::Error("\"{}\" cannot be renamed: {}", file.string(), error.message());
    // SQLite looks for these under the database's full name plus the suffix, so the suffix stays
    // last. Either may be absent, so errors are ignored.
    for (const char* part : {"-wal", "-shm"})
        std::filesystem::rename(file.string() + part, aside.string() + part, none);
    return aside.filename().string();
}
