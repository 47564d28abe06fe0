// The party rooms of the friends server. They live in memory alone: a restart sends everybody home.
#include "server/friends/FriendsServer.h"

namespace server {

using namespace FriendsClient;

// Runs a party from its creation through invitations, joining, kicking and changes of host to the
// start of a battle. Handlers find the party by the room number in the request, check the sender's
// right to act, change the party and push the news to those concerned. A player sits in one party
// at most, since creating or accepting a room first takes them out of an earlier one. Status
// follows membership: InRoom on entering, Online again on leaving. RemoveFrom and Close can
// destroy the party passed to them, so callers must not touch it afterwards.
static constexpr TimeSpan BattleDecisionTime(0, 0, 15);

FriendsServer::Party* FriendsServer::FindParty(int64_t id) {
    for (auto& party : _parties)
        if (party->id == id) return party.get();
    return nullptr;
}
// Stops at the first match, which is enough because nobody is in two parties at once.
FriendsServer::Party* FriendsServer::PartyOf(Id member) {
    for (auto& party : _parties)
        if (std::count(party->members.begin(), party->members.end(), member)) return party.get();
    return nullptr;
}
// A missing room and a room hosted by someone else both give null, so callers refuse the two
// alike.
FriendsServer::Party* FriendsServer::Hosted(Id host, int64_t room) {
    Party* party = FindParty(room);
    return party && party->host == host ? party : nullptr;
}
template <class T> void FriendsServer::PushToAll(const Party& party, const T& record, Id except) {
    for (Id member : party.members)
        if (member != except) Push(member, record);
}

// The whole state of the party in one message, used for a new invitation, a completed joining and
// the start of a battle; the event tells the receiver which it is.
RoomInfoEventMessage FriendsServer::Info(const Party& party, FriendEvent event, DateTime timeout) {
    RoomInfoEventMessage info{.Event = event,
                              .RoomId = party.id,
                              .GameSpecificData = party.data,
                              .Timeout = timeout.As(DateTime::Zone::Utc), // "none" must arrive as zero
                              .Party = {},
                              .Host = party.host,
                              .PartyLimit = MostParty};
    for (Id member : party.members) info.Party.Add(Described(PlayerOf(member)));
    return info;
}

void FriendsServer::CreateRoom(const Request& request) {
    // Must come before the new party is added, or PartyOf could find the player in two. It may
    // also set the status to Online, which the last line of this method turns into InRoom.
    if (Party* earlier = PartyOf(request.from.id)) RemoveFrom(*earlier, request.from.id, FriendEvent::RoomLeave);
    auto wanted = request.Read<CreateFriendRoomRequest>();
    _parties.push_back(
        std::make_unique<Party>(Party{++_lastParty, request.from.id, {request.from.id}, wanted.GameSpecificData, {}}));
    Answer(request, FriendRoomResponse{.RoomId = _lastParty, .Result = RoomResult::Success, .PartyLimit = MostParty});
    SetStatus(request.from, FriendStatus::InRoom);
}

// The order of the checks picks the reason the inviter sees. Success implies that the party
// exists, so the caller may dereference it.
RoomResult FriendsServer::CheckRoomInvite(Party* party, const Visitor& from, const Guid& to) {
    if (!party) return RoomResult::NoRoom;
    if (party->host != from.id) return RoomResult::NotAllowed;
    if (!AreFriends(from.player, to)) return RoomResult::NotFriend;
    Id id = IdOf(to);
    // Comes before the status check, because a member is normally InRoom and would otherwise be
    // reported as busy.
    if (std::count(party->members.begin(), party->members.end(), id)) return RoomResult::AlreadyJoined;
    Visitor* invited = Online(id);
    if (!invited) return RoomResult::UserOffline;
    if (invited->status != FriendStatus::Online) return RoomResult::UserBusy;
    // Counts members, not open invitations: with 7 inside, three guests can be invited for the
    // last seat. AcceptRoom therefore checks the limit again.
    if (party->members.size() >= MostParty) return RoomResult::RoomIsFull;
    return party->invited.contains(id) ? RoomResult::AlreadyInvited : RoomResult::Success;
}

void FriendsServer::InviteToRoom(const Request& request) {
    auto invite = request.Read<FriendRoomInviteRequest>();
    Party* party = FindParty(invite.RoomId);
    FriendRoomInviteResponse answer{.RoomId = invite.RoomId,
                                    .Code = CheckRoomInvite(party, request.from, PlayerOf(invite.FriendId))};
    Answer(request, answer);
    if (answer.Code != RoomResult::Success) return;
    DateTime expiry = Now() + RoomInviteTime;
    party->invited[invite.FriendId] = {request.from.id, expiry};
    // The guest gets the description of the party first, so it is there when the invitation naming
    // that room arrives.
    Push(invite.FriendId, Info(*party, FriendEvent::RoomInfo));
    Push(invite.FriendId,
         RoomInviteEventMessage{
             .Event = FriendEvent::RoomInvite, .From = request.from.id, .RoomId = party->id, .Expiry = expiry});
}

void FriendsServer::AcceptRoom(const Request& request) {
    int64_t room = request.Read<FriendRoomRequest>().RoomId;
    Party* party = FindParty(room);
    Id me = request.from.id;
    FriendRoomResponse answer{.RoomId = room, .Result = RoomResult::Success, .PartyLimit = MostParty};
    if (!party)
        answer.Result = RoomResult::NoRoom;
    else if (!party->invited.contains(me))
        answer.Result = RoomResult::NotInvited;
    else if (party->members.size() >= MostParty)
        answer.Result = RoomResult::RoomIsFull;
    Answer(request, answer);
    // A guest refused because the room is full keeps the invitation, and can try again if a seat
    // becomes free before it is withdrawn.
    if (answer.Result != RoomResult::Success) return;
    party->invited.erase(me);
    // Leaving the earlier party hands its host role on, or closes it if the guest was alone there.
    // That erases from the list of parties, and the wanted one is looked up afresh afterwards.
    if (Party* earlier = PartyOf(me); earlier && earlier != party) {
        RemoveFrom(*earlier, me, FriendEvent::RoomLeave);
        party = FindParty(room);
    }
    Push(party->host, RoomInviteEventMessage{.Event = FriendEvent::RoomAccept, .From = me, .RoomId = room});
    party->members.push_back(me); // the guest takes the party only on hearing of their own joining
    PushToAll(*party, RoomJoinEventMessage{
                          .Event = FriendEvent::RoomJoin, .RoomId = room, .Friend = Described(request.from.player)});
    // The join event names just the newcomer; this gives the guest the full member list, the host
    // and the game data.
    Push(me, Info(*party, FriendEvent::RoomInfo));
    SetStatus(request.from, FriendStatus::InRoom);
}

void FriendsServer::RejectRoom(const Request& request) {
    int64_t room = request.Read<FriendRoomRequest>().RoomId;
    Party* party = FindParty(room);
    // The erase returns 1 or 0, so it withdraws the invitation and tells whether there was one. A
    // true result also means the party is not null, which the push below relies on.
    bool wasInvited = party && party->invited.erase(request.from.id);
    Answer(request, FriendRoomResponse{.RoomId = room,
                                       .Result = wasInvited ? RoomResult::Success : RoomResult::NotInvited,
                                       .PartyLimit = MostParty});
    if (wasInvited)
        Push(party->host,
             RoomInviteEventMessage{.Event = FriendEvent::RoomReject, .From = request.from.id, .RoomId = room});
}

void FriendsServer::RemoveFrom(Party& party, Id member, FriendEvent event) {
    // Sent before the erase, so the one who leaves or is kicked hears of it as well.
    PushToAll(party, RoomLeaveKickEventMessage{.Event = event, .RoomId = party.id, .FriendId = member});
    std::erase(party.members, member);
    // Changes InRoom alone: a player who has already moved on to another status, such as one of
    // the game's own, keeps it.
    if (Visitor* visitor = Online(member); visitor && visitor->status == FriendStatus::InRoom)
        SetStatus(*visitor, FriendStatus::Online);
    // Close frees the party, so the method must return here without reading the host.
    if (party.members.empty()) return Close(party);
    if (party.host != member) return;
    party.host = party.members.front();
    PushToAll(party, RoomChangeHostEventMessage{
                         .Event = FriendEvent::RoomHostChange, .RoomId = party.id, .NewHost = party.host});
}

void FriendsServer::WithdrawInvitations(Party& party) {
    // Empties the party's map at once and walks the detached copy, so the invitations are gone
    // before the first push goes out.
    for (const auto& [invited, invitation] : std::exchange(party.invited, {})) {
        auto tell = [&](Id to, Id from) {
            Push(to, RoomInviteEventMessage{.Event = FriendEvent::RoomAutoReject,
                                            .From = from,
                                            .RoomId = party.id,
                                            .Expiry = invitation.until});
        };
        // The present host hears which guest dropped out, while the guest hears the name of
        // whoever invited them, who may have handed over the host role since. When the last member
        // has just left, the host field still names that player.
        tell(party.host, invited);
        tell(invited, invitation.from);
    }
}

// It has sailed. Who is still in it has cancelled or found no way into the battle, and would go on waiting for it.
void FriendsServer::Close(Party& party) {
    // Reached with no members left, from RemoveFrom, or with the host and perhaps others still
    // listed, when a host in battle leaves. In the first case the loop below does nothing.
    WithdrawInvitations(party);
    for (Id member : party.members) {
        if (member == party.host) continue; // has left
        Push(member,
             RoomLeaveKickEventMessage{.Event = FriendEvent::RoomLeave, .RoomId = party.id, .FriendId = member});
        if (Visitor* visitor = Online(member); visitor && visitor->status == FriendStatus::InRoom)
            SetStatus(*visitor, FriendStatus::Online);
    }
    // Destroys the party by comparing addresses; the reference is dead from here on.
    std::erase_if(_parties, [&](const auto& one) { return one.get() == &party; });
}

void FriendsServer::LeaveRoom(const Request& request) {
    Party* party = FindParty(request.Read<FriendRoomRequest>().RoomId);
    // The sender must sit in the very room they name. A stale or foreign room number is ignored,
    // and no answer is sent in either case.
    if (!party || party != PartyOf(request.from.id)) return;
    // The leader's game leaves when the battle's level loads: from then on nobody can call it off.
    bool isInBattle = request.from.status >= FriendStatus::Count; // the game's own statuses begin there
    if (party->host == request.from.id && isInBattle) return Close(*party);
    RemoveFrom(*party, request.from.id, FriendEvent::RoomLeave);
}

void FriendsServer::KickFromRoom(const Request& request) {
    auto kick = request.Read<FriendRoomRequest>();
    Party* party = Hosted(request.from.id, kick.RoomId);
    // The host cannot kick themselves, and the target must be in this party. Testing the party
    // first also keeps a null one from matching the null that PartyOf gives for a player without a
    // party.
    bool isThere = party && kick.FriendId != party->host && PartyOf(kick.FriendId) == party;
    Answer(request, FriendRoomResponse{.RoomId = kick.RoomId,
                                       .Result = isThere ? RoomResult::Success : RoomResult::NotAllowed,
                                       .PartyLimit = MostParty});
    if (isThere) RemoveFrom(*party, kick.FriendId, FriendEvent::RoomKick);
}

void FriendsServer::StartBattle(const Request& request) {
    auto start = request.Read<FriendRoomRequest>();
    Party* party = Hosted(request.from.id, start.RoomId);
    Answer(request, FriendRoomResponse{.RoomId = start.RoomId,
                                       .Result = party ? RoomResult::Success : RoomResult::NotAllowed,
                                       .PartyLimit = MostParty});
    if (!party) return;
    // Stored before Info is built, so the start message carries the new game data.
    party->data = start.GameSpecificData;
    // The host is left out, having asked for the start; the others get a deadline counted from
    // now.
    PushToAll(*party, Info(*party, FriendEvent::RoomStartBattle, Now() + BattleDecisionTime), party->host);
    // Guests who have not accepted by now lose their invitation, though the party itself stays
    // until its members leave or the host's departure closes it.
    WithdrawInvitations(*party);
}

void FriendsServer::UpdateRoom(const Request& request) {
    auto update = request.Read<FriendRoomRequest>();
    Party* party = Hosted(request.from.id, update.RoomId);
    // No answer is sent here, so a sender who is not the host is ignored in silence.
    if (!party) return;
    party->data = update.GameSpecificData;
    PushToAll(
        *party,
        RoomGameDataMessage{.Event = FriendEvent::RoomGameData, .RoomId = party->id, .GameSpecificId = party->data},
        party->host);
}

} // namespace server
