/*
 * Looks players up by actor number and works out from the lists who is master and who holds a
 * view. Handles to one player share a data block that points back to the room; RemovePlayer and
 * the destructor clear that pointer, after which a handle writes to its own last table.
 */
#include "rooms/RoomState.h"

namespace rooms {

void Player::SetProperties(const PropertyTable& changes) const {
    if (_data->room)
        _data->room->SetPlayerProperties(*this, changes);
    else
        RoomState::Merge(_data->properties, changes); // the last copy of a player who is gone
}

// An inactive owner is still returned here, whereas BelongsTo then gives the master.
Player& View::OwnerPlayer() const {
    Player* owner = _owner ? _room->FindPlayer(_owner) : nullptr;
    return owner ? *owner : _room->Master();
}

Player& View::BelongsTo() const {
    Player* holder = _room->HolderOf(_id);
    return holder ? *holder : _room->Master();
}

RoomState::~RoomState() {
    for (const Player& player : _players) player._data->room = nullptr;
}

Player* RoomState::FindPlayer(int actor) const {
    for (Player& player : _players)
        if (player.Actor() == actor) return &player;
    return nullptr;
}

Player& RoomState::Master() const {
    Player* master = FindPlayer(_master);
    if (!master) master = FindPlayer(NextMaster());
    if (!master) throw RangeError(fmt::format("Room {} has no master", _name));
    return *master;
}

const View* RoomState::FindView(ViewId view) const {
    auto at = _views.find(view);
    return at == _views.end() ? nullptr : &at->second;
}

Player* RoomState::HolderOf(ViewId view) const {
    const View* found = FindView(view);
    // Ids 1 to 9,999 are the room's and fall to the master even without a view; an unknown 10,001
    // gives none.
    if (!found && (view <= 0 || view >= ViewsPerPlayer)) return nullptr;
    Player* owner = found && found->OwnerId() ? FindPlayer(found->OwnerId()) : nullptr;
    if (!owner || !owner->IsActive()) return FindPlayer(_master);
    const Value* disconnected = owner->Properties().Find("DISCONNECTED");
    // Only a stored bool counts: Or(false) turns an integer 1 into false.
    return disconnected && disconnected->Or(false) ? FindPlayer(_master) : owner;
}

Player& RoomState::AddPlayer(int actor, const String& name, bool active) {
    Player player;
    player._data = New<Player::Data>(Player::Data{this, actor, name, active, {}});
    int at = 0;
    while (at < _players.Count() && _players[at].Actor() < actor) ++at;
    // Inserted by actor number, since NextMaster relies on ascending order.
    _players.Insert(at, player);
    return _players[at];
}

void RoomState::RemovePlayer(int actor) {
    int at = _players.FindIndex([actor](const Player& player) { return player.Actor() == actor; });
    if (at < 0) return;
    _players[at]._data->room = nullptr;
    _players.RemoveAt(at);
}

View& RoomState::AddView(ViewId id, const String& templateName, const Pose& pose, const List<Value>& data, int owner) {
    View& view = _views[id];
    view._room = this;
    view._id = id;
    view._template = templateName;
    view._start = pose;
    view._data = data;
    view._owner = owner;
    return view;
}

// With players 1, 2 and 4 active, master 2 is followed by 4 and master 4 by 1. A master who is the
// only active player is followed by itself.
int RoomState::NextMaster() const {
    int first = 0;
    for (const Player& player : _players) {
        if (!player.IsActive()) continue;
        if (player.Actor() > _master) return player.Actor();
        if (first == 0) first = player.Actor();
    }
    return first;
}

void RoomState::Merge(const PropertyTable& table, const PropertyTable& changes) {
    // Copies of a table share its entries, so without Copy a null would remove entries from the
    // table that the loop is walking.
    PropertyTable from = changes.IsSame(table) ? changes.Copy() : changes; // some write the changed table itself
    for (const auto& [key, value] : from) {
        if (value.IsNull())
            table.Remove(key);
        else
            table.Set(key, value);
    }
}

} // namespace rooms
