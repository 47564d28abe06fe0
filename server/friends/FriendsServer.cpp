/*
 * Keeps friendships, invitations and gifts in the database and tells connected players about
 * changes. Frames arrive through `TakeFrames` and go to `Handle`, which answers pings, lets
 * `Login` enter a visitor and passes other commands to the method that `HandlerOf` gives. The
 * friendship and gift methods check the stored rows, change them and push events to those
 * concerned. `_visitors` says who is connected, and what the database holds outlives the
 * connection. `Serve` must be called repeatedly, because expiry, profile news and the record of
 * who was last seen depend on it as well.
 */
#include "server/friends/FriendsServer.h"

#include "base/Json.h"
#include "base/MessagePack.h"
#include "sharedlogic/engine/Calendar.h"

namespace server {

using namespace FriendsClient;

namespace {
constexpr int MostInvites = 30, MostOpenGifts = 3, MostSearched = 100;
const TimeSpan InviteTime = TimeSpan::FromDays(7), GiftCooldown = TimeSpan::FromDays(1),
               ChoreTime = TimeSpan::FromSeconds(1), RollCallTime = TimeSpan::FromMinutes(1);
// A profile without the time at which it was read.
Bytes ShownBytes(ServerShared::PlayerProfile::ProfileDTO profile) {
    // The parameter is a copy, so the caller's profile keeps its time. With the time left in, a
    // mere new reading would look like a change to `TellProfile`.
    profile.UpdateTime = {};
    return MessagePack::Write(profile);
}

} // namespace

// ---- connections

// A time without a zone would be sent as the machine's local time.
static DateTime StoredTime(Rows& rows, int column) { return DateTime(rows.Get<int64_t>(column), DateTime::Zone::Utc); }

FriendsServer::FriendsServer(Database& database, GameServer& game, const std::string& bind, uint16_t port)
    : _db(database), _game(game), _listener(bind, port) {
    _listener.onArrived = [this](Connection& connection, auto bytes) { return TakeFrames(connection, bytes); };
    _listener.onClosed = [this](Connection& connection) { OnClosed(connection); };
}

void FriendsServer::Serve() {
    _listener.Serve();
    // The network is served on each call, the chores at most once a second, and the roll call,
    // which is reached only through them, at most once a minute.
    if (Calendar::Since(_lastChores.Ticks(), Now()) < ChoreTime) return;
    _lastChores = Now();
    ExpireInvites();
    for (const Guid& player : _game.TakeChangedPlayers()) {
        ForgetGrantedGifts(player);
        TellProfile(player);
    }
    if (Calendar::Since(_lastRollCall.Ticks(), Now()) < RollCallTime) return;
    _lastRollCall = Now(); // the server may end before its visitors have left
    std::vector<Guid> players;
    for (const auto& [connection, visitor] : _visitors) players.push_back(visitor->player);
    NoteSeen(players);
}

// A frame: three bytes of length, most significant first, then the body.
size_t FriendsServer::TakeFrames(Connection& connection, std::span<const uint8_t> bytes) {
    constexpr size_t MostBody = 64 << 10;
    size_t at = 0;
    while (connection.IsOpen() && bytes.size() - at >= 3) {
        size_t length = static_cast<size_t>(bytes[at]) << 16 | static_cast<size_t>(bytes[at + 1]) << 8 | bytes[at + 2];
        if (length > MostBody) connection.Close();
        if (length > bytes.size() - at - 3) break;
        Handle(connection, bytes.subspan(at + 3, length));
        at += 3 + length;
    }
    // A frame that is not complete is left out of the count, so its bytes must be offered again
    // together with what follows.
    return at;
}

void FriendsServer::Send(Connection& connection, const Message& message) {
    Bytes body = MessagePack::Write(message);
    if (body.Size() > 0xFFFFFF) return connection.Close();
    uint8_t length[3];
    // The shifts are 16, 8 and 0: a body of 70000 bytes gets the length bytes 1, 17 and 112.
    for (int i = 0; i < 3; i++) length[i] = static_cast<uint8_t>(body.Size() >> (16 - 8 * i));
    connection.Send(length);
    connection.Send(body.Span());
}

FriendsServer::Handler FriendsServer::HandlerOf(FriendRequest type) {
    switch (type) {
    case FriendRequest::RemoveFriend: return &FriendsServer::RemoveFriend;
    case FriendRequest::FindFriend: return &FriendsServer::FindFriend;
    case FriendRequest::FriendInvite: return &FriendsServer::InviteFriend;
    // Both answers share one method, which tells them apart by the type of the message.
    case FriendRequest::FriendInviteAccept:
    case FriendRequest::FriendInviteReject: return &FriendsServer::AnswerInvite;
    case FriendRequest::FriendInviteCancel: return &FriendsServer::CancelInvite;
    case FriendRequest::RoomCreate: return &FriendsServer::CreateRoom;
    case FriendRequest::RoomInvite: return &FriendsServer::InviteToRoom;
    case FriendRequest::RoomInviteAccept: return &FriendsServer::AcceptRoom;
    case FriendRequest::RoomInviteReject: return &FriendsServer::RejectRoom;
    case FriendRequest::RoomLeave: return &FriendsServer::LeaveRoom;
    case FriendRequest::RoomKick: return &FriendsServer::KickFromRoom;
    case FriendRequest::RoomStartBattle: return &FriendsServer::StartBattle;
    case FriendRequest::RoomUpdate: return &FriendsServer::UpdateRoom;
    case FriendRequest::StatusChange: return &FriendsServer::StatusChange;
    case FriendRequest::GiftSend: return &FriendsServer::SendGift;
    case FriendRequest::GiftClaim: return &FriendsServer::ClaimGift;
    case FriendRequest::FindFriendsByPlayerId: return &FriendsServer::FindFriendsByPlayerId;
    // Null makes `Handle` end the connection.
    default: return nullptr;
    }
}

void FriendsServer::Handle(Connection& connection, std::span<const uint8_t> body) {
    try {
        auto message = MessagePack::Read<Message>(body);
        auto type = static_cast<FriendRequest>(message.Type);
        // A ping needs no login and gets the same message back, marked as an answer.
        if (type == FriendRequest::Ping) {
            message.Answer = true;
            return Send(connection, message);
        }
        if (type == FriendRequest::Init) return Login(connection, message);
        auto visitor = _visitors.find(&connection);
        Handler handler = HandlerOf(type);
        if (visitor == _visitors.end() || !handler) throw FormatError("no such command, or no login before it");
        // The whole handler runs inside one `Together`, so its statements are grouped like those
        // in `NoteSeen`.
        _db.Together([&] { (this->*handler)({*visitor->second, message}); });
    } catch (const FormatError& error) {
        Log::Warning("The friends server ends the connection from {}: {}", connection.Address(), error.what());
        connection.Close();
    } catch (const std::exception& error) {
        // A failure other than a malformed message or a command out of turn is logged, and the
        // connection is not closed for it.
        Log::Error("Friends server: {}", error.what());
    }
}

void FriendsServer::Login(Connection& connection, const Message& message) {
    auto request = MessagePack::Read<FriendInitRequest>(message.Data);
    // Only the player's game knows its session. After a restart of this server it may come here first.
    int64_t session = _game.Known().Session(request.PlayerId);
    // The address is noted before `HasSessionFrom` is asked about it below, so these two steps
    // must keep their order.
    if (session != 0 && request.AuthData == Format("{}", session))
        _game.Known().NoteAddress(request.PlayerId, connection.Address());
    bool isTrusted =
        IsLoopback(connection.Address()) || _game.Known().HasSessionFrom(request.PlayerId, connection.Address());
    // Of two games with one player only the later one is let in, or they would end each other's connection for ever.
    bool isOutdated =
        !request.AuthData.IsNullOrEmpty() && request.AuthData != Format("{}", _game.Known().Session(request.PlayerId));
    // Empty `AuthData` does not count as outdated; such a login rests on the address alone. A
    // refusal comes before any visitor is touched, so an earlier login of the player stays as it
    // is.
    if (!isTrusted || isOutdated || !_game.Known().Exists(request.PlayerId))
        return Answer(connection, message, FriendInitResponse{.Code = FriendInitResult::InvalidAuth});
    Id id = IdOf(request.PlayerId);
    if (Visitor* earlier = Online(id); earlier && earlier->connection != &connection) {
        // `OnClosed` destroys the visitor that `earlier` points to, so the connection is taken
        // from it first.
        Connection* old = earlier->connection;
        old->Close(); // a second login ends the first, whose party knows nothing of the new one
        // Called at once instead of waiting for the listener, so the old visitor leaves the party
        // and goes offline before the new one is entered. A later call for the same connection
        // finds no visitor and returns.
        OnClosed(*old);
    }
    // A connection that changes its player first goes through the departure of the old one. A
    // repeated login of the same player skips this and so keeps the party.
    if (auto before = _visitors.find(&connection); before != _visitors.end() && before->second->id != id)
        OnClosed(connection);
    auto visitor =
        std::make_unique<Visitor>(Visitor{&connection, request.PlayerId, id, FriendStatus::Online, Now(), {}});
    // `TellProfile` compares with these bytes, so friends are told only of what changes after the
    // login.
    visitor->shown = ShownBytes(*_game.PublicProfiles().Get(request.PlayerId));
    _visitors[&connection] = std::move(visitor);
    _listener.LogIn(connection);
    NoteSeen({request.PlayerId});

    FriendInitResponse answer{.Code = FriendInitResult::Success,
                              .Info = Described(request.PlayerId),
                              .InvitedFriends = {},
                              .Friends = {},
                              .PendingFriendInvites = {},
                              .Gifts = {},
                              .Config = Limits()};
    for (const Guid& known : FriendsOf(request.PlayerId)) answer.Friends.Add(DescribedTo(request.PlayerId, known));
    // The invitations are read to the end first, because describing their senders asks the
    // database again.
    std::vector<std::pair<Guid, InviteFriendDescription>> invites;
    for (Rows rows = _db.Ask("select id, player, expiry from friend_invites where invited = ?", request.PlayerId);
         rows.Next();)
        invites.push_back({rows.Get<Guid>(1), {.InviteId = rows.Get<int64_t>(0), .ExpireTime = StoredTime(rows, 2)}});
    for (auto& [from, invite] : invites) {
        invite.FromId = IdOf(from);
        invite.FriendInfo = DescribedTo(request.PlayerId, from);
        answer.PendingFriendInvites.Add(New<InviteFriendDescription>(invite));
    }
    std::vector<Guid> invited;
    for (Rows rows = _db.Ask("select invited from friend_invites where player = ?", request.PlayerId); rows.Next();)
        invited.push_back(rows.Get<Guid>(0));
    for (const Guid& player : invited) answer.InvitedFriends.Add(IdOf(player));
    // Gifts that the player's state already holds are removed before the list is made, or the
    // client would be shown them again.
    ForgetGrantedGifts(request.PlayerId);
    std::vector<std::tuple<int64_t, Guid, Guid, int>> gifts;
    for (Rows rows = _db.Ask("select id, giver, player, kind from gifts where player = ? or giver = ?",
                             request.PlayerId, request.PlayerId);
         rows.Next();)
        gifts.push_back({rows.Get<int64_t>(0), rows.Get<Guid>(1), rows.Get<Guid>(2), rows.Get<int>(3)});
    // The list holds gifts given as well as received, so the person described is whichever of the
    // two is not the player logging in.
    for (const auto& [giftId, giver, player, kind] : gifts)
        answer.Gifts.Add(New<GiftDescription>({.From = IdOf(giver),
                                               .To = IdOf(player),
                                               .GameSpecificId = kind,
                                               .Id = giftId,
                                               .FriendInfo = Described(giver == request.PlayerId ? player : giver)}));
    // The answer is sent before the status, because `TellStatus` addresses the player too.
    Answer(connection, message, answer);
    TellStatus(id, request.PlayerId, FriendStatus::Online);
}

// The visitor is taken out of `_visitors` first, so that `Online` no longer finds the player while
// party and friends are told; `gone` keeps the data alive until then. A second call for the same
// connection does nothing, which `Login` relies on.
void FriendsServer::OnClosed(Connection& connection) {
    auto found = _visitors.find(&connection);
    if (found == _visitors.end()) return;
    std::unique_ptr<Visitor> gone = std::move(found->second);
    _visitors.erase(found);
    NoteSeen({gone->player});
    if (Party* party = PartyOf(gone->id)) RemoveFrom(*party, gone->id, FriendEvent::RoomLeave);
    TellStatus(gone->id, gone->player, FriendStatus::Offline);
}

// ---- players

int FriendsServer::PlayersOnline(const Guid& besides) const {
    return static_cast<int>(
        std::ranges::count_if(_visitors, [&](const auto& entry) { return entry.second->player != besides; }));
}

FriendsServer::Visitor* FriendsServer::Online(Id id) {
    // At most one entry matches, since `Login` removes an earlier connection of the same player
    // before it enters the new one.
    for (auto& [connection, visitor] : _visitors)
        if (visitor->id == id) return visitor.get();
    return nullptr;
}

Ref<FriendBase> FriendsServer::Described(const Guid& player) {
    Id id = IdOf(player);
    Visitor* online = Online(id);
    // `LastStatus` is the time of the last status change for a player who is online, and the time
    // they were last seen for the others.
    return New<FriendBase>({.Profile = _game.PublicProfiles().Get(player),
                            .Id = id,
                            .Status = online ? online->status : FriendStatus::Offline,
                            .LastStatus = online ? online->since : LastSeen(player)});
}

Ref<FriendBase> FriendsServer::DescribedTo(const Guid& reader, const Guid& player) {
    Ref<FriendBase> described = Described(player);
    // The reader is the giver here: this is the time from which they may give to the player again.
    described->NextGift = NextGift(reader, player);
    return described;
}

// While the disk is full it is not noted. Friends are told all the same.
void FriendsServer::NoteSeen(const std::vector<Guid>& players) {
    try {
        _db.Together([&] { // so that the disk is waited for once
            for (const Guid& player : players)
                _db.Run("insert or replace into last_seen (player, time) values (?, ?)", player, Now().Ticks());
        });
    } catch (const SQLite::Exception& refusal) {
        Log::Warning("Who was seen when cannot be stored: {}", refusal.what());
    }
}

DateTime FriendsServer::LastSeen(const Guid& player) {
    Rows rows = _db.Ask("select time from last_seen where player = ?", player);
    // A player without a row counts as seen just now.
    return rows.Next() ? StoredTime(rows, 0) : Now();
}

SharedConfig FriendsServer::Limits() const {
    SharedConfig limits{.MaxFriends = 30,
                        .MaxInvites = MostInvites,
                        .MaxRoomParty = MostParty,
                        .InviteTTL = InviteTime,
                        .RoomInviteTTL = RoomInviteTime,
                        .GiftCooldown = GiftCooldown,
                        .GiftsStackSize = MostOpenGifts,
                        .DontCloseRoomOnBattleStart = true}; // its leader may still call the search off
    // The setting replaces the 30, and if several carry this id the last one holds. `atoi` gives 0
    // for text that is no number, and with 0 nobody could make new friends, as even an empty list
    // has reached the limit.
    for (const auto& setting : _game.Tables()->SettingDefs)
        if (setting->Id == "MaxLimitFrendsList") limits.MaxFriends = std::atoi(setting->Value.CStr());
    return limits;
}

List<Guid> FriendsServer::FriendsOf(const Guid& player) {
    List<Guid> friends;
    for (Rows rows = _db.Ask("select friend from friends where player = ?", player); rows.Next();)
        friends.Add(rows.Get<Guid>(0));
    return friends;
}
bool FriendsServer::AreFriends(const Guid& a, const Guid& b) {
    // One direction is enough, because `Befriend` and `RemoveFriend` write and delete a row for
    // each side.
    return _db.Ask("select 1 from friends where player = ? and friend = ?", a, b).Next();
}
void FriendsServer::Befriend(const Guid& a, const Guid& b) {
    // Invitations in both directions go as well, so none is left that could still be answered or
    // expire. A row that is already there is left alone.
    for (auto [one, other] : {std::pair(a, b), std::pair(b, a)}) {
        _db.Run("insert or ignore into friends (player, friend) values (?, ?)", one, other);
        _db.Run("delete from friend_invites where player = ? and invited = ?", one, other);
    }
}

// The new friend's record came with an invitation that may be days old.
void FriendsServer::Introduce(const Guid& inviter, Id to) {
    // Status and profile are read afresh and sent as the two ordinary events, just as if they had
    // changed now.
    Ref<FriendBase> now = Described(inviter);
    Push(to,
         FriendStatusChangedMessage{
             .Event = FriendEvent::StatusChanged, .From = now->Id, .StatusCode = now->Status, .Time = now->LastStatus});
    Push(to,
         FriendsProfileUpdateMessage{.Event = FriendEvent::ProfileUpdate, .From = now->Id, .Profile = now->Profile});
}

void FriendsServer::TellStatus(Id id, const Guid& player, int status) {
    FriendStatusChangedMessage changed{
        .Event = FriendEvent::StatusChanged, .From = id, .StatusCode = status, .Time = Now()};
    // The player is told as well. A friend who is also in the party would be listed twice, so the
    // ids are sorted and duplicates removed before sending.
    std::vector<Id> told{id};
    for (const Guid& known : FriendsOf(player)) told.push_back(IdOf(known));
    if (Party* party = PartyOf(id)) told.insert(told.end(), party->members.begin(), party->members.end());
    std::sort(told.begin(), told.end());
    told.erase(std::unique(told.begin(), told.end()), told.end());
    for (Id one : told) Push(one, changed);
}
void FriendsServer::SetStatus(Visitor& visitor, int status) {
    // A repeated status must not move `since`, which friends are shown as the time of the last
    // change.
    if (visitor.status == status) return;
    visitor.status = status;
    visitor.since = Now();
    TellStatus(visitor.id, visitor.player, status);
}
void FriendsServer::StatusChange(const Request& request) {
    int status = request.Read<FriendStatusNotify>().Status;
    bool hasNoParty = status == FriendStatus::InRoom && !PartyOf(request.from.id); // it has ended meanwhile
    SetStatus(request.from, hasNoParty ? FriendStatus::Online : status);
}

void FriendsServer::FindFriend(const Request& request) {
    FriendBaseResponse found{.Friends = {}};
    // An unknown id is answered with an empty list, not with an error.
    if (Guid player = PlayerOf(request.Read<FriendOpRequest>().FriendId); !player.IsEmpty())
        found.Friends.Add(Described(player));
    Answer(request, found);
}
void FriendsServer::FindFriendsByPlayerId(const Request& request) {
    FriendBaseResponse found{.Friends = {}};
    auto wanted = request.Read<FindFriendsRequest>();
    // More than 100 ids are answered with an empty list, not with the first 100. Unknown players
    // are left out.
    if (!wanted.PlayerIds.IsNull() && wanted.PlayerIds.Count() <= MostSearched)
        for (const Guid& player : wanted.PlayerIds)
            if (_game.Known().Exists(player)) found.Friends.Add(Described(player));
    Answer(request, found);
}

// ---- friendship

InviteFriendResult FriendsServer::CheckInvite(const Guid& from, const Guid& to) {
    // The first test that applies gives the reason, so their order decides what the client is told
    // when several do.
    if (to.IsEmpty()) return InviteFriendResult::Error;
    if (from == to) return InviteFriendResult::SelfInvite;
    if (AreFriends(from, to)) return InviteFriendResult::AlreadyFriend;
    // Only this direction counts as sent; an invitation from the other side is left for
    // `InviteFriend` to find.
    if (_db.Ask("select 1 from friend_invites where player = ? and invited = ?", from, to).Next())
        return InviteFriendResult::AlreadySent;
    // Both sides need room: at a limit of 30, a player with 30 friends can neither invite nor be
    // invited.
    int most = Limits().MaxFriends;
    if (FriendsOf(from).Count() >= most) return InviteFriendResult::MyLimit;
    if (FriendsOf(to).Count() >= most) return InviteFriendResult::OtherLimit;
    Rows open = _db.Ask("select count(*) from friend_invites where player = ?", from);
    // With 30 invitations open the next is refused. An answer, a cancellation or the expiry makes
    // room again.
    return open.Next() && open.Get<int>(0) >= MostInvites ? InviteFriendResult::InviteLimit
                                                          : InviteFriendResult::Success;
}

void FriendsServer::InviteFriend(const Request& request) {
    Id to = request.Read<FriendOpRequest>().FriendId;
    Guid invited = PlayerOf(to);
    const Guid& me = request.from.player;
    FriendInviteResponse answer{.Result = CheckInvite(me, invited)};
    if (answer.Result != InviteFriendResult::Success) return Answer(request, answer);
    int64_t theirs = 0;
    if (Rows rows = _db.Ask("select id from friend_invites where player = ? and invited = ?", invited, me); rows.Next())
        theirs = rows.Get<int64_t>(0);
    // Crossing invitations become a friendship at once, without a row for the second one. The
    // other player gets the same event as for an accepted invitation, while the sender gets
    // `NewFriend` and then the current status and profile.
    if (theirs) { // both want it
        Befriend(me, invited);
        answer.InviteId = theirs;
        Answer(request, answer);
        Push(request.from.id, FriendEventMessage{.Event = FriendEvent::NewFriend, .From = to});
        Introduce(invited, request.from.id);
        return Push(to, FriendsInviteEventMessage{.Event = FriendEvent::FriendAccept,
                                                  .From = request.from.id,
                                                  .InviteId = theirs,
                                                  .FriendInfo = DescribedTo(invited, me)});
    }
    DateTime expiry = Now() + InviteTime;
    _db.Run("insert into friend_invites (player, invited, expiry) values (?, ?, ?)", me, invited, expiry.Ticks());
    // The database assigns the id, so it is read back by the pair of players, for which
    // `CheckInvite` has just found no earlier row.
    if (Rows rows = _db.Ask("select id from friend_invites where player = ? and invited = ?", me, invited); rows.Next())
        answer.InviteId = rows.Get<int64_t>(0);
    Answer(request, answer);
    Push(to, FriendsInviteEventMessage{.Event = FriendEvent::FriendInvite,
                                       .From = request.from.id,
                                       .InviteId = answer.InviteId,
                                       .FriendInfo = DescribedTo(invited, me),
                                       .ExpireTime = expiry});
}

void FriendsServer::AnswerInvite(const Request& request) {
    int64_t id = request.Read<FriendInviteOpRequest>().Id;
    bool accepts = static_cast<FriendRequest>(request.message.Type) == FriendRequest::FriendInviteAccept;
    Guid inviter;
    // Asking for `invited` as well means that only the invited player can answer; the id of
    // somebody else's invitation gives `Error`.
    if (Rows rows = _db.Ask("select player from friend_invites where id = ? and invited = ?", id, request.from.player);
        rows.Next())
        inviter = rows.Get<Guid>(0);
    FriendInviteResponse answer{.InviteId = id,
                                .Result = inviter.IsEmpty() ? InviteFriendResult::Error : InviteFriendResult::Success};
    int most = Limits().MaxFriends;
    // The limits are tested again, because either side may have made friends since the invitation.
    // A refused acceptance leaves the row in place, so it can be repeated until the expiry. A
    // rejection needs no room and skips the test.
    if (accepts && answer.Result == InviteFriendResult::Success) {
        if (FriendsOf(request.from.player).Count() >= most)
            answer.Result = InviteFriendResult::MyLimit;
        else if (FriendsOf(inviter).Count() >= most)
            answer.Result = InviteFriendResult::OtherLimit;
    }
    if (answer.Result != InviteFriendResult::Success) return Answer(request, answer);
    if (accepts)
        Befriend(inviter, request.from.player);
    else
        _db.Run("delete from friend_invites where id = ?", id);
    Answer(request, answer);
    if (accepts) Introduce(inviter, request.from.id);
    Push(IdOf(inviter),
         FriendsInviteEventMessage{.Event = accepts ? FriendEvent::FriendAccept : FriendEvent::FriendReject,
                                   .From = request.from.id,
                                   .InviteId = id,
                                   .FriendInfo = DescribedTo(inviter, request.from.player)});
}

void FriendsServer::CancelInvite(const Request& request) {
    int64_t id = request.Read<FriendInviteOpRequest>().Id;
    Guid invited;
    // Only an invitation that the sender made matches, so nobody can cancel one of another player.
    if (Rows rows = _db.Ask("select invited from friend_invites where id = ? and player = ?", id, request.from.player);
        rows.Next())
        invited = rows.Get<Guid>(0);
    // The sender gets no answer from here in either case; after a cancellation only the invited
    // player is told.
    if (invited.IsEmpty()) return;
    _db.Run("delete from friend_invites where id = ?", id);
    Push(IdOf(invited), FriendsInviteEventMessage{.Event = FriendEvent::FriendInviteCancel,
                                                  .From = request.from.id,
                                                  .InviteId = id,
                                                  .FriendInfo = Described(request.from.player)});
}

void FriendsServer::RemoveFriend(const Request& request) {
    Id other = request.Read<FriendOpRequest>().FriendId;
    Guid player = PlayerOf(other);
    if (!AreFriends(request.from.player, player)) return;
    // Both rows must go, or the friendship would still hold when seen from the other side.
    _db.Run("delete from friends where player = ? and friend = ?", request.from.player, player);
    _db.Run("delete from friends where player = ? and friend = ?", player, request.from.player);
    Push(request.from.id, FriendEventMessage{.Event = FriendEvent::FriendRemoved, .From = other});
    Push(other, FriendEventMessage{.Event = FriendEvent::FriendRemoved, .From = request.from.id});
}

// ---- gifts

// It outlasts the friendship: who parts and makes up again gives no more than others.
DateTime FriendsServer::NextGift(const Guid& giver, const Guid& player) {
    Rows rows = _db.Ask("select until from gift_pauses where giver = ? and player = ?", giver, player);
    int64_t until = rows.Next() ? rows.Get<int64_t>(0) : 0;
    Calendar::Settle(until, GiftCooldown, Now());
    return DateTime(until, DateTime::Zone::Utc);
}

// Players remember the ids of their gifts, which must not come again after this database was lost.
int64_t FriendsServer::NewGiftId() {
    int64_t seconds = Now().Ticks() / TimeSpan::TicksPerSecond;
    // SQLite keeps the highest id used so far in `sqlite_sequence`, even after its row is deleted.
    // With a last id of 1000, a clock at 1000 seconds gives 1001 and a clock at 5000 seconds gives
    // 5000. In a new database the clock alone sets the start.
    Rows last = _db.Ask("select seq from sqlite_sequence where name = 'gifts'");
    return last.Next() ? std::max(last.Get<int64_t>(0) + 1, seconds) : seconds;
}

void FriendsServer::SendGift(const Request& request) {
    auto gift = request.Read<FriendGiftRequest>();
    const Guid& me = request.from.player;
    Guid to = PlayerOf(gift.FriendId);
    FriendGiftResponse answer{.Result = GiftResult::Success, .NextGift = NextGift(me, to)};
    // Later tests overwrite earlier ones: a full stack is reported before a missing friendship,
    // and that before the pause.
    if (answer.NextGift > Now()) answer.Result = GiftResult::NotAllowed;
    if (!AreFriends(me, to)) answer.Result = GiftResult::NotFriend;
    // Three open gifts to one player block a fourth. They count until `ForgetGrantedGifts` deletes
    // them, not just until they are claimed.
    if (Rows rows = _db.Ask("select count(*) from gifts where giver = ? and player = ?", me, to);
        rows.Next() && rows.Get<int>(0) >= MostOpenGifts)
        answer.Result = GiftResult::StackLimit;
    if (answer.Result == GiftResult::Success) {
        // The pause belongs to this giver and this receiver, so others can still be given
        // something. A success reports the new end of the pause, a refusal the one stored before.
        answer.NextGift = Now() + GiftCooldown;
        _db.Run("insert or replace into gift_pauses (giver, player, until) values (?, ?, ?)", me, to,
                answer.NextGift.Ticks());
        answer.GiftId = NewGiftId();
        _db.Run("insert into gifts (id, giver, player, kind) values (?, ?, ?, ?)", answer.GiftId, me, to,
                gift.GameSpecificId);
        Push(gift.FriendId, FriendGiftEventMessage{.Event = FriendEvent::Gift,
                                                   .From = request.from.id,
                                                   .GameSpecificId = gift.GameSpecificId,
                                                   .GiftId = answer.GiftId});
    }
    Answer(request, answer);
}

// The player's game may end before it has granted what it claimed, so the gift stays until their state holds it.
void FriendsServer::ClaimGift(const Request& request) {
    int64_t id = request.Read<FriendGiftRequest>().GiftId;
    const Guid& me = request.from.player;
    // Nothing is deleted here: until the state holds the gift, claiming it again succeeds again.
    // After that `WasGranted` refuses it, even while its row is still there.
    bool isThere =
        _db.Ask("select 1 from gifts where id = ? and player = ?", id, me).Next() && !_game.WasGranted(me, id);
    Answer(request, FriendGiftResponse{.Result = isThere ? GiftResult::Success : GiftResult::NoGift, .GiftId = id});
}

void FriendsServer::ForgetGrantedGifts(const Guid& player) {
    // The gifts are read to the end first, because the loop below deletes from the same table.
    std::vector<std::tuple<int64_t, Guid, int>> gifts;
    for (Rows rows = _db.Ask("select id, giver, kind from gifts where player = ?", player); rows.Next();)
        gifts.push_back({rows.Get<int64_t>(0), rows.Get<Guid>(1), rows.Get<int>(2)});
    for (const auto& [id, giver, kind] : gifts) {
        if (!_game.WasGranted(player, id)) continue;
        // This also makes room for another gift from the same giver, who hears of the claim only
        // now.
        _db.Run("delete from gifts where id = ?", id);
        Push(IdOf(giver),
             FriendGiftEventMessage{
                 .Event = FriendEvent::GiftClaimed, .From = IdOf(player), .GameSpecificId = kind, .GiftId = id});
    }
}

// ---- once a second

void FriendsServer::ExpireInvites() {
    struct Expired {
        int64_t id;
        Guid from, to;
    };
    // The expired invitations are collected before any is deleted from the table being read.
    std::vector<Expired> over;
    for (Rows rows = _db.Ask("select id, player, invited from friend_invites where expiry < ?", Now().Ticks());
         rows.Next();)
        over.push_back({rows.Get<int64_t>(0), rows.Get<Guid>(1), rows.Get<Guid>(2)});
    for (const Expired& invite : over) {
        // Both sides are told, each with the other as the sender, since the invitation was open
        // for both.
        _db.Run("delete from friend_invites where id = ?", invite.id);
        Push(IdOf(invite.from), FriendsInviteEventMessage{.Event = FriendEvent::FriendInviteExpired,
                                                          .From = IdOf(invite.to),
                                                          .InviteId = invite.id});
        Push(IdOf(invite.to), FriendsInviteEventMessage{.Event = FriendEvent::FriendInviteExpired,
                                                        .From = IdOf(invite.from),
                                                        .InviteId = invite.id});
    }
    // Invitations to a party are kept in memory, not in the database, and expire in this pass.
    // `erase_if` is walking through the container meanwhile, so telling the players must not
    // change `party->invited`.
    for (auto& party : _parties)
        std::erase_if(party->invited, [&](const auto& entry) {
            const auto& [invited, invitation] = entry;
            if (invitation.until > Now()) return false;
            auto tell = [&](Id to, Id from) {
                Push(to, RoomInviteEventMessage{.Event = FriendEvent::RoomAutoReject,
                                                .From = from,
                                                .RoomId = party->id,
                                                .Expiry = invitation.until});
            };
            // The host hears from the invited player, and the invited player from whoever invited
            // them, who need not be the host.
            tell(party->host, invited);
            tell(invited, invitation.from);
            return true;
        });
}

void FriendsServer::TellProfile(const Guid& player) {
    auto visitor =
        std::find_if(_visitors.begin(), _visitors.end(), [&](const auto& one) { return one.second->player == player; });
    // For a player who is not connected nothing is sent or remembered; `Login` takes fresh bytes
    // to compare with.
    if (visitor == _visitors.end()) return;
    Ref<ServerShared::PlayerProfile::ProfileDTO> profile = _game.PublicProfiles().Get(player);
    Bytes shown = ShownBytes(*profile);
    // The new bytes are stored in either case. A change that does not show in the public profile
    // ends here, so friends get no message for it.
    if (std::exchange(visitor->second->shown, shown) == shown) return;
    for (const Guid& known : FriendsOf(player))
        Push(IdOf(known), FriendsProfileUpdateMessage{
                              .Event = FriendEvent::ProfileUpdate, .From = visitor->second->id, .Profile = profile});
}

} // namespace server
