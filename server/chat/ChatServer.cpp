/*
 * Runs a chat over ENet with channels and private messages. `Serve` must be called repeatedly: it
 * takes in events for a limited time, hands packets through `Receive` to `Handle`, and then turns
 * out the connections that `_door` names. A visitor is entered on connecting, gets a `person` from
 * `Login`, and can use the other commands after that. `Write` puts accepted lines into `_history`
 * and sends them on, while `SendHistory` gathers from the same map. Connections that end while the
 * server runs go through `Forget`, which keeps `_visitors` and `_door` in step and tells the
 * channels.
 */
#include "server/chat/ChatServer.h"

#include "base/Json.h"
#include "base/Log.h"
#include "server/Options.h"

namespace server {

using namespace TavrinLib::ChatCommon;

namespace {

constexpr size_t History = 20, MostLetters = 220, MostMetadata = 4096, MostChannels = 10, MostPacket = 32 << 10,
                 MostKept = 500;
constexpr int MostPerMinute = 60;
constexpr double MuteSeconds = 10;
constexpr uint32_t RoundLimit = 10; // ms for taking in packets, so that a flood cannot stop the other servers

// At most so many letters, whole ones.
String Cut(const String& text, size_t most) {
    std::string_view all = text.IsNull() ? std::string_view() : text.View();
    size_t at = 0;
    // A UTF-8 letter is a leading byte followed by up to three continuation bytes of the form
    // 10xxxxxx, which the inner loop takes along. Cutting "née" to two letters keeps three bytes,
    // so the é is not split.
    for (size_t letters = 0; at < all.size() && letters < most; letters++) do
            at++;
        while (at < all.size() && (static_cast<uint8_t>(all[at]) & 0xC0) == 0x80);
    return String(all.substr(0, at));
}

// UTF-8 needs at most 4 bytes for a letter, so the limit of 880 bytes admits any name of 220
// letters. Null passes, because `SendTo` is null for channel lines.
bool IsShort(const String& name) { return name.IsNull() || name.Size() <= 4 * MostLetters; }

// Both see the same lines between them.
String PairOf(const String& a, const String& b) {
    // Tokens are compared as text: for 7 and 12 the smaller is "12", so both writers get the key
    // "@12 7".
    return a.View() < b.View() ? Format("@{} {}", a, b) : Format("@{} {}", b, a);
}

} // namespace

ChatServer::ChatServer(Players& players, const std::string& bind, uint16_t port, const std::string& key,
                       int mostClients)
    : _players(players), _cipher(key.empty() ? ChatCipher::Key : std::string_view(key)),
      _door(static_cast<size_t>(mostClients)) {
    ENetAddress address{};
    address.port = port;
    if (enet_address_set_host_ip(&address, bind.c_str()) < 0) throw Error(bind + " is no address");
    _socket = rooms::OpenSocket(&address, static_cast<size_t>(mostClients));
    _socket->maximumPacketSize = MostPacket;
}

ChatServer::~ChatServer() {
    for (auto& [peer, visitor] : _visitors) enet_peer_disconnect_now(peer, 0);
    enet_host_destroy(_socket);
}

void ChatServer::Serve() {
    ENetEvent event;
    // The unsigned difference stays right when ENet's millisecond clock wraps round. The limit is
    // checked between events, so one slow event may overrun it.
    for (uint32_t begin = enet_time_get();
         enet_time_get() - begin < RoundLimit && enet_host_service(_socket, &event, 0) > 0;) {
        if (event.type == ENET_EVENT_TYPE_CONNECT) {
            char address[64] = {};
            enet_address_get_host_ip(&event.peer->address, address, sizeof address);
            // A refused peer gets no entry in `_visitors`, so `Receive` and `Forget` return at
            // once for it.
            if (IsLoopback(address) || _players.HasSessionFrom(address)) {
                _visitors[event.peer] = {.peer = event.peer};
                _door.Enter(event.peer, address);
            } else {
                enet_peer_disconnect_now(event.peer, 0);
            }
        } else if (event.type == ENET_EVENT_TYPE_DISCONNECT) {
            Forget(event.peer);
        } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
            rooms::PacketPtr packet(event.packet);
            Receive(event.peer, {packet->data, packet->dataLength});
        }
    }
    for (void* stranger : _door.TurnOut()) End(static_cast<ENetPeer*>(stranger));
    enet_host_flush(_socket);
}

// ENet reports no disconnect event after `enet_peer_disconnect_now`, so `Forget` has to be called
// here. Otherwise the visitor would stay in `_visitors` under a peer that ENet may give to another
// connection.
void ChatServer::End(ENetPeer* peer) {
    Forget(peer);
    enet_peer_disconnect_now(peer, 0); // without waiting for its answer, which may never come
}

void ChatServer::Receive(ENetPeer* peer, std::span<const uint8_t> packet) {
    auto visitor = _visitors.find(peer);
    if (visitor == _visitors.end()) return;
    // An unreadable packet or a command before the login throws and costs the connection. `End`
    // erases the visitor, so nothing may use `visitor` after it.
    try {
        Handle(visitor->second, *_cipher.Unpack(packet));
    } catch (const std::exception& error) {
        Log::Warning("The chat server ends a connection: {}", error.what());
        End(peer);
    }
}

void ChatServer::Handle(Visitor& from, Record& record) {
    if (record.CommandType == CommandType::ClientLoginInform) return Login(from, record);
    if (!from.person) throw FormatError("a command before the login");
    switch (record.CommandType) {
    case CommandType::Message: return Write(from, record);
    case CommandType::SendClientList:
        return Send(from, {.CommandType = record.CommandType,
                           .ChannelName = record.ChannelName,
                           .Clients = PeopleIn(record.ChannelName),
                           .Tag = record.Tag});
    case CommandType::SendHistory:
    case CommandType::SendPrivateHistory: return SendHistory(from, record);
    case CommandType::JoinChannel: return Join(from, record.ChannelName);
    case CommandType::LeaveChannel: return Leave(from, record.ChannelName);
    case CommandType::ListChannels: {
        // There is no table of channels: the names are gathered from the visitors, each once, and
        // a channel that nobody is in is not listed.
        List<String> names;
        for (const auto& [peer, visitor] : _visitors)
            for (const String& channel : visitor.channels)
                if (!names.Contains(channel)) names.Add(channel);
        return Send(from, {.CommandType = record.CommandType, .Body = Json::Write(names), .Tag = record.Tag});
    }
    case CommandType::MessageFilterReport:
        return Log::Info("Chat filter report of {}: {}", from.person->Token, EnumText(record.BanReason));
    case CommandType::BanUser: return Log::Warning("{} may not ban anybody", from.person->Token);
    default: return;
    }
}

// The authentication bytes are the token of the game session; on this machine the plain player id will do.
void ChatServer::Login(Visitor& from, const Record& record) {
    std::optional<Guid> player;
    Bytes proof = record.ClientInfo ? record.ClientInfo->AuthData : Bytes(nullptr);
    if (!proof.IsNullOrEmpty()) {
        player = _players.ByToken(proof);
        char address[64] = {};
        enet_address_get_host_ip(&from.peer->address, address, sizeof address);
        Guid id;
        if (!player && IsLoopback(address)) {
            // Sixteen bytes are taken as the binary form of the id, any other length as its text.
            // `Exists` must then know the player.
            if (proof.Span().size() == 16)
                id = Guid(proof);
            else
                Guid::TryParse(proof.Text(), id);
            if (_players.Exists(id)) player = id;
        }
    }
    if (!player || record.ChannelName.IsNullOrEmpty())
        return Send(from, {.CommandType = CommandType::LoginResult, .Body = "false"});
    // `ClientInfo` cannot be null here, because a player is found only with non-empty proof taken
    // from it. `person` must be set before `Join`, since `SendToChannel` passes over visitors
    // without one.
    from.person = New<Person>(
        {.Name = Cut(record.ClientInfo->Name, MostLetters), .Token = Format("{}", _players.ShortId(*player).Value())});
    _door.LogIn(from.peer);
    String channel = Cut(record.ChannelName, MostLetters);
    Join(from, channel);
    Send(from,
         {.CommandType = CommandType::LoginResult, .ChannelName = channel, .Body = "true", .ClientInfo = from.person});
}

void ChatServer::Write(Visitor& from, const Record& record) {
    int64_t now = Now().Ticks();
    if (now < from.mutedUntil) return;
    while (!from.written.empty() && from.written.front() < now - TimeSpan::TicksPerMinute) from.written.pop_front();
    // The minute slides along with the clock: the 61st line within it mutes the writer for 10
    // seconds. Lines that are refused further down have been counted here too.
    from.written.push_back(now);
    if (from.written.size() > MostPerMinute) {
        from.written.clear(); // the pause is the whole punishment
        from.mutedUntil = now + static_cast<int64_t>(MuteSeconds * TimeSpan::TicksPerSecond);
        return Send(from, {.CommandType = CommandType::StopFlood, .Body = Format("{}", MuteSeconds)});
    }
    if (record.ClientInfo && !record.ClientInfo->Name.IsNullOrEmpty())
        from.person->Name = Cut(record.ClientInfo->Name, MostLetters); // players rename themselves
    // The line gets its own copy of the person, so a later rename does not change the lines
    // already kept.
    auto line = New<Record>({.CommandType = CommandType::Message,
                             .Version = 1,
                             .ChannelName = record.ChannelName,
                             .Body = Cut(record.Body, MostLetters),
                             .ClientInfo = New<Person>(*from.person),
                             .SendTo = record.SendTo});
    if (record.BodyMetadata.Span().size() <= MostMetadata) line->BodyMetadata = record.BodyMetadata;
    bool isPrivate = !record.SendTo.IsNull();
    if (!IsShort(record.SendTo) || !IsShort(record.ChannelName)) return; // both are kept with the line
    if (!isPrivate && !from.IsIn(record.ChannelName)) return;
    // This must come before `kept` is taken, as it may erase the entry that `kept` would refer to.
    // With more than 500 entries one goes before another can be added, so the map holds at most
    // 501.
    if (_history.size() > MostKept) ForgetOldest();
    auto& kept = _history[isPrivate ? PairOf(from.person->Token, record.SendTo) : record.ChannelName];
    kept.push_back(line);
    if (kept.size() > History) kept.pop_front();
    if (!isPrivate) return SendToChannel(record.ChannelName, *line);
    for (auto& [peer, visitor] : _visitors)
        if (visitor.person && (visitor.person->Token == record.SendTo || &visitor == &from)) Send(visitor, *line);
}

// Private lines first: anybody can write some to hundreds of made-up names, and the channels belong to all.
void ChatServer::ForgetOldest() {
    // False sorts before true, so private entries go first, and among them the one whose last line
    // has the earliest time. `back` needs a non-empty deque, which holds because `Write` adds a
    // line right after creating an entry and trims only above 20.
    _history.erase(std::ranges::min_element(_history, {}, [](const auto& one) {
        const Record& last = *one.second.back();
        return std::pair(last.SendTo.IsNull(), last.Time);
    }));
}

void ChatServer::SendHistory(Visitor& to, const Record& request) {
    Record answer{.CommandType = request.CommandType,
                  .ChannelName = request.ChannelName,
                  .ClientInfo = to.person,
                  .MessageHistory = {},
                  .Tag = request.Tag};
    bool isPrivate = request.CommandType == CommandType::SendPrivateHistory;
    for (const auto& [channel, lines] : _history)
        for (const Ref<Record>& line : lines) {
            // Private history covers all conversations of the player, recognised by the tokens in
            // the lines; channel history needs membership.
            bool concerns = isPrivate ? !line->SendTo.IsNull() && (line->SendTo == to.person->Token ||
                                                                   line->ClientInfo->Token == to.person->Token)
                                      : line->SendTo.IsNull() && channel == request.ChannelName && to.IsIn(channel);
            if (concerns) answer.MessageHistory.Add(line);
        }
    // The conversations come from an unordered map, so their lines are sorted before the oldest
    // are dropped: three full conversations give 60 lines, of which the last 20 are sent. Equal
    // times keep their order within a conversation.
    std::stable_sort(answer.MessageHistory.begin(), answer.MessageHistory.end(),
                     [](const auto& a, const auto& b) { return a->Time < b->Time; });
    while (answer.MessageHistory.Count() > static_cast<int>(History)) answer.MessageHistory.RemoveAt(0);
    Send(to, answer);
}

void ChatServer::Join(Visitor& from, const String& channel) {
    if (channel.IsNullOrEmpty() || !IsShort(channel) || from.IsIn(channel) || from.channels.size() >= MostChannels)
        return;
    from.channels.push_back(channel);
    if (from.channels.size() > 1)
        Send(from,
             {.CommandType = CommandType::JoinedChannel, .ChannelName = channel}); // the first one comes with the login
    SendToChannel(channel, {.CommandType = CommandType::ClientsChanged, .ChannelName = channel});
}
void ChatServer::Leave(Visitor& from, const String& channel) {
    if (!std::erase(from.channels, channel)) return;
    Send(from, {.CommandType = CommandType::LeftChannel, .ChannelName = channel});
    SendToChannel(channel, {.CommandType = CommandType::ClientsChanged, .ChannelName = channel});
}
void ChatServer::Forget(ENetPeer* peer) {
    auto found = _visitors.find(peer);
    if (found == _visitors.end()) return;
    // The channels are moved out and the visitor is erased before anybody is told, so nothing is
    // sent to the peer that has gone and `PeopleIn` no longer lists it.
    std::vector<String> channels = std::move(found->second.channels);
    _visitors.erase(found);
    _door.Leave(peer);
    for (const String& channel : channels)
        SendToChannel(channel, {.CommandType = CommandType::ClientsChanged, .ChannelName = channel});
}

void ChatServer::Send(Visitor& to, const Record& record) {
    Bytes packet = _cipher.Pack(record);
    ENetPacket* sent = enet_packet_create(packet.Data(), packet.Size(), ENET_PACKET_FLAG_RELIABLE);
    // ENet owns the packet once it is queued; if queuing fails, it stays with the caller and must
    // be destroyed here.
    if (enet_peer_send(to.peer, 0, sent) < 0) enet_packet_destroy(sent);
}
void ChatServer::SendToChannel(const String& channel, const Record& record) {
    for (auto& [peer, visitor] : _visitors)
        if (visitor.person && visitor.IsIn(channel)) Send(visitor, record);
}
List<Ref<ChatServer::Person>> ChatServer::PeopleIn(const String& channel) const {
    List<Ref<Person>> people;
    for (const auto& [peer, visitor] : _visitors)
        if (visitor.person && visitor.IsIn(channel)) people.Add(visitor.person);
    return people;
}

} // namespace server
