/*
 * Decides for each action in the room whether its sender may do it. MayDo sorts by kind: events go
 * by code, calls by name and properties by key, and most answers come down to whether the sender
 * holds the view or is the master. Nothing is changed or remembered here, so the answer depends
 * only on the action, the room's present state and whether the match is over.
 */
#include "server/battle/Rights.h"

#include "battlerules/CustomProperties.h"
#include "server/battle/MessageStream.h"

#include <charconv>
#include <unordered_map>

namespace server::battle {

namespace {

using namespace rooms;

enum class Caller { Holder, Master, Anyone, AnyoneAfterEnd };

// A call whose name is not in this table is refused, so a new one has to be entered here before
// clients can use it.
const std::unordered_map<std::string_view, Caller> Callers = {
    {"SetHp", Caller::Holder},
    {"SetStartHp", Caller::Holder},
    {"SpawnPlayer", Caller::Holder},
    {"SetShouldBotShipBeSpawned", Caller::Holder},
    {"SyncBoat", Caller::Holder},
    {"SpawnShipAfterDisconnect", Caller::Holder},
    {"OnDeath", Caller::Holder},
    {"LoadShot", Caller::Holder},
    {"OpenFire", Caller::Holder},
    {"UseSubsystem", Caller::Holder},
    {"DetachModule", Caller::Holder},
    {"SetLoad", Caller::Holder},
    {"RegisterSplash", Caller::Holder},
    {"ShowKillMessage", Caller::Holder},
    {"ShowVisibilityChangeMessage", Caller::Holder},
    {"SetPlayerLevelForBots", Caller::Master},
    {"Hit", Caller::Anyone},                // the shooter decides what it hits
    {"DealDamage", Caller::Anyone},         //
    {"CountStatus", Caller::Anyone},        // and the victim's client whether it burns
    {"SetBotMovementType", Caller::Anyone}, // every copy announces the first role
    {"ShowResults", Caller::AnyoneAfterEnd},
};

constexpr uint8_t KillCredit = 4, Death = 8, DeathProcessed = 9; // raised events

bool IsMaster(const Action& action, const HostRoom& room) { return action.from == room.Master(); }

// A view without a holder belongs to nobody, so the answer is no for every sender.
bool IsHolder(const Action& action, ViewId view, const HostRoom& room) {
    const Player* holder = room.HolderOf(view);
    return holder && *holder == action.from;
}

bool MayRaise(const Action& action, const HostRoom& room) {
    switch (action.code) {
    // Open to all, because the rules of the mode check the sender of each message themselves, for
    // instance with Match::Reported.
    case ClientMessageCode: return true;
    case KillCredit:
    case DeathProcessed: return IsMaster(action, room);
    case Death: {
        PropertyTable content = nullptr;
        // The dead vessel is named in the content under "sid", not by the action's view, so
        // content that is no table cannot be judged and is refused.
        if (!action.content.To(content) || content.IsNull()) return false;
        return IsHolder(action, content.GetOr("sid", 0).Or(0), room);
    }
    default: return false;
    }
}

bool MayCall(const Action& action, const HostRoom& room, bool isOver) {
    auto caller = Callers.find(action.name.View());
    if (caller == Callers.end()) return false;
    switch (caller->second) {
    // The master may also make a holder's calls, for any view.
    case Caller::Holder: return IsHolder(action, action.view, room) || IsMaster(action, room);
    case Caller::Master: return IsMaster(action, room);
    case Caller::Anyone: return true;
    case Caller::AnyoneAfterEnd: return isOver;
    }
    return false;
}

// True for the prefix followed by a positive view id and nothing else. After the prefix, "12"
// passes, while an empty rest, "0", "12x" or a number too large for ViewId fails.
bool IsPlayerState(std::string_view key) {
    std::string_view prefix = CustomPropertiesStrings::PlayerStatePrefix;
    if (!key.starts_with(prefix)) return false;
    ViewId view = 0;
    const char* end = key.data() + key.size();
    auto [read, error] = std::from_chars(key.data() + prefix.size(), end, view);
    return error == std::errc() && read == end && view > 0;
}

bool MayWriteRoom(std::string_view key, const Action& action, const HostRoom& room) {
    if (IsPlayerState(key)) return true;
    auto table = EnumFrom<CustomProperties>(key);
    // Relies on the order of the enum: every value from BOTS_IDS to BOTS_SHIPS counts as a bot
    // table, so one inserted between them becomes writable for the master.
    bool isBotTable = table && *table >= CustomProperties::BOTS_IDS && *table <= CustomProperties::BOTS_SHIPS;
    // The text must match exactly, so no other spelling that EnumFrom might accept can create a
    // second key for the same table.
    return isBotTable && EnumText(*table) == key && IsMaster(action, room);
}

bool MayWritePlayer(std::string_view key, const Action& action, const HostRoom& room) {
    // Team and spawn index are refused to everybody, the master included; other keys may be
    // written by the player they belong to or by the master.
    bool isOurs = key == CustomPropertiesStrings::Team || key == CustomPropertiesStrings::SpawnIndex;
    return !isOurs && (action.from.Actor() == action.actor || IsMaster(action, room));
}

} // namespace

bool MayDo(const Action& action, const HostRoom& room, bool isOver) {
    switch (action.kind) {
    case Kind::SetProperties:
        // One forbidden key refuses the whole set, so changes are never applied in part. An actor
        // of 0 means the room's own properties.
        return std::ranges::all_of(action.changes, [&](const auto& change) {
            std::string_view key = change.key.View();
            return action.actor ? MayWritePlayer(key, action, room) : MayWriteRoom(key, action, room);
        });
    // The flags only go one way: a closed room cannot be opened again nor a hidden one shown, but
    // repeating the present state is allowed.
    case Kind::SetFlags: return !(action.open && !room.IsOpen()) && !(action.visible && !room.IsVisible());
    case Kind::Event: return MayRaise(action, room);
    case Kind::Call: return MayCall(action, room, isOver);
    case Kind::DestroyView:
        // Besides the holder, the player in whose number range the view lies may remove it, even
        // if someone else holds it now. Views below the first player's range can also be removed
        // by the master.
        return IsHolder(action, action.view, room) || action.view / ViewsPerPlayer == action.from.Actor() ||
               (action.view < ViewsPerPlayer && IsMaster(action, room));
    default: return true; // new views and owners: the room's own rules do
    }
}

} // namespace server::battle
