#include "rooms/Doorkeeper.h"

#include "base/Clock.h"

#include <algorithm>
#include <unordered_map>

namespace rooms {

void Doorkeeper::Enter(void* connection, String address) {
    _guests.push_back({connection, std::move(address), Clock::Milliseconds()});
}

void Doorkeeper::LogIn(void* connection) {
    for (Guest& guest : _guests)
        if (guest.connection == connection) guest.isKnown = true;
}

void Doorkeeper::Leave(void* connection) {
    std::erase_if(_guests, [&](const Guest& guest) { return guest.connection == connection; });
}

// Whoever has just come is a stranger, so that somebody can always go, if only the newcomer. A machine that has too
// many connections loses some of its own before anybody else has to make room.
std::vector<void*> Doorkeeper::TurnOut() {
    std::vector<void*> out;
    if (std::ranges::all_of(_guests, &Guest::isKnown)) return out;
    std::unordered_map<String, size_t> fromAddress;
    for (const Guest& guest : _guests) ++fromAddress[guest.address];
    size_t left = _guests.size();
    auto turnOut = [&](auto mustGo) {
        std::erase_if(_guests, [&](const Guest& guest) {
            if (guest.isKnown || !mustGo(guest)) return false;
            --fromAddress[guest.address];
            --left;
            out.push_back(guest.connection);
            return true;
        });
    };
    turnOut([&](const Guest& guest) {
        bool isOfCrowd = fromAddress[guest.address] > _places / 4 && !guest.address.StartsWith("127.");
        return isOfCrowd && (!_takesCrowds || left > _places);
    });
    turnOut([&, now = Clock::Milliseconds()](const Guest& guest) {
        return left > _places || now - guest.since >= _patience;
    });
    return out;
}

} // namespace rooms
