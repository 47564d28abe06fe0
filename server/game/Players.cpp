/*
 * Keeps ids, device lists, session numbers, tokens and short ids in the players table, while
 * addresses and the device of the present session live in memory and are gone after a restart.
 * StartSession writes to both, so a session read from the table may have no device known to
 * HasSessionOn. Lookups of an unknown player give an empty, zero or null answer instead of
 * failing.
 */
#include "server/game/Players.h"

#include "base/DateTime.h"

#include <random>
#include <sstream>

namespace server {

// Two 32-bit draws joined into 64 bits. Session numbers and short ids both come from here.
static uint64_t Unguessable() {
    static thread_local std::random_device device;
    return static_cast<uint64_t>(device()) << 32 | device();
}

bool Players::Exists(const Guid& id) { return _db.Ask("select 1 from players where id = ?", id).Next(); }

void Players::Create(const Guid& id, const String& device) {
    _db.Run("insert into players (id, devices) values (?, ?)", id, Format("{}\n", device));
}

// The column holds one device per line, each ended by a newline. With another newline put in
// front, a device matches as a whole line: "b" is not found in "ab", as "\nb\n" does not occur in
// "\nab\n".
bool Players::IsAllowed(const Guid& id, const String& device) {
    Rows rows = _db.Ask("select devices from players where id = ?", id);
    return rows.Next() && !device.IsNullOrEmpty() &&
           ("\n" + rows.Get<std::string>(0)).find(fmt::format("\n{}\n", device)) != std::string::npos;
}
void Players::Allow(const Guid& id, const String& device) {
    if (!IsAllowed(id, device))
        _db.Run("update players set devices = devices || ? where id = ?", Format("{}\n", device), id);
}

std::vector<String> Players::Devices(const Guid& id) {
    std::vector<String> devices;
    Rows rows = _db.Ask("select devices from players where id = ?", id);
    std::istringstream lines(rows.Next() ? rows.Get<std::string>(0) : "");
    for (std::string line; std::getline(lines, line);)
        if (!line.empty()) devices.emplace_back(line);
    return devices;
}

int64_t Players::Session(const Guid& id) {
    Rows rows = _db.Ask("select session from players where id = ?", id);
    return rows.Next() ? rows.Get<int64_t>(0) : 0;
}

Bytes Players::Token(const Guid& id) {
    Rows rows = _db.Ask("select token from players where id = ?", id);
    return rows.Next() ? rows.Get<Bytes>(0) : nullptr;
}

void Players::StartSession(const Guid& id, const Bytes& token, const String& device) {
    // The shift keeps the number from being negative and the lowest bit keeps it from being 0,
    // which Session returns for none.
    int64_t session = static_cast<int64_t>(Unguessable() >> 1) | 1;
    _db.Run("update players set session = ?, token = ? where id = ?", session, token, id);
    _sessionDevices[id] = device;
}

bool Players::HasSessionOn(const Guid& id, const String& device) const {
    auto found = _sessionDevices.find(id);
    return found != _sessionDevices.end() && found->second == device;
}

bool Players::HasSessionFrom(std::string_view address) const {
    // Goes through all noted addresses, as the map is keyed by player.
    return std::ranges::any_of(_addresses, [&](const auto& entry) { return entry.second == address; });
}

bool Players::HasSessionFrom(const Guid& id, std::string_view address) const {
    auto found = _addresses.find(id);
    return found != _addresses.end() && found->second == address;
}

// Clears what is held in memory; the row in the table is not touched here.
void Players::Forget(const Guid& id) {
    _addresses.erase(id);
    _sessionDevices.erase(id);
}

std::optional<Guid> Players::ByToken(const Bytes& token) {
    // A token of any other length, an empty one included, is turned away before the table is
    // asked.
    if (token.Span().size() != 16) return {};
    Rows rows = _db.Ask("select id from players where token = ?", token);
    return rows.Next() ? std::optional(rows.Get<Guid>(0)) : std::nullopt;
}

S::QuvId Players::ShortId(const Guid& id) {
    {
        Rows rows = _db.Ask("select short_id from players where id = ?", id);
        // Must return here for an unknown player: the update below would change no row, and the
        // loop would not end.
        if (!rows.Next()) return {};
        if (auto known = rows.Get<uint32_t>(0)) return S::QuvId(known);
    }
    for (;;) {
        // Gives 1 to MaxValue. 0 is left out because the check above reads it as not drawn yet.
        uint32_t drawn = static_cast<uint32_t>(Unguessable() % S::QuvId::MaxValue) + 1;
        // Players read it out and type it in, so it has no digit that looks like a letter.
        if (S::QuvId(drawn).ToString().View().find_first_of("0O1I") != std::string_view::npos) continue;
        // A number that breaks a uniqueness rule of the table is ignored and changes no row, so
        // the loop draws another.
        if (_db.Run("update or ignore players set short_id = ? where id = ?", drawn, id)) return S::QuvId(drawn);
    }
}
std::optional<Guid> Players::ByShortId(S::QuvId shortId) {
    Rows rows = _db.Ask("select id from players where short_id = ?", shortId.Value());
    return rows.Next() ? std::optional(rows.Get<Guid>(0)) : std::nullopt;
}

} // namespace server
