// What the services share when a file of this device is damaged: it is kept aside, and the game starts without it.
#pragma once

#include "base/String.h"

namespace SavedFiles {

// Renames "definitions_mp.bin" to "definitions_mp.bin.damaged" and says so in the log, with the reason.
void KeepAside(const String& name, std::string_view reason);

} // namespace SavedFiles
