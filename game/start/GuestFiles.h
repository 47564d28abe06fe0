// Where a guest's files for a host lie. Each host knows its own players, so each has a folder of its own, named after
// the address that was typed first. Later that may be another host's address, or the host may have another one: what
// decides is whether the host proves that it knows the folder's player.
#pragma once

#include "base/Error.h"
#include "server/Options.h"

#include <optional>

struct HostIsSilent : Error { // nobody knows yet whose files are meant
    using Error::Error;
};

namespace GuestFiles {

// The folder below `joined`; a free one when that host knows none of the players there, and none while it does not
// answer.
std::optional<std::filesystem::path> Find(const std::filesystem::path& joined, const std::string& host,
                                          const server::Options& ports = {});

} // namespace GuestFiles
