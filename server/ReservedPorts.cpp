#include "server/ReservedPorts.h"

#include "base/String.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

namespace server {

namespace {

// Linux picks its own ports from 32768 on.
constexpr int LowestReserved = 20000, PortsABlock = 4, ReservedBlocks = 2500;

// A socket that is bound to this address, or -1.
template <class Address> int BoundSocket(int family, int type, const Address& address) {
    int one = socket(family, type | SOCK_CLOEXEC, 0);
    if (bind(one, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0) return one;
    close(one);
    return -1;
}

// A name that begins with a zero byte is no file, and is free again when its process ends.
int ClaimBlock(int first) {
    sockaddr_un name{.sun_family = AF_UNIX, .sun_path = {}};
    fmt::format_to(name.sun_path + 1, "keldrath-ports-{}", first);
    return BoundSocket(AF_UNIX, SOCK_DGRAM, name);
}

bool IsBlockUnused(int first) {
    for (int port = first; port < first + PortsABlock; port++)
        for (int type : {SOCK_STREAM, SOCK_DGRAM}) {
            sockaddr_in address{
                .sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {}, .sin_zero = {}};
            int probe = BoundSocket(AF_INET, type, address);
            if (probe < 0) return false;
            close(probe);
        }
    return true;
}

} // namespace

ReservedPorts::ReservedPorts() {
    for (int i = 0; i < ReservedBlocks; i++) {
        _first = static_cast<uint16_t>(LowestReserved + (getpid() + i) % ReservedBlocks * PortsABlock);
        _claim = ClaimBlock(_first);
        if (_claim < 0) continue;
        if (IsBlockUnused(_first)) return;
        close(_claim);
    }
    throw Error("No ports are left to reserve");
}

ReservedPorts::~ReservedPorts() { close(_claim); }

void ReservedPorts::WriteTo(Options& options) const {
    uint16_t next = _first;
    for (uint16_t* port : {&options.gamePort, &options.friendsPort, &options.chatPort, &options.roomsPort})
        *port = next++;
}

} // namespace server
