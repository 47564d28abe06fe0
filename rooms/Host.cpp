/*
 * Runs the host from one call, Serve: it takes in ENet events, queues packets and handles them in
 * order, answers searches, ends silent or unwanted connections, ticks the rooms and sends lobby
 * lists. Admit turns a connection into a Visitor and a guest of _door, Greet gives it a user id,
 * and only then may it ask for rooms. Rooms and searches hold plain pointers to visitors, so End
 * unlinks a visitor there before destroying it. An exception thrown while a packet is handled ends
 * the connection that sent it.
 */
#include "rooms/Host.h"

#include "base/Clock.h"
#include "base/Guid.h"
#include "base/Log.h"
#include "rooms/HostRoom.h"

namespace rooms {

namespace {

constexpr int MaxRoomPlayers = 8;
constexpr int MaxTimeToLive = 300'000; // ms
constexpr size_t MaxNameLength = 1'000;
constexpr int MaxRequests = 30; // for rooms and their lists, a second: each costs the host far more than who asks
constexpr uint32_t RoomListPause = 1'000; // ms
constexpr uint32_t MakingTime = 1'000;    // ms that others wait for a room that somebody is about to make
constexpr uint32_t RoundLimit = 20;       // ms for taking in packets, so that a flood cannot stop the plug-ins' clocks

String AddressOf(const ENetPeer& peer) {
    char text[64] = {};
    enet_address_get_host_ip(&peer.address, text, sizeof text);
    return text;
}

} // namespace

// Null when the player has no seat here or has lost the connection. The rooms:: is needed because
// the member's own name hides the free function.
String HostRoom::AddressOf(const Player& player) const {
    for (const Seat& seat : _seats)
        if (seat.actor == player.Actor() && seat.visitor) return rooms::AddressOf(*seat.visitor->link.Peer());
    return nullptr;
}

Host::Host(const HostOptions& options) : _options(options), _door(static_cast<size_t>(options.connections)) {
    ENetAddress address{};
    address.port = options.port;
    if (enet_address_set_host_ip(&address, options.address.CStr()) < 0)
        throw Error(fmt::format("{} is no address", options.address));
    _socket = OpenSocket(&address, static_cast<size_t>(options.connections));
    // ENet counts a peer's received but undelivered bytes against this, so that one peer cannot
    // pile up packets without limit.
    _socket->maximumWaitingData = 4 * MaxClientPacket;
}

// Rooms go while the visitors still exist, because ~HostRoom writes to the visitors in its seats.
// The socket goes last, since it owns the peers that the visitors' links use.
Host::~Host() {
    for (auto& [peer, visitor] : _visitors) enet_peer_disconnect_now(peer, HostEnds);
    _rooms.clear();
    enet_host_destroy(_socket);
}

uint16_t Host::Port() const { return _socket->address.port; }

// Everything that is there is taken in before any of it is handled: so a full host sends each client one datagram a
// round instead of one for every message.
void Host::Serve() {
    ENetEvent event;
    // The limit is tested only between calls of Receive; what ENet has queued by then is drained
    // by the inner loop whatever the time. The unsigned difference stays right when the
    // millisecond counter wraps.
    for (uint32_t begin = Clock::Milliseconds(); Clock::Milliseconds() - begin < RoundLimit && Receive(event);) {
        do {
            if (event.type == ENET_EVENT_TYPE_RECEIVE) {
                _arrived.push_back({event.peer, event.channelID, PacketPtr(event.packet)});
            } else {
                // Must come before either branch: End destroys the visitor, whose packets would
                // then be skipped, and ENet reuses peers, so after Admit an old packet could pass
                // for one of the newcomer.
                HandlePackets(); // of whoever is gone now
                if (event.type == ENET_EVENT_TYPE_CONNECT)
                    Admit(event.peer, event.data);
                else
                    End(event.peer);
            }
        } while (enet_host_check_events(_socket, &event) > 0);
    }
    HandlePackets();
    AnswerSearches();
    WatchConnections();
    TickRooms();
    SendRoomLists();
    enet_host_flush(_socket);
}

// Clients may send less at once than the host: a snapshot of a room is large.
bool Host::Receive(ENetEvent& event) {
    // ENet applies this limit to incoming and outgoing packets alike, so the lower one holds just
    // while receiving. Left in place, it would make ENet refuse to send a larger snapshot.
    _socket->maximumPacketSize = MaxClientPacket;
    bool any = enet_host_service(_socket, &event, 0) > 0;
    _socket->maximumPacketSize = ENET_HOST_DEFAULT_MAXIMUM_PACKET_SIZE;
    return any;
}

// --- Connections

Visitor* Host::FindVisitor(ENetPeer* peer) const {
    auto found = _visitors.find(peer);
    return found == _visitors.end() ? nullptr : found->second.get();
}

void Host::HandlePackets() {
    for (ArrivedPacket& arrived : _arrived) {
        Visitor* visitor = FindVisitor(arrived.peer);
        if (!visitor) continue;
        try {
            HandlePacket(*visitor, BytesOf(*arrived.packet), arrived.channel);
        } catch (const std::exception& error) {
            Log::Warning("Ended the connection from {}: {}", AddressOf(*arrived.peer), error.what());
            End(arrived.peer);
        }
    }
    _arrived.clear();
}

void Host::Admit(ENetPeer* peer, uint32_t protocol) {
    if (protocol == ProtocolNumber) {
        _visitors[peer] = std::make_unique<Visitor>(peer);
        _door.Enter(peer, AddressOf(*peer));
        return;
    }
    Log::Warning("Refused a connection from {} with protocol {}", AddressOf(*peer), protocol);
    enet_peer_disconnect_now(peer, 0);
}

// Lose needs the living visitor, and searches are matched through visitor->link, so both steps
// come before _visitors.erase. A peer without a visitor, such as one that Greet refused, may be
// passed too; ENet ignores the disconnect if the peer is already disconnected.
void Host::End(ENetPeer* peer) {
    if (Visitor* visitor = FindVisitor(peer); visitor && visitor->room) visitor->room->Lose(*visitor);
    std::erase_if(_searches, [peer](const Search& one) { return one.visitor->link.Peer() == peer; });
    _visitors.erase(peer);
    _door.Leave(peer);
    enet_peer_disconnect_now(peer, 0);
}

void Host::WatchConnections() {
    uint32_t now = Clock::Milliseconds();
    // Collected first, because End erases from _visitors and would break the loop over it.
    std::vector<ENetPeer*> silent;
    for (auto& [peer, visitor] : _visitors) {
        visitor->link.Watch(now);
        if (visitor->link.Silence(now) >= SilenceLimit) silent.push_back(peer);
    }
    for (ENetPeer* peer : silent) End(peer);
    for (void* stranger : _door.TurnOut()) End(static_cast<ENetPeer*>(stranger));
}

void Host::HandlePacket(Visitor& visitor, std::span<const uint8_t> packet, int channel) {
    Message message(packet);
    Kind kind = message.Kind();
    // A null userId means not yet greeted, so a first packet other than Hello throws, and so does
    // a second Hello.
    if (visitor.userId.IsNull() != (kind == Kind::Hello)) throw FormatError("A greeting comes first, and once");
    if ((kind == Kind::Stream) != (channel == StreamChannel)) throw FormatError("A packet on the wrong channel");
    // Relies on the order of the Kind values: requests that are to be counted must lie between
    // WatchLobby and Rejoin.
    if (kind >= Kind::WatchLobby && kind <= Kind::Rejoin) CountRequest(visitor);
    switch (kind) {
    case Kind::Hello: return Greet(visitor, message);
    case Kind::WatchLobby:
        visitor.lobby = std::get<0>(message.Fields<String>());
        // With the last list forgotten, the comparison in SendRoomList cannot hold back the first
        // list of the new lobby.
        visitor.roomList.clear();
        return SendRoomList(visitor);
    case Kind::JoinRandom: return JoinRandom(visitor, message);
    case Kind::Join: return Join(visitor, message);
    case Kind::Create: return Create(visitor, message);
    case Kind::Rejoin: return Rejoin(visitor, message);
    case Kind::Leave:
        message.Fields<>();
        if (visitor.room) visitor.room->Leave(visitor);
        return;
    case Kind::SetName: {
        // Read through a second Message, so that the first reaches the room with its fields
        // unread.
        auto [name] = Message(packet).Fields<String>();
        if (name.IsNull() || name.Size() > MaxNameLength) throw FormatError("No valid nickname");
        visitor.name = name;
        break;
    }
    default:
        if (!IsRepeated(kind)) throw FormatError(fmt::format("Unknown kind {}", static_cast<int>(kind)));
    }
    if (visitor.room) visitor.room->Handle(visitor, message); // else it was removed a moment ago
}

// A window of one second starts with the first request after the previous window ran out. Thirty
// requests within it pass; the thirty-first throws, and HandlePackets ends the connection.
void Host::CountRequest(Visitor& visitor) {
    uint32_t now = Clock::Milliseconds();
    if (now - visitor.countedSince >= 1'000) {
        visitor.countedSince = now;
        visitor.requests = 0;
    }
    if (++visitor.requests > MaxRequests) throw FormatError("Too many requests for rooms");
}

void Host::Greet(Visitor& visitor, Message& message) {
    auto [gameVersion, userId] = message.Fields<String, String>();
    if (userId.IsNullOrEmpty()) throw FormatError("No user id");
    ENetPeer* peer = visitor.link.Peer();
    bool admitted = !_options.admits || _options.admits(AddressOf(*peer));
    visitor.link.Send(*MakePacket(Packet(Kind::Welcome, admitted, admitted ? "" : "refused").Bytes(), true));
    if (admitted) {
        visitor.userId = userId;
        _door.LogIn(peer);
        return;
    }
    Log::Warning("Refused {}", AddressOf(*peer));
    enet_peer_disconnect_later(peer, 0); // if it never answers, the doorkeeper ends it
    // Destroys the visitor, so it must not be touched from here on. No room or search can point to
    // it, since both need a greeting first; _door still knows the peer as a stranger.
    _visitors.erase(peer);
}

// --- Finding a room

HostRoom* Host::FindRoom(const String& name) const {
    for (auto& room : _rooms)
        if (room->Name() == name) return room.get();
    return nullptr;
}

void Host::Refuse(Visitor& visitor, Kind request, const char* reason) {
    visitor.link.Send(*MakePacket(Packet(Kind::Failed, request, reason).Bytes(), true));
}

// A visitor has one search at most: a new one replaces the old, even one that was refused a moment
// ago. A filter that cannot be read is answered with a refusal, so the connection survives.
void Host::JoinRandom(Visitor& visitor, Message& message) {
    auto [lobby, filter, maxPlayers] = message.Fields<String, String, int>();
    if (visitor.room) return Refuse(visitor, Kind::JoinRandom, "refused");
    std::erase_if(_searches, [&](const Search& one) { return one.visitor == &visitor; });
    try {
        _searches.push_back({&visitor, lobby, LobbyFilter(filter), maxPlayers});
    } catch (const FormatError& error) {
        Log::Warning("{}", error.what());
        return Refuse(visitor, Kind::JoinRandom, "refused");
    }
    AnswerSearches();
}

// The next in turn, or else the oldest.
HostRoom* Host::FindMatch(const Search& search) const {
    // Rooms stand in order of rising serial. With fitting rooms 1, 2 and 3 and _lastMatched 2,
    // room 3 is returned; with _lastMatched 3 the loop runs out and the first match, room 1, is
    // used. So searches spread over the rooms.
    HostRoom* match = nullptr;
    for (auto& room : _rooms) {
        if (room->_rules.lobby != search.lobby || !room->IsVisible() || !room->TakesPlayers()) continue;
        if ((search.maxPlayers && room->MaxPlayers() != search.maxPlayers) || !search.filter.Fits(room->Listed()))
            continue;
        if (!match) match = room.get();
        if (room->_serial > _lastMatched) return room.get();
    }
    return match;
}

// Whoever finds no room makes one. Others who search at the same moment wait for it, or each would sit in their own.
void Host::AnswerSearches() {
    uint32_t now = Clock::Milliseconds();
    // A refused search stays for up to 1'000 ms as a mark that its visitor may be making a room,
    // and goes early once that visitor is in one.
    std::erase_if(_searches, [now](const Search& one) {
        return one.visitor->room || (one.refusedAt && now - *one.refusedAt >= MakingTime);
    });
    for (size_t i = 0; i < _searches.size();) {
        Search& search = _searches[i];
        if (HostRoom* match = search.refusedAt ? nullptr : FindMatch(search)) {
            Visitor& visitor = *search.visitor;
            // This leaves the reference `search` dangling, so the visitor is taken out of it
            // first.
            _searches.erase(_searches.begin() + static_cast<ptrdiff_t>(i));
            _lastMatched = match->_serial;
            match->Enter(visitor);
            continue;
        }
        i++;
        // Of the searches in a lobby that find nothing, one at a time is told so. If A and B
        // search an empty lobby, A is refused and B waits. Once A has created a fitting room, B
        // enters it; if A makes none, its mark expires and B is refused in turn. The test includes
        // the search itself, so it is not refused twice.
        if (std::ranges::none_of(_searches,
                                 [&](const Search& other) { return other.refusedAt && other.lobby == search.lobby; })) {
            search.refusedAt = now;
            Refuse(*search.visitor, Kind::JoinRandom, "no_match");
        }
    }
}

void Host::Join(Visitor& visitor, Message& message) {
    auto [name] = message.Fields<String>();
    HostRoom* room = FindRoom(name);
    if (visitor.room)
        Refuse(visitor, Kind::Join, "refused");
    else if (!room)
        Refuse(visitor, Kind::Join, "no_room");
    else if (!room->IsOpen())
        Refuse(visitor, Kind::Join, "closed");
    else if (!room->TakesPlayers())
        Refuse(visitor, Kind::Join, "full");
    else
        room->Enter(visitor);
}

void Host::Create(Visitor& visitor, Message& message) {
    RoomRules rules;
    // Take reads the fields in the order in which the client wrote them, so these lines must not
    // change places.
    rules.name = message.Take<String>();
    rules.lobby = message.Take<String>();
    rules.maxPlayers = message.Take<int>();
    rules.playerTimeToLive = std::clamp(message.Take<int>(), 0, MaxTimeToLive);
    rules.emptyTimeToLive = std::clamp(message.Take<int>(), 0, MaxTimeToLive);
    auto plugin = message.Take<String>();
    auto properties = message.Take<PropertyTable>();
    rules.listedKeys = message.Take<List<String>>();
    if (message.Count() != 8) throw FormatError("Not the options of a room");
    if (const char* reason = TryCreate(visitor, rules, plugin, properties)) Refuse(visitor, Kind::Create, reason);
}

// Returns the reason for a refusal, or null once the visitor has entered the new room.
const char* Host::TryCreate(Visitor& visitor, RoomRules& rules, const String& plugin, const PropertyTable& properties) {
    if (visitor.room || rules.maxPlayers < 1 || rules.maxPlayers > MaxRoomPlayers) return "refused";
    if (rules.name.IsNullOrEmpty()) rules.name = Guid::NewGuid().ToString();
    if (rules.name.Size() > MaxNameLength) return "refused";
    if (FindRoom(rules.name)) return "name_taken";
    MakePlugin* make = nullptr;
    if (!plugin.IsNullOrEmpty()) {
        // For "mode:2" the colon is at 4, so the five characters "mode:" are looked up and the 2
        // plays no part.
        make = _plugins.Find(plugin.Substring(0, static_cast<size_t>(plugin.IndexOf(":") + 1)));
        if (!make) return "no_plugin";
    }
    if (_rooms.size() >= static_cast<size_t>(_options.connections)) { // those that all have left make place
        // Finds the oldest room without seats, which goes even if its emptyTimeToLive has not run
        // out.
        auto deserted = std::ranges::find_if(_rooms, [](auto& room) { return room->_seats.empty(); });
        if (deserted == _rooms.end()) return "refused";
        _rooms.erase(deserted);
    }
    // Not in _rooms yet: if making the plug-in throws, the room is freed and nothing of it stays.
    // The plug-in is in place before Enter, so that it hears of the first player.
    std::unique_ptr<HostRoom> room(new HostRoom(++_lastSerial, rules, properties));
    if (make) room->_plugin = (*make)(*room);
    Log::Info("Room {} opened, plug-in {}", rules.name, plugin);
    _rooms.push_back(std::move(room));
    _rooms.back()->Enter(visitor);
    return nullptr;
}

void Host::Rejoin(Visitor& visitor, Message& message) {
    auto [name] = message.Fields<String>();
    if (visitor.room) return Refuse(visitor, Kind::Rejoin, "refused");
    HostRoom* room = FindRoom(name);
    if (!room) return Refuse(visitor, Kind::Rejoin, "no_room");
    auto* seat = room->FindSeat(visitor.userId);
    if (seat && seat->visitor) { // back before we noticed the loss
        End(seat->visitor->link.Peer());
        // End has led to Lose, which tells the plug-in, and that may have removed the player; so
        // the old pointer cannot be used.
        seat = room->FindSeat(visitor.userId);
    }
    if (seat)
        room->Return(visitor, *seat);
    else
        Refuse(visitor, Kind::Rejoin, "place_lost");
}

// --- Once a round

void Host::TickRooms() {
    // Counts whoever has no room, including visitors who have not greeted yet.
    auto searching = std::ranges::count_if(_visitors, [](const auto& entry) { return !entry.second->room; });
    for (auto& room : _rooms) room->_searchingOnHost = static_cast<int>(searching);
    std::erase_if(_rooms, [](auto& room) {
        if (room->Tick()) return false;
        Log::Info("Room {} closed", room->Name());
        return true;
    });
}

void Host::SendRoomLists() {
    uint32_t now = Clock::Milliseconds();
    if (now - _listsSentAt < RoomListPause) return;
    _listsSentAt = now;
    for (auto& [peer, visitor] : _visitors)
        if (!visitor->lobby.IsNull()) SendRoomList(*visitor);
}

// Sends the list only if its bytes differ from the last one this visitor got. Closed rooms are
// listed with their flag, hidden ones are left out.
void Host::SendRoomList(Visitor& visitor) {
    Value::Items rooms;
    for (auto& room : _rooms) {
        if (room->_rules.lobby == visitor.lobby && room->IsVisible())
            rooms.Add(Value::Items{room->Name(), room->IsOpen(), room->Players().Count(), room->Listed()});
    }
    Packet packet(Kind::Rooms, rooms);
    if (std::ranges::equal(packet.Bytes(), visitor.roomList)) return;
    visitor.roomList.assign(packet.Bytes().begin(), packet.Bytes().end());
    visitor.link.Send(*MakePacket(packet.Bytes(), true));
}

} // namespace rooms
