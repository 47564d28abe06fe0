// The log of this run and of the one before, beside the player's files, for whoever reports a fault: log.txt and
// log-before.txt.
#pragma once

#include <filesystem>

namespace RunLog {

void Begin(const std::filesystem::path& folder); // from here on; the log of the last run becomes log-before.txt

} // namespace RunLog
