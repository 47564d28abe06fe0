// How a guest finds the host of an earlier evening again, though its address has changed. What lets him play there is
// his device's id, so he shows it to nobody who only pretends to be that host: the host goes first, and proves with a
// number of the guest's choice that it knows the id. The proof also covers the host's addresses. Whoever was called at
// another one may have fetched it from the true host.
#pragma once

#include "server/Options.h"
#include "server/game/Players.h"

namespace server::Acquaintance {

constexpr const char* Call = "FindHost"; // of the game server
constexpr size_t MostPlayers = 100;

struct Introduction {
    String addresses;   // the host's, parted by spaces
    List<Bytes> proofs; // for each player that was named, those of all his devices; empty for unknown ones
};
Bytes Answer(Players& known, const Bytes& question); // at the host

// At the guest's. None: the host does not answer.
std::optional<Introduction> Ask(const std::string& address, const Options& ports, const Bytes& number,
                                const std::vector<Guid>& players);
bool Proves(const Introduction& answer, int player, const Bytes& number, const String& device);

} // namespace server::Acquaintance
