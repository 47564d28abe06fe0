// Names and ids of opponents that nobody plays. The same numbers always give the same one.
#pragma once

#include "base/Guid.h"

namespace server::Bots {

uint64_t Mixed(uint64_t seed); // well-spread bits
String Name(uint64_t seed);
Guid Id(uint64_t seed);

} // namespace server::Bots
