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

// Whoever has just come is a stranger, so that somebody can always go, if only the newcomer.
std::vector<void*> Doorkeeper::TurnOut() {
    std::vector<void*> out;
    if (std::ranges::all_of(_guests, &Guest::isKnown)) return out;
    std::unordered_map<String, size_t> fromAddress;
    for (const Guest& guest : _guests) ++fromAddress[guest.address];
    size_t left = _guests.size();
    std::erase_if(_guests, [&, now = Clock::Milliseconds()](const Guest& guest) {
        if (guest.isKnown) return false;
        size_t& siblings = fromAddress[guest.address];
        bool areTooMany = siblings > _places / 4 && !guest.address.StartsWith("127.");
        if (!areTooMany && left <= _places && now - guest.since < _patience) return false;
        --siblings;
        --left;
        out.push_back(guest.connection);
        return true;
    });
    return out;
}

} // namespace rooms
