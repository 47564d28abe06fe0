/*
 * Lists the IPv4 addresses of the interfaces that are running, without loopback; the list is empty
 * when the system cannot tell.
 */
#include "rooms/LocalAddresses.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>

namespace rooms {

std::vector<String> LocalAddresses() {
    std::vector<String> addresses;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return addresses;
    for (ifaddrs* one = all; one; one = one->ifa_next) {
        bool isOfNetwork = one->ifa_flags & IFF_RUNNING && !(one->ifa_flags & IFF_LOOPBACK);
        // An interface may have no address at all, so the null test comes before the family is
        // read.
        if (!isOfNetwork || !one->ifa_addr || one->ifa_addr->sa_family != AF_INET) continue;
        char text[INET_ADDRSTRLEN];
        inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(one->ifa_addr)->sin_addr, text, sizeof(text));
        addresses.emplace_back(text);
    }
    freeifaddrs(all);
    return addresses;
}

} // namespace rooms
