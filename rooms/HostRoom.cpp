/*
 * Keeps the state of one room and tells its players of each change. A player's packet comes in
 * through Handle; most kinds are checked, put to the plug-in through Allows, applied and then
 * passed on by Repeat, while a refused change of state is answered with the present state, so that
 * the sender's copy can be put right. What the plug-in does itself skips Allows and goes out with
 * actor 0. A seat ties a player to a connection and outlives its loss, with a null visitor, until
 * the player returns or Tick removes it. _propertyBytes and _keptBytes must move with whatever
 * they count.
 */
#include "rooms/HostRoom.h"

#include "base/Clock.h"
#include "base/Log.h"

#include <chrono>

namespace rooms {

namespace {

constexpr double TickSeconds = 0.1;
constexpr double LongestTick = 0.5; // a host that stood still must not take that time from its matches

// Used when a view is added and when it is erased, so both must give the same number. The owner,
// which may change in between, is therefore no part of it.
size_t SizeOfView(const View& view) { return view.Template().Size() + Value(view.Data()).Size() + sizeof(Pose); }

} // namespace

// _lastActive is initialised from _tickedAt, so _tickedAt has to be declared before it. With that
// start, a new room counts as active from the beginning.
HostRoom::HostRoom(int64_t serial, const RoomRules& rules, const PropertyTable& properties)
    : _serial(serial), _rules(rules), _tickedAt(Clock::Seconds()), _lastActive(_tickedAt) {
    _name = rules.name;
    _maxPlayers = rules.maxPlayers;
    _propertyBytes = Growth(_properties, properties);
    Merge(_properties, properties);
}

// The visitors belong to the host and outlive the room; without this they would keep a dangling
// pointer and count as still being in a room.
HostRoom::~HostRoom() {
    for (Seat& seat : _seats)
        if (seat.visitor) seat.visitor->room = nullptr;
}

// --- For plug-ins

void HostRoom::SetProperties(const PropertyTable& changes) { Write(0, _properties, changes); }

void HostRoom::SetPlayerProperties(const Player& player, const PropertyTable& changes) {
    Write(player.Actor(), player.Properties(), changes);
}

void HostRoom::Write(int actor, const PropertyTable& table, const PropertyTable& changes) {
    // Sender 0 stands for the room itself, as does actor 0 for the table that is changed.
    Broadcast(Packet(Kind::SetProperties, 0, actor, changes));
    _propertyBytes += Growth(table, changes);
    Merge(table, changes);
}

void HostRoom::SetFlags(bool open, bool visible) {
    _open = open;
    _visible = visible;
    Broadcast(Packet(Kind::SetFlags, 0, open, visible));
}

void HostRoom::Raise(uint8_t code, const Value& content) {
    // The fields are those that TakeEvent reads: code, content, to all, cached. The last is false,
    // so whoever enters later does not get the event.
    Broadcast(Packet(Kind::Event, 0, code, content, true, false));
}

void HostRoom::RaiseTo(const Player& player, uint8_t code, const Value& content) {
    for (Seat& seat : _seats)
        if (seat.actor == player.Actor() && seat.visitor)
            Send(*seat.visitor, Packet(Kind::Event, 0, code, content, false, false));
}

void HostRoom::CreateView(ViewId id, const String& templateName, const Pose& pose, const List<Value>& data) {
    // The room's own views use the numbers from 1 to ViewsPerPlayer - 1, below those of the
    // players; see TakeNewView.
    if (id <= 0 || id >= ViewsPerPlayer || FindView(id))
        throw RangeError(fmt::format("View {} is no free view of the room", id));
    _keptBytes += SizeOfView(AddView(id, templateName, pose, data, 0));
    Broadcast(Packet(Kind::CreateView, 0, id, templateName, pose.position, pose.rotation, data));
}

void HostRoom::DestroyView(ViewId view) {
    if (!FindView(view)) return;
    EraseView(view);
    Broadcast(Packet(Kind::DestroyView, 0, view));
}

void HostRoom::EraseView(ViewId view) {
    // The size has to be read before the view is gone.
    _keptBytes -= SizeOfView(_views.at(view));
    _views.erase(view);
}

// Takes the player by value, because callers may pass a reference into the list from which
// RemovePlayer erases, and the plug-in still needs it at the end. A player who is gone already is
// ignored, so removing twice is harmless. Views go with their owner, not their creator: one that
// was given away stays. The plug-in is told last, when the seat, the byte counts and the master
// are settled.
void HostRoom::Remove(Player player) {
    if (!FindPlayer(player.Actor())) return;
    // Numbers are collected first, because DestroyView erases from _views.
    std::vector<ViewId> views;
    for (auto& [id, view] : _views)
        if (view.OwnerId() == player.Actor()) views.push_back(id);
    for (ViewId view : views) DestroyView(view);
    Broadcast(Packet(Kind::PlayerChanged, player.Actor(), PlayerChange::Left, player.Name(), PropertyTable()));

    auto seat = std::find_if(_seats.begin(), _seats.end(), [&](const Seat& s) { return s.actor == player.Actor(); });
    if (seat->visitor) seat->visitor->room = nullptr;
    _seats.erase(seat);
    // Growth from an empty table is the full size of the player's properties.
    _propertyBytes -= Growth(PropertyTable(), player.Properties());
    RemovePlayer(player.Actor());
    ChooseMaster();
    TellPlugin(player, PlayerChange::Left);
}

// --- Coming and going

void HostRoom::Enter(Visitor& visitor) {
    // The newcomer gets a place and a number before the snapshot, which contains both, and the
    // others hear of it afterwards. Numbers count up and are not given out again, so number 1
    // marks the one who created the room and becomes its first master. The plug-in comes last,
    // since it may remove the player at once.
    visitor.room = this;
    visitor.actor = ++_lastActor;
    Player player = AddPlayer(visitor.actor, visitor.name, true);
    _seats.push_back({visitor.actor, visitor.userId, &visitor, 0});
    bool created = _lastActor == 1;
    if (created) _master = 1;
    SendSnapshot(visitor, created);
    Broadcast(Packet(Kind::PlayerChanged, visitor.actor, PlayerChange::Joined, visitor.name, PropertyTable()),
              &visitor);
    ChooseMaster();
    TellPlugin(player, PlayerChange::Joined);
}

void HostRoom::Leave(Visitor& visitor) {
    for (Seat& seat : _seats)
        if (seat.visitor == &visitor) seat.visitor = nullptr; // it knows already
    visitor.room = nullptr;
    if (Player* player = FindPlayer(visitor.actor)) Remove(*player);
}

// Unlike Leave, this keeps the player and its views, but inactive, until keptUntil. With a
// playerTimeToLive of 0 the next Tick removes the player. Dividing by 1000.0 keeps fractions of a
// second.
void HostRoom::Lose(Visitor& visitor) {
    for (Seat& seat : _seats) {
        if (seat.visitor != &visitor) continue;
        seat.visitor = nullptr;
        seat.keptUntil = Clock::Seconds() + _rules.playerTimeToLive / 1000.0;
    }
    visitor.room = nullptr;
    if (Player* player = FindPlayer(visitor.actor)) SetActive(*player, false, nullptr);
}

HostRoom::Seat* HostRoom::FindSeat(const String& userId) {
    for (Seat& seat : _seats)
        if (seat.userId == userId) return &seat;
    return nullptr;
}

void HostRoom::Return(Visitor& visitor, Seat& seat) {
    seat.visitor = &visitor;
    visitor.room = this;
    visitor.actor = seat.actor;
    Player player = *FindPlayer(seat.actor);
    player._data->active = true; // as the snapshot should have it
    // Goes out before the others are told, and SetActive leaves the returning visitor out, since
    // its snapshot already shows it as active.
    SendSnapshot(visitor, false);
    SetActive(player, true, &visitor);
}

void HostRoom::SetActive(Player& changed, bool active, const Visitor* except) {
    // A copy, because the plug-in may remove the player from the list that the reference points
    // into.
    Player player = changed;
    player._data->active = active;
    PlayerChange change = active ? PlayerChange::Active : PlayerChange::Inactive;
    Broadcast(Packet(Kind::PlayerChanged, player.Actor(), change, player.Name(), PropertyTable()), except);
    ChooseMaster();
    TellPlugin(player, change);
}

void HostRoom::ChooseMaster() {
    const Player* master = FindPlayer(_master);
    // 0 means that no change is needed or possible: the master is active, or no successor was
    // found.
    int next = master && master->IsActive() ? 0 : NextMaster();
    if (next == 0) return; // nobody is there: the old one stays
    _master = next;
    Broadcast(Packet(Kind::Master, next));
}

void HostRoom::SendSnapshot(Visitor& visitor, bool created) {
    Value::Items players, views, events;
    for (const Player& player : _players)
        players.Add(Value::Items{player.Actor(), player.Name(), player.IsActive(), player.Properties()});
    for (auto& [id, view] : _views) {
        // A view is sent with the pose at which it was created, not where it is now, and with its
        // present owner, who may no longer be its creator.
        views.Add(Value::Items{id, view.Template(), view.Start().position, view.Start().rotation, view.Data(),
                               view.OwnerId()});
    }
    for (const CachedEvent& event : _events) events.Add(Value::Items{event.sender, event.code, event.content});
    Send(visitor, Packet(Kind::Joined, _name, visitor.actor, _master, created, _open, _visible, _maxPlayers,
                         _properties, players, views, events));
}

bool HostRoom::Tick() {
    double now = Clock::Seconds();
    // Copies, collected first, because Remove erases from _seats. If the plug-in removes one of
    // them in the meantime, Remove ignores it.
    std::vector<Player> gone;
    for (const Seat& seat : _seats) {
        if (seat.visitor)
            _lastActive = now;
        else if (now >= seat.keptUntil)
            gone.push_back(*FindPlayer(seat.actor));
    }
    for (const Player& player : gone) Remove(player);
    if (now - _tickedAt >= TickSeconds) {
        // std::exchange stores the new time and gives back the old. After a stall of 3 s the
        // plug-in is told 0.5; normally it is a little over 0.1.
        double seconds = std::min(now - std::exchange(_tickedAt, now), LongestTick);
        try {
            if (_plugin) _plugin->OnTick(seconds);
        } catch (const std::exception& error) {
            Log::Error("Room {}: the plug-in failed: {}", _name, error.what());
        }
    }
    // The time runs from when somebody was last connected, not from when the last seat went. If
    // players are kept for 10 s and empty rooms for 5 s, a room whose last player loses the
    // connection lives for 10 s and closes in the same Tick that removes the player.
    return !_seats.empty() || now - _lastActive < _rules.emptyTimeToLive / 1000.0;
}

PropertyTable HostRoom::Listed() const {
    PropertyTable listed;
    for (const String& key : _rules.listedKeys)
        if (const Value* value = _properties.Find(key)) listed.Set(key, *value);
    return listed;
}

// --- What players do

void HostRoom::Handle(Visitor& visitor, Message& message) {
    if (message.Kind() == Kind::Stream) return TakeStream(visitor, message);
    // A copy, so that it stays usable if the plug-in removes the player while the message is
    // handled.
    Player player = *FindPlayer(visitor.actor);
    switch (message.Kind()) {
    case Kind::SetName: player._data->name = visitor.name; return Repeat(visitor, message, false);
    case Kind::SetProperties: return TakeProperties(visitor, message, player);
    case Kind::SetFlags: {
        auto [open, visible] = message.Fields<bool, bool>();
        if (Allows({.kind = Kind::SetFlags, .from = player, .open = open, .visible = visible})) {
            _open = open;
            _visible = visible;
            return Repeat(visitor, message, true);
        }
        return Send(visitor, Packet(Kind::SetFlags, 0, _open, _visible));
    }
    case Kind::Event: return TakeEvent(visitor, message, player);
    case Kind::Call: return TakeCall(visitor, message, player);
    case Kind::CreateView: return TakeNewView(visitor, message, player);
    case Kind::DestroyView: return TakeDestroyView(visitor, message, player);
    case Kind::SetOwner: return TakeOwner(visitor, message, player);
    default: throw FormatError(fmt::format("Unknown kind {}", static_cast<int>(message.Kind())));
    }
}

// Without a plug-in everything is allowed; a plug-in that throws counts as refusing.
bool HostRoom::Allows(const Action& action) {
    bool allowed = true;
    try {
        allowed = !_plugin || _plugin->Allows(action);
    } catch (const std::exception& error) {
        Log::Error("Room {}: the plug-in failed: {}", _name, error.what());
        allowed = false;
    }
    if (!allowed && action.kind != Kind::SetFlags) { // a countdown may keep its room open longer than clients would
        Log::Warning("Room {}: refused kind {} of player {} (view {}, code {}, \"{}\")", _name,
                     static_cast<int>(action.kind), action.from.Actor(), action.view, action.code, action.name);
    }
    return allowed;
}

void HostRoom::TakeProperties(Visitor& from, Message& message, Player& player) {
    auto [actor, changes] = message.Fields<int, PropertyTable>();
    const Player* target = actor ? FindPlayer(actor) : nullptr;
    if (actor && !target) return; // left a moment ago
    const PropertyTable& table = target ? target->Properties() : _properties;
    int64_t growth = Growth(table, changes);
    // The room and its players share one limit. A change that does not grow the tables passes even
    // when the limit is reached, so that space can be freed.
    bool fits = growth <= 0 || _propertyBytes + growth <= static_cast<int64_t>(MaxPropertyBytes);
    if (!fits) Log::Warning("Room {}: no room for the properties of player {}", _name, from.actor);
    if (fits && Allows({.kind = Kind::SetProperties, .from = player, .actor = actor, .changes = changes})) {
        _propertyBytes += growth;
        Merge(table, changes);
        return Repeat(from, message, true);
    }
    // Sends back the present values of just the keys that were to change. If the room has score 3
    // and no hat, a refused {score: 5, hat: 1} is answered with {score: 3, hat: null}.
    PropertyTable present;
    for (const auto& [key, value] : changes) present.Set(key, table.GetOr(key, nullptr));
    Send(from, Packet(Kind::SetProperties, from.actor, actor, present));
}

void HostRoom::TakeEvent(Visitor& from, Message& message, Player& player) {
    auto [code, content, toAll, cached] = message.Fields<uint8_t, Value, bool, bool>();
    if (!Allows({.kind = Kind::Event, .from = player, .code = code, .content = content})) return;
    try {
        // When the plug-in returns true, the event ends here: it is neither kept nor passed on.
        // The same goes for one on which it throws.
        if (_plugin && _plugin->OnEvent(player, code, content)) return;
    } catch (const std::exception& error) {
        Log::Error("Room {}: the plug-in failed: {}", _name, error.what());
        return;
    }
    if (from.room != this) return; // the plug-in removed it
    if (cached) {
        size_t size = content.Size();
        if (_events.size() < MaxCachedEvents && _keptBytes + size <= MaxKeptBytes) {
            _keptBytes += size;
            _events.push_back({from.actor, code, content});
        } else {
            // The event is still passed on below; only those who enter later will miss it.
            Log::Warning("Room {}: cannot keep more events", _name);
        }
    }
    Repeat(from, message, toAll);
}

void HostRoom::TakeCall(Visitor& from, Message& message, Player& player) {
    auto [view, method, args] = message.Fields<ViewId, String, List<Value>>();
    if (!HolderOf(view)) return; // destroyed a moment ago
    // One infinite or NaN argument stops the whole call before it reaches the plug-in or the other
    // players.
    if (!std::ranges::all_of(args, &Value::IsFinite))
        return Log::Warning("Room {}: player {} calls {} with no number", _name, from.actor, method);
    if (Allows({.kind = Kind::Call, .from = player, .view = view, .name = method, .args = args}))
        Repeat(from, message, false);
}

void HostRoom::TakeNewView(Visitor& from, Message& message, Player& player) {
    auto [id, templateName, position, rotation, data] = message.Fields<ViewId, String, Vec3, Quat, List<Value>>();
    Pose pose{position, rotation};
    // The number itself must show who made the view. Were ViewsPerPlayer 1'000, player 3 could use
    // 3001 to 3999, since 3001 / 1'000 is 3; 3000 is shut out by the remainder.
    bool valid = id / ViewsPerPlayer == from.actor && id % ViewsPerPlayer != 0 && !FindView(id) &&
                 position.IsFinite() && rotation.IsFinite() && !templateName.IsNull() && _views.size() < MaxViews;
    size_t size = message.RawFields().size();
    if (!valid || _keptBytes + size > MaxKeptBytes)
        Log::Warning("Room {}: player {} cannot create view {}", _name, from.actor, id);
    else if (Allows({.kind = Kind::CreateView, .from = player, .view = id, .name = templateName, .args = data})) {
        _keptBytes += SizeOfView(AddView(id, templateName, pose, data, from.actor));
        return Repeat(from, message, false);
    }
    // Tells the sender to drop the view it could not create. If the number is taken, nothing is
    // sent, or the sender would drop the view that rightly has it.
    if (!FindView(id)) Send(from, Packet(Kind::DestroyView, 0, id));
}

void HostRoom::TakeDestroyView(Visitor& from, Message& message, Player& player) {
    auto [id] = message.Fields<ViewId>();
    const View* view = FindView(id);
    if (!view) return;
    bool may = HolderOf(id)->Actor() == from.actor || view->Creator() == from.actor || _master == from.actor;
    if (may && Allows({.kind = Kind::DestroyView, .from = player, .view = id})) {
        EraseView(id);
        return Repeat(from, message, false);
    }
    Log::Warning("Room {}: player {} may not destroy view {}", _name, from.actor, id);
    const Pose& start = view->Start();
    // Gives the view back to a sender that may already have destroyed its copy. CreateView carries
    // no owner, so SetOwner has to follow it.
    Send(from, Packet(Kind::CreateView, 0, id, view->Template(), start.position, start.rotation, view->Data()));
    Send(from, Packet(Kind::SetOwner, 0, id, view->OwnerId()));
}

void HostRoom::TakeOwner(Visitor& from, Message& message, Player& player) {
    auto [id, actor] = message.Fields<ViewId, int>();
    auto at = _views.find(id);
    if (at == _views.end()) return;
    View& view = at->second;
    // The owner, the creator and the master may give a view away. Besides, a view made by the room
    // may be returned to it by anybody: if player 2 holds one, player 3 may set its owner to 0,
    // but not to 3 unless player 3 is the master.
    bool may = view.OwnerId() == from.actor || view.Creator() == from.actor || _master == from.actor ||
               (view.Creator() == 0 && actor == 0);
    if (may && (actor == 0 || FindPlayer(actor)) &&
        Allows({.kind = Kind::SetOwner, .from = player, .actor = actor, .view = id})) {
        view._owner = actor;
        return Repeat(from, message, true);
    }
    Log::Warning("Room {}: player {} may not give view {} to {}", _name, from.actor, id, actor);
    Send(from, Packet(Kind::SetOwner, from.actor, id, view.OwnerId()));
}

void HostRoom::TakeStream(Visitor& from, Message& message) {
    auto id = message.Take<ViewId>();
    const Player* holder = HolderOf(id);
    bool sound = StreamReader(message.Reader()).IsSound();
    // States are taken from the view's holder alone. Others are dropped without an answer, and the
    // plug-in is not asked.
    if (!sound || !holder || holder->Actor() != from.actor) return;
    PacketPtr state = MakePacket(Packet(Kind::Stream, from.actor, message.Count(), message.RawFields()).Bytes(), false);
    // Counts the states of each view, so that every link can decide by the number whether it takes
    // this one.
    uint32_t number = _statesSent[id]++;
    for (Seat& seat : _seats)
        if (seat.visitor && seat.visitor != &from && seat.visitor->link.TakesState(number))
            seat.visitor->link.Send(*state);
}

// --- Sending

void HostRoom::Repeat(Visitor& from, const Message& message, bool toAll) {
    // The fields go on as they came, but the sender's number is the one the host knows, not one
    // that the message claims.
    Broadcast(Packet(message.Kind(), from.actor, message.Count(), message.RawFields()), toAll ? nullptr : &from);
}

void HostRoom::Broadcast(const Packet& packet, const Visitor* except) {
    // The packet is built once and shared. Seats without a connection are passed over; their
    // players get a snapshot when they return.
    PacketPtr shared = MakePacket(packet.Bytes(), true);
    for (Seat& seat : _seats)
        if (seat.visitor && seat.visitor != except) seat.visitor->link.Send(*shared);
}

void HostRoom::Send(Visitor& visitor, const Packet& packet) { visitor.link.Send(*MakePacket(packet.Bytes(), true)); }

// Callers make this their last step, because the plug-in may change the room or remove players
// from within. If it throws, the change stands and the room goes on.
void HostRoom::TellPlugin(Player player, PlayerChange change) {
    try {
        if (_plugin) _plugin->OnPlayer(player, change);
    } catch (const std::exception& error) {
        Log::Error("Room {}: the plug-in failed: {}", _name, error.what());
    }
}

// Has to run before the changes are merged, as it compares with the old values. With a key of size
// 1 and an old value of size 4, a new value of size 10 gives -5 + 11 = 6, and null, which removes
// the key, gives -5. Null for a key that is not there gives 0.
int64_t HostRoom::Growth(const PropertyTable& table, const PropertyTable& changes) {
    int64_t growth = 0;
    for (const auto& [key, value] : changes) {
        const Value* old = table.Find(key);
        if (old) growth -= static_cast<int64_t>(key.Size() + old->Size());
        if (!value.IsNull()) growth += static_cast<int64_t>(key.Size() + value.Size());
    }
    return growth;
}

} // namespace rooms
