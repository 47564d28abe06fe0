// Who plays here: ids, the devices that may use them, sessions, and the short ids under which players find each other.
// The other servers ask here whether a player is known.
#pragma once

#include "server/Database.h"
#include "sharedlogic/layouts/QuvId.h"

#include <optional>

namespace server {

class Players {
public:
    explicit Players(Database& database) : _db(database) {}

    bool Exists(const Guid& id);
    void Create(const Guid& id, const String& device);
    // Whether that device may act for the player: it created the player or was given it through an account.
    bool IsAllowed(const Guid& id, const String& device);
    void Allow(const Guid& id, const String& device);
    std::vector<String> Devices(const Guid& id); // all of these

    int64_t Session(const Guid& id); // 0: none
    Bytes Token(const Guid& id);
    void StartSession(const Guid& id, const Bytes& token, const String& device);
    bool HasSessionOn(const Guid& id, const String& device) const; // it started the present one, in this run
    std::optional<Guid> ByToken(const Bytes& token);
    // The other servers let in whom the game server has heard from that address, with the right session.
    void NoteAddress(const Guid& id, const std::string& address) { _addresses[id] = address; }
    bool HasSessionFrom(std::string_view address) const;
    bool HasSessionFrom(const Guid& id, std::string_view address) const;
    void Forget(const Guid& id); // who no longer exists, and begins anew when he comes back

    S::QuvId ShortId(const Guid& id); // drawn on first use
    std::optional<Guid> ByShortId(S::QuvId shortId);

private:
    Database& _db;
    std::unordered_map<Guid, std::string> _addresses;
    std::unordered_map<Guid, String> _sessionDevices;
};

} // namespace server
