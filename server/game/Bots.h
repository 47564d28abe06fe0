// Names and ids of opponents that nobody plays. The same numbers always give the same one.
#pragma once

#include "base/Guid.h"

#include <optional>

namespace server::Bots {

uint64_t Mixed(uint64_t seed); // well-spread bits
String Name(uint64_t seed);
Guid Id(uint64_t seed);

// A rival in the leagues. Its id holds all of this, so that rankings and profiles agree without storing anything.
struct Rival {
    uint64_t seed;
    int league; // 0 to 255

    Guid Id() const;
    static std::optional<Rival> Of(const Guid& id); // none for any other id
};

} // namespace server::Bots
