// What cannot be read is never written over: it stays beside its old place, under a name that tells when that was.
#pragma once

#include <filesystem>

// Renames a damaged file and says so in the log. Gives the new name: "settings.data.damaged-2026-12-27-010500". What a
// database has not yet written back goes with it.
std::string KeepAside(const std::filesystem::path& file, std::string_view reason);

// For what is written anew: a path in that folder that nothing has yet, such as "profile-2026-12-27-010500.bin".
std::filesystem::path DatedPath(const std::filesystem::path& folder, std::string_view name,
                                std::string_view ending = "");
