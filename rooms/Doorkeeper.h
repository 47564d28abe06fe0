// Who is connected to a server, and who of them has logged in. Strangers must not keep anybody out: they go after a few
// seconds, and at once when their places are wanted. No other machine gets more than a quarter of all places; where
// each call is a connection, and a household may send many at once, it does as long as nobody else wants them.
#pragma once

#include "base/String.h"

#include <vector>

namespace rooms {

class Doorkeeper {
public:
    static constexpr uint32_t Patience = 5'000; // ms

    explicit Doorkeeper(size_t places, uint32_t patience = Patience, bool takesCrowds = false)
        : _places(places), _patience(patience), _takesCrowds(takesCrowds) {}

    void Enter(void* connection, String address);
    void LogIn(void* connection);
    void Leave(void* connection);
    std::vector<void*> TurnOut(); // once a round; whose connections are to end now

private:
    struct Guest {
        void* connection;
        String address;
        uint32_t since;
        bool isKnown = false;
    };

    size_t _places;
    uint32_t _patience;
    bool _takesCrowds;
    std::vector<Guest> _guests; // in the order in which they came
};

} // namespace rooms
