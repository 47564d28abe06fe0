/*
 * Applies this client's changes to its own copy of the room at once and sends them to the host as
 * packets. For properties and owners it also counts the writes sent but not yet repeated.
 * TakeProperties and TakeOwner use these counts to drop incoming changes that are older than the
 * client's own.
 */
#include "rooms/Room.h"

#include "rooms/Client.h"
#include "rooms/Wire.h"

namespace rooms {

Player& Room::Me() const {
    Player* me = FindPlayer(_me);
    if (!me) throw RangeError(fmt::format("No longer in room {}", _name));
    return *me;
}

// Follows HolderOf, so the master also gets true for views without an owner or whose owner is gone
// or inactive. An unknown id gives false.
bool Room::IsMine(ViewId view) const {
    const Player* holder = HolderOf(view);
    return holder && holder->Actor() == _me;
}

void Room::SetProperties(const PropertyTable& changes) { WriteProperties(0, _properties, changes); }

void Room::SetPlayerProperties(const Player& player, const PropertyTable& changes) {
    WriteProperties(player.Actor(), player.Properties(), changes);
}

void Room::WriteProperties(int actor, const PropertyTable& table, const PropertyTable& changes) {
    if (changes.Count() == 0) return;
    // Only a sent write is counted. With no repeat to bring the count down again, TakeProperties
    // would drop later changes of that key.
    if (_client.Send(Packet(Kind::SetProperties, actor, changes))) {
        for (const auto& [key, value] : changes) {
            auto at = std::find_if(_unconfirmed.begin(), _unconfirmed.end(),
                                   [&](const Unconfirmed& write) { return write.actor == actor && write.key == key; });
            if (at == _unconfirmed.end())
                _unconfirmed.push_back({actor, key, 1});
            else
                ++at->count;
        }
    } else {
        _client.ReportProperties(actor, changes);
    }
    Merge(table, changes);
}

PropertyTable Room::TakeProperties(int sender, int actor, const PropertyTable& changes) {
    PropertyTable taken;
    for (const auto& [key, value] : changes) {
        auto at = std::find_if(_unconfirmed.begin(), _unconfirmed.end(),
                               [&](const Unconfirmed& write) { return write.actor == actor && write.key == key; });
        if (at != _unconfirmed.end()) {
            // After two own writes of one key the count is 2: changes by others are skipped, the
            // first repeat brings it to 1 and is skipped, the second brings it to 0 and is taken.
            if (sender != _me || --at->count > 0) continue;
            _unconfirmed.erase(at);
        }
        taken.Set(key, value);
    }
    const Player* player = FindPlayer(actor);
    if (actor == 0 || player) Merge(player ? player->Properties() : _properties, taken);
    return taken;
}

void Room::SetFlags(bool open, bool visible) {
    _client.Send(Packet(Kind::SetFlags, open, visible));
    _open = open;
    _visible = visible;
}

void Room::Raise(uint8_t code, const Value& content, Receivers to, bool cached) {
    _client.Send(Packet(Kind::Event, code, content, to == Receivers::All, cached));
}

ViewId Room::CreateView(const String& templateName, const Pose& pose, const List<Value>& data) {
    ViewId first = _me * ViewsPerPlayer + 1;
    if (_views.size() >= MaxViews) throw RangeError(fmt::format("Room {} is full of objects", _name));
    // For actor 1 the ids run from 10,001 to 19,999 and then start over; 20,000 would give Creator
    // 2. With fewer than 1,024 views and 9,999 ids, one is free.
    do _lastView = _lastView < first || _lastView + 1 >= first + ViewsPerPlayer - 1 ? first : _lastView + 1;
    while (_views.contains(_lastView));

    // A copy, because OnViewCreated may create another view and so move _lastView.
    ViewId id = _lastView;
    _client.Send(Packet(Kind::CreateView, id, templateName, pose.position, pose.rotation, data));
    _client.Tell(_client.OnViewCreated, AddView(id, templateName, pose, data, _me));
    return id;
}

void Room::DestroyView(ViewId view) {
    _client.Send(Packet(Kind::DestroyView, view));
    _client.RemoveView(*this, view);
}

void Room::SetOwner(ViewId id, int actor) {
    auto at = _views.find(id);
    if (at == _views.end() || at->second._owner == actor) return;
    View& view = at->second;
    int old = std::exchange(view._owner, actor);
    if (_client.Send(Packet(Kind::SetOwner, id, actor))) ++view._unconfirmed;
    _client.Tell(_client.OnOwnerChanged, view, actor, old);
}

bool Room::TakeOwner(int sender, View& view, int owner) {
    if (view._unconfirmed > 0 && (sender != _me || --view._unconfirmed > 0)) return false;
    // The owner was already set when the own change was sent, so the repeat that brings the count
    // to 0 finds it in place and returns false.
    return std::exchange(view._owner, owner) != owner;
}

void Room::Call(ViewId view, const String& method, const List<Value>& args, Receivers to) {
    _client.Send(Packet(Kind::Call, view, method, args));
    if (to == Receivers::All) _client.Tell(_client.OnCall, view, method, args, _me);
}

void Room::Stream(ViewId view, const StreamWriter& state) { _client.Send(Packet(Kind::Stream, view, state), false); }

} // namespace rooms
