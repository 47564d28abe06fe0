/*
 * Renames a damaged file through an error code, so a failed rename is logged, not thrown, and
 * leaves the file under its old name.
 */
#include "game/services/storage/SavedFiles.h"

#include "base/Log.h"
#include "engine/platform/Files.h"

#include <filesystem>

void SavedFiles::KeepAside(const String& name, std::string_view reason) {
    std::string aside = name.Std() + ".damaged";
    Log::Error("\"{}\" is damaged and kept as \"{}\": {}", name, aside, reason);
    std::error_code error;
    std::filesystem::rename(engine::Files::Path(name).Std(), engine::Files::Path(aside).Std(), error);
    if (error) Log::Error("\"{}\" cannot be renamed: {}", name, error.message());
}
