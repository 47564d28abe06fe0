// Friends and parties: who knows whom, invitations, gifts, and the party rooms in which friends gather before a battle.
// Friendship lies in the database, parties and who is online in memory.
#pragma once

#include "base/MessagePack.h"
#include "server/TcpListener.h"
#include "server/game/GameServer.h"
#include "sharedlogic/layouts/FriendsRecords.h"

namespace server {

// Keeps the live side of friendship: one Visitor for each online player and the list of parties,
// with the database and game server at hand for the rest. A message is wrapped in a Request
// together with its sender, and handlers with one common signature read it, reply through Answer
// and notify other players through Push. Answers go back over the connection the request came
// from, while pushes are addressed by player id. The short Id is used towards clients and in
// parties, the Guid in the friendship checks; PlayerOf and IdOf translate between the two.
class FriendsServer {
public:
    FriendsServer(Database& database, GameServer& game, const std::string& bind, uint16_t port);
    uint16_t Port() const { return _listener.Port(); }
    void Serve();
    int PlayersOnline(const Guid& besides = {}) const;
    std::function<DateTime()> Now = &DateTime::UtcNow; // tests travel in time

private:
    using Connection = TcpListener::Connection;
    using Id = S::QuvId;
    static constexpr int MostParty = 8;
    // Added to the moment of inviting; the sum is both stored with the invitation and sent to the
    // guest as its expiry.
    static constexpr TimeSpan RoomInviteTime{0, 0, 30};
    struct Party;
    struct Visitor { // a player who is online
        Connection* connection;
        Guid player;
        Id id;
        // Holds a FriendStatus value or one of the game's own, which lie from Count upward. An
        // invitation to a room needs exactly Online; a host at Count or above who leaves closes
        // the whole party.
        int status = FriendsClient::FriendStatus::Online;
        DateTime since;
        Bytes shown; // the public profile as friends know it
    };
    // The host is one of the members for as long as there are any: RemoveFrom appoints a successor
    // when the host goes.
    struct Party {
        int64_t id;
        Id host;
        // In order of joining, which decides the succession: if 5, 7 and 9 sit here and host 5
        // leaves, 7 becomes host.
        std::vector<Id> members;
        // Supplied by the host's game and passed on to the others as it came; the party code does
        // not look inside.
        String data;
        struct Invitation {
            Id from; // the host of that time
            DateTime until;
        };
        // Keyed by the guest's id. An invitation reserves no seat, so there may be more guests
        // than free places.
        std::unordered_map<Id, Invitation> invited;
    };
    // Made of references, so it is good for the handling of one message and must not be stored.
    struct Request {
        Visitor& from;
        const FriendsClient::Message& message;
        template <class T> T Read() const;
    };
    using Handler = void (FriendsServer::*)(const Request&);
    static Handler HandlerOf(FriendsClient::FriendRequest type);

    size_t TakeFrames(Connection& connection, std::span<const uint8_t> bytes);
    static void Send(Connection& connection, const FriendsClient::Message& message);
    void Handle(Connection& connection, std::span<const uint8_t> body);
    void Login(Connection& connection, const FriendsClient::Message& message);
    void OnClosed(Connection& connection);
    template <class T>
    static void Answer(Connection& connection, const FriendsClient::Message& request, const T& record);
    // For handlers: the reply goes to the sender's own connection and takes its type and tag from
    // the message being handled.
    template <class T> void Answer(const Request& request, const T& record) {
        Answer(*request.from.connection, request.message, record);
    }
    template <class T> void Push(Id to, T record);

    void RemoveFriend(const Request& request);
    void FindFriend(const Request& request);
    void FindFriendsByPlayerId(const Request& request);
    void InviteFriend(const Request& request);
    void AnswerInvite(const Request& request);
    void CancelInvite(const Request& request);
    void StatusChange(const Request& request);
    void SendGift(const Request& request);
    void ClaimGift(const Request& request);
    void ForgetGrantedGifts(const Guid& player);
    int64_t NewGiftId();

    // Parties.cpp
    void CreateRoom(const Request& request);
    void InviteToRoom(const Request& request);
    void AcceptRoom(const Request& request);
    void RejectRoom(const Request& request);
    void LeaveRoom(const Request& request);
    void KickFromRoom(const Request& request);
    void StartBattle(const Request& request);
    void UpdateRoom(const Request& request);
    Party* PartyOf(Id member);
    Party* Hosted(Id host, int64_t room); // the party, when that player hosts it
    Party* FindParty(int64_t id);
    // Its body stands in Parties.cpp, so other source files cannot instantiate it.
    template <class T> void PushToAll(const Party& party, const T& record, Id except = {});
    FriendsClient::RoomInfoEventMessage Info(const Party& party, FriendsClient::FriendEvent event,
                                             DateTime timeout = {});
    FriendsClient::RoomResult CheckRoomInvite(Party* party, const Visitor& from, const Guid& to);
    void RemoveFrom(Party& party, Id member, FriendsClient::FriendEvent event);
    void WithdrawInvitations(Party& party);
    void Close(Party& party);

    // An id that is not known gives an empty Guid instead of failing, so callers go on with a
    // player who matches nobody in particular.
    Guid PlayerOf(Id id) { return _game.Known().ByShortId(id).value_or(Guid()); }
    Id IdOf(const Guid& player) { return _game.Known().ShortId(player); }
    Visitor* Online(Id id);
    Ref<FriendsClient::FriendBase> Described(const Guid& player);
    Ref<FriendsClient::FriendBase> DescribedTo(const Guid& reader, const Guid& player); // with the pause between gifts
    DateTime NextGift(const Guid& giver, const Guid& player);
    FriendsClient::SharedConfig Limits() const;
    List<Guid> FriendsOf(const Guid& player);
    bool AreFriends(const Guid& a, const Guid& b);
    void Befriend(const Guid& a, const Guid& b);
    FriendsClient::InviteFriendResult CheckInvite(const Guid& from, const Guid& to);
    void SetStatus(Visitor& visitor, int status);
    void NoteSeen(const std::vector<Guid>& players);
    DateTime LastSeen(const Guid& player);
    void Introduce(const Guid& inviter, Id to);
    void TellStatus(Id id, const Guid& player, int status);

    void ExpireInvites();
    void TellProfile(const Guid& player);

    // Held by reference, as is the game: both must outlive this server.
    Database& _db;
    GameServer& _game;
    TcpListener _listener;
    std::unordered_map<Connection*, std::unique_ptr<Visitor>> _visitors;
    // Each party has its own allocation, so a Party pointer survives growth of the vector and the
    // closing of other parties, but not the closing of its own.
    std::vector<std::unique_ptr<Party>> _parties;
    // CreateRoom increments it before use: the first room is 1, and the number of a closed room is
    // not given out again while the server runs.
    int64_t _lastParty = 0;
    DateTime _lastChores, _lastRollCall;
};

template <class T> T FriendsServer::Request::Read() const { return MessagePack::Read<T>(message.Data); }

template <class T>
void FriendsServer::Answer(Connection& connection, const FriendsClient::Message& request, const T& record) {
    // A sender who gave no positive tag gets no reply, so handlers may call Answer without
    // checking.
    if (request.Tag <= 0) return;
    Send(connection, {.Type = request.Type, .Data = MessagePack::Write(record), .Tag = request.Tag, .Answer = true});
}
// The record needs an Event field, which becomes the message type. If the player is offline the
// record is dropped, not kept for later.
template <class T> void FriendsServer::Push(Id to, T record) {
    if (Visitor* visitor = Online(to))
        Send(*visitor->connection, {.Type = static_cast<int32_t>(record.Event), .Data = MessagePack::Write(record)});
}

} // namespace server
