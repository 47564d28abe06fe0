// Ports for one set of servers that stay this process's own even while nothing listens at them, so that servers can
// stop and come back beside other tests. A port that the system picked would not do: once closed, it goes to the next
// program that asks for any port, and it was only ever free for TCP or for UDP.
#pragma once

#include "server/Options.h"

namespace server {

class ReservedPorts {
public:
    ReservedPorts(); // throws when there are none
    ~ReservedPorts();
    ReservedPorts(const ReservedPorts&) = delete;

    void WriteTo(Options& options) const;

private:
    int _claim = -1; // a socket whose name tells other processes that these ports are taken
    uint16_t _first = 0;
};

} // namespace server
