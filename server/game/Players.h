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

    int64_t Session(const Guid& id); // 0: none
    int64_t StartSession(const Guid& id, const Bytes& token, std::string_view address);
    std::optional<Guid> ByToken(const Bytes& token);
    bool HasSessionFrom(std::string_view address) const { return _addresses.contains(std::string(address)); }

    S::QuvId ShortId(const Guid& id); // drawn on first use
    std::optional<Guid> ByShortId(S::QuvId shortId);

private:
    Database& _db;
    std::unordered_map<std::string, int64_t> _addresses; // from where sessions were started
};

} // namespace server
