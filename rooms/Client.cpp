#include "rooms/Client.h"

#include "rooms/Network.h"

namespace rooms {

Client::Client() = default;
Client::~Client() = default;

// --- Connection

void Client::Connect(const String& host, uint16_t port, const String& gameVersion, const String& userId) {
    _offline = false;
    _server = {host, port, gameVersion, userId};
    _rejoining = false;
    _placeKept = false;
    Open();
}

void Client::Open() {
    if (!_network) _network = std::make_unique<Network>();
    _hostHasEnded = false;
    _network->Connect(_server.host, _server.port);
    _state = State::Connecting;
}

void Client::Disconnect() {
    if (_state == State::Disconnected) return;
    if (_network) _network->Disconnect();
    _state = State::Disconnected;
    Later([this] { Tell(OnDisconnected); });
}

bool Client::ReconnectAndRejoin() {
    if (_offline || !_placeKept) return false;
    _rejoining = true;
    Open();
    return true;
}

void Client::SetOffline(bool offline) {
    if (offline == _offline && (!offline || _state != State::Disconnected)) return;
    Disconnect();
    _offline = offline;
    _placeKept = false;
    if (!offline) return;
    _state = State::Connected;
    Later([this] { Tell(OnConnected); });
}

void Client::SetName(const String& name) {
    _name = name;
    if (_offline || _state == State::Connected || _state == State::InRoom) {
        if (_network && !_offline) _network->Send(MakePacket(Packet(Kind::SetName, name).Bytes(), true));
        if (Room* room = CurrentRoom()) room->Me()._data->name = name;
    }
}

void Client::SetPaused(bool paused) {
    if (_network) _network->EndAfter(paused ? static_cast<uint32_t>(std::max(1, BackgroundTimeout)) : 0);
}

int Client::SilenceMs() const { return _offline || !_network ? 0 : _network->SilenceMs(); }

// --- Finding a room

void Client::Ask(JoinRequest request, const Packet& packet) {
    if (_state == State::Connected && !_offline)
        _network->Send(MakePacket(packet.Bytes(), true));
    else
        Later([this, request] { Tell(OnJoinFailed, request, _offline ? "no_match" : "not_connected"); });
}

void Client::JoinRandom(const String& lobby, const String& filter, int maxPlayers) {
    Ask(JoinRequest::Random, Packet(Kind::JoinRandom, lobby, filter, maxPlayers));
}

void Client::Join(const String& room) { Ask(JoinRequest::ByName, Packet(Kind::Join, room)); }

void Client::Create(const RoomOptions& options) {
    if (!_offline) {
        return Ask(JoinRequest::Create,
                   Packet(Kind::Create, options.name, options.lobby, options.maxPlayers, options.playerTimeToLive,
                          options.emptyTimeToLive, options.plugin, options.properties, options.listedKeys));
    }
    Room& room = NewRoom(options.name.IsNullOrEmpty() ? Guid::NewGuid().ToString() : options.name, 1);
    room._maxPlayers = options.maxPlayers;
    room._master = 1;
    room.AddPlayer(1, _name, true);
    RoomState::Merge(room._properties, options.properties);
    _state = State::InRoom;
    LaterInRoom([this] { Tell(OnRoomCreated); });
    LaterInRoom([this] { Tell(OnJoined); });
}

void Client::Leave() {
    if (_state != State::InRoom) return;
    Send(Packet(Kind::Leave));
    _state = State::Connected;
    _placeKept = false;
    Later([this] { Tell(OnLeft); });
}

void Client::WatchLobby(const String& lobby) {
    if (_state == State::Connected && !_offline)
        _network->Send(MakePacket(Packet(Kind::WatchLobby, lobby).Bytes(), true));
}

Room& Client::NewRoom(const String& name, int me) {
    _roomBefore = std::move(_room);
    _room.reset(new Room(*this));
    _room->_name = name;
    _room->_me = me;
    return *_room;
}

// --- Taking in what happened

void Client::RunQueue(bool run) {
    _running = run;
    if (_network) _network->KeepStreams(run);
}

void Client::Dispatch() {
    // Reports that a handler causes wait for the next frame, since some listen only after asking.
    size_t due = _reports.size();
    while (_running) {
        if (due > 0) {
            --due;
            auto report = std::move(_reports.front());
            _reports.pop_front();
            report();
            continue;
        }
        std::optional<Arrival> arrival = _offline || !_network ? std::nullopt : _network->Take();
        if (!arrival) return;
        Handle(*arrival);
        due = _reports.size(); // the rest of what arrived comes before the next packet
    }
}

void Client::LaterInRoom(std::function<void()> report) {
    Later([this, room = _room.get(), report = std::move(report)] {
        if (CurrentRoom() == room) report();
    });
}

void Client::Handle(Arrival& arrival) {
    if (_state == State::Disconnected) return;
    switch (arrival.kind) {
    case Arrival::Kind::Connected:
        _network->Send(MakePacket(Packet(Kind::Hello, _server.gameVersion, _server.userId).Bytes(), true));
        _network->Send(MakePacket(Packet(Kind::SetName, _name).Bytes(), true));
        return;
    case Arrival::Kind::Failed: _state = State::Disconnected; return Tell(OnConnectFailed, "no_answer");
    case Arrival::Kind::Ended: _hostHasEnded = true; [[fallthrough]];
    case Arrival::Kind::Lost: return Lose(State::Disconnected, OnDisconnected);
    case Arrival::Kind::Packet: return HandlePacket(BytesOf(*arrival.packet));
    }
}

void Client::HandlePacket(std::span<const uint8_t> packet) {
    try {
        HandleMessage(Message(packet));
    } catch (const Error& error) {
        Log::Error("The room host sent a broken packet: {}", error.what());
        _network->Disconnect();
        Lose(State::Disconnected, OnDisconnected);
    }
}

void Client::Lose(State state, const Event<>& report) {
    _state = state;
    Tell(report);
}

void Client::HandleMessage(Message message) {
    switch (message.Kind()) {
    case Kind::Welcome: return TakeWelcome(message);
    case Kind::Failed: return TakeFailed(message);
    case Kind::Rooms: return TakeRoomList(message);
    case Kind::Joined: return TakeJoined(message);
    default: break;
    }
    if (_state != State::InRoom) return; // still on its way when we left
    switch (message.Kind()) {
    case Kind::PlayerChanged: return TakePlayerChange(message);
    case Kind::Master: return TakeMaster(std::get<0>(message.Fields<int>()));
    default: return HandleRepeated(message);
    }
}

void Client::TakeWelcome(Message& message) {
    auto [accepted, reason] = message.Fields<bool, String>();
    if (!accepted) {
        _network->Disconnect();
        _state = State::Disconnected;
        return Tell(OnConnectFailed, reason);
    }
    _state = State::Connected;
    if (_rejoining)
        Ask(JoinRequest::Rejoin, Packet(Kind::Rejoin, _room->Name()));
    else
        Tell(OnConnected);
}

void Client::TakeFailed(Message& message) {
    auto [kind, reason] = message.Fields<Kind, String>();
    if (kind < Kind::JoinRandom || kind > Kind::Rejoin) throw FormatError("No such request");
    auto request = static_cast<JoinRequest>(static_cast<int>(kind) - static_cast<int>(Kind::JoinRandom));
    if (request == JoinRequest::Rejoin) _placeKept = _rejoining = false;
    Tell(OnJoinFailed, request, reason);
}

void Client::TakeRoomList(Message& message) {
    List<RoomInfo> rooms;
    message.TakeEach(4, [&] {
        RoomInfo room{message.Take<String>(), message.Take<bool>(), message.Take<int>(), message.Take<PropertyTable>()};
        rooms.Add(std::move(room));
    });
    Tell(OnRoomList, rooms);
}

// --- Entering a room

void Client::TakeJoined(Message& message) {
    auto name = message.Take<String>();
    int me = message.Take<int>();
    bool back = std::exchange(_rejoining, false) && _room && _room->_name == name && _room->_me == me;
    Room& room = back ? *_room : NewRoom(name, me);
    int master = message.Take<int>();
    bool created = message.Take<bool>();
    room._open = message.Take<bool>();
    room._visible = message.Take<bool>();
    room._maxPlayers = message.Take<int>();
    room._properties.Clear();
    RoomState::Merge(room._properties, message.Take<PropertyTable>());
    room._unconfirmed.clear();

    _state = State::InRoom;
    _placeKept = true;
    if (!back) room._master = master;
    if (created) LaterInRoom([this] { Tell(OnRoomCreated); });
    LaterInRoom([this] { Tell(OnJoined); });
    TakePlayers(message);
    LaterInRoom([this, master] { TakeMaster(master); });
    TakeViews(message);
    TakeCachedEvents(message);
}

// Whoever comes back keeps its handles to players, and hears only of those who came or went meanwhile.
void Client::TakePlayers(Message& message) {
    Room& room = *_room;
    bool first = room._players.IsEmpty();
    List<Player> gone = room._players.Copy();
    message.TakeEach(4, [&] {
        int actor = message.Take<int>();
        auto name = message.Take<String>();
        bool active = message.Take<bool>();
        Player* known = room.FindPlayer(actor);
        Player player = known ? *known : room.AddPlayer(actor, name, active);
        player._data->name = name;
        player._data->active = active;
        player._data->properties.Clear();
        RoomState::Merge(player._data->properties, message.Take<PropertyTable>());
        gone.Remove(player);
        if (!known && !first) LaterInRoom([this, player]() mutable { Tell(OnPlayerJoined, player); });
    });
    for (Player player : gone) {
        room.RemovePlayer(player.Actor());
        LaterInRoom([this, player]() mutable { Tell(OnPlayerLeft, player); });
    }
    if (!room.FindPlayer(room._me)) throw FormatError("A room without us");
}

void Client::TakeViews(Message& message) {
    std::map<ViewId, View> gone = _room->_views;
    message.TakeEach(6, [&] {
        auto id = message.Take<ViewId>();
        auto templateName = message.Take<String>();
        Pose pose{message.Take<Vec3>(), message.Take<Quat>()};
        auto data = message.Take<List<Value>>();
        int owner = message.Take<int>();
        if (gone.erase(id) > 0) _room->_views[id]._unconfirmed = 0;
        LaterInRoom([=, this] {
            if (_room->FindView(id))
                ChangeOwner(0, id, owner);
            else
                AddView(id, templateName, pose, data, owner);
        });
    });
    for (auto& [id, view] : gone) LaterInRoom([this, id = id] { RemoveView(*_room, id); });
}

void Client::TakeCachedEvents(Message& message) {
    message.TakeEach(3, [&] {
        int sender = message.Take<int>();
        auto code = message.Take<uint8_t>();
        LaterInRoom([this, sender, code, content = message.Take<Value>()] { Tell(OnEvent, code, content, sender); });
    });
}

// --- Life in a room

void Client::TakePlayerChange(Message& message) {
    auto [actor, change, name, properties] = message.Fields<int, PlayerChange, String, PropertyTable>();
    Room& room = *_room;
    if (change == PlayerChange::Joined) {
        Player player = room.AddPlayer(actor, name, true);
        RoomState::Merge(player.Properties(), properties);
        return Tell(OnPlayerJoined, player);
    }
    Player* found = room.FindPlayer(actor);
    if (!found) throw FormatError(fmt::format("Player {} is unknown", actor));
    Player player = *found;
    if (change != PlayerChange::Left) {
        player._data->active = change == PlayerChange::Active;
        return Tell(OnActivityChanged, player);
    }
    if (actor == room._me) { // the host removed us
        _placeKept = false;
        return Lose(State::Connected, OnLeft);
    }
    room.RemovePlayer(actor);
    std::erase_if(room._unconfirmed, [actor = actor](const Room::Unconfirmed& write) { return write.actor == actor; });
    Tell(OnPlayerLeft, player);
}

void Client::TakeMaster(int actor) {
    if (std::exchange(_room->_master, actor) == actor) return;
    if (Player* master = _room->FindPlayer(actor)) Tell(OnMasterChanged, *master);
}

void Client::HandleRepeated(Message& message) {
    Room& room = *_room;
    switch (message.Kind()) {
    case Kind::SetName: {
        auto [sender, name] = message.Fields<int, String>();
        if (Player* player = room.FindPlayer(sender)) player->_data->name = name;
        return;
    }
    case Kind::SetProperties: {
        auto [sender, actor, changes] = message.Fields<int, int, PropertyTable>();
        return TakeProperties(sender, actor, changes);
    }
    case Kind::SetFlags: {
        auto [sender, open, visible] = message.Fields<int, bool, bool>();
        room._open = open;
        room._visible = visible;
        return;
    }
    case Kind::Event: {
        auto [sender, code, content, toAll, cached] = message.Fields<int, uint8_t, Value, bool, bool>();
        return Tell(OnEvent, code, content, sender);
    }
    case Kind::Call: {
        auto [sender, view, method, args] = message.Fields<int, ViewId, String, List<Value>>();
        return Tell(OnCall, view, method, args, sender);
    }
    case Kind::CreateView: {
        auto [sender, id, templateName, position, rotation, data] =
            message.Fields<int, ViewId, String, Vec3, Quat, List<Value>>();
        return AddView(id, templateName, {position, rotation}, data, id / ViewsPerPlayer);
    }
    case Kind::DestroyView: return RemoveView(room, std::get<1>(message.Fields<int, ViewId>()));
    case Kind::SetOwner: {
        auto [sender, view, owner] = message.Fields<int, ViewId, int>();
        return ChangeOwner(sender, view, owner);
    }
    case Kind::Stream: {
        int sender = message.Take<int>();
        auto view = message.Take<ViewId>();
        if (room.IsMine(view) || sender == room._me) return; // the last ones of whom it belonged to before
        StreamReader state(message.Reader());
        return Tell(OnStream, view, state);
    }
    default: throw FormatError(fmt::format("Unknown kind {}", static_cast<int>(message.Kind())));
    }
}

void Client::TakeProperties(int sender, int actor, const PropertyTable& changes) {
    PropertyTable taken = _room->TakeProperties(sender, actor, changes);
    if (taken.Count() == 0) return;
    if (actor == 0)
        Tell(OnRoomPropertiesChanged, taken);
    else if (Player* player = _room->FindPlayer(actor))
        Tell(OnPlayerPropertiesChanged, *player, taken);
}

void Client::AddView(ViewId id, const String& templateName, const Pose& pose, const List<Value>& data, int owner) {
    Tell(OnViewCreated, _room->AddView(id, templateName, pose, data, owner));
}

void Client::ChangeOwner(int sender, ViewId id, int owner) {
    auto at = _room->_views.find(id);
    if (at == _room->_views.end()) return;
    int old = at->second._owner;
    if (_room->TakeOwner(sender, at->second, owner)) Tell(OnOwnerChanged, at->second, owner, old);
}

// --- For Room

bool Client::Send(const Packet& packet, bool reliable) {
    if (packet.Bytes().size() > MaxClientPacket)
        throw RangeError(fmt::format("A room message of {} bytes", packet.Bytes().size()));
    if (_offline || _state != State::InRoom) return false;
    _network->Send(MakePacket(packet.Bytes(), reliable));
    return true;
}

void Client::RemoveView(Room& room, ViewId id) {
    auto node = room._views.extract(id);
    if (node) Tell(OnViewDestroyed, node.mapped());
}

void Client::ReportProperties(int actor, const PropertyTable& changes) {
    LaterInRoom([this, actor, changes = changes.Copy()] {
        if (actor == 0)
            Tell(OnRoomPropertiesChanged, changes);
        else if (Player* player = _room->FindPlayer(actor))
            Tell(OnPlayerPropertiesChanged, *player, changes);
    });
}

} // namespace rooms
