// All servers that the client plays with: the game server over HTTP, friends and parties, chat, and rooms with the
// battle plug-in. They run in the client's process or as a program of their own. One thread owns all state and serves
// every other socket; the HTTP thread hands it whole requests and waits, so nothing here takes a lock but the list of
// those.
#pragma once

#include "base/Guid.h"
#include "server/Options.h"

#include <functional>
#include <memory>

namespace server {

struct Addresses {
    std::string game; // "http://127.0.0.1:50626/api"
    std::string friendsHost, chatHost, roomsHost;
    uint16_t gamePort, friendsPort, chatPort, roomsPort;
};

class LocalServers {
public:
    explicit LocalServers(Options options);
    ~LocalServers();
    Addresses Start(); // throws when a port is taken
    void Stop();
    int PlayersBesides(const Guid& player); // who are online

private:
    struct Parts;
    Options _options;
    std::unique_ptr<Parts> _parts;
};

} // namespace server
