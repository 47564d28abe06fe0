// With whom this game shares its servers. `Launch` tells; the screens ask.
#pragma once

#include "base/String.h"

#include <functional>

struct Company {
    static inline bool IsHost = false;         // --host: others can join
    static inline String Host;                 // --join: whose servers these are, as it was typed; else null
    static inline bool IsAmongFriends = false; // own servers or joined ones: a handful of people, not a world

    static inline std::function<int()> Guests = [] { return 0; }; // others who play on this game's own servers
};
