/*
 * Logs in to the friends server, sends it the player's commands and raises events for what it
 * sends unasked. Pushes go from a typed handler through IncomingMessage to their event, all by the
 * one table in ForEachPush. Commands leave through Request, whose answer finds its callback by a
 * tag, or through Notify, which awaits none. A new connection sends Init first, and the answer
 * fills the friend list and the lobby. Both are null before the first successful login and after
 * Dispose, and later logins refill the same objects.
 */
#include "game/net/friends/FriendsClient.h"

#include "game/net/friends/model/FriendInviteContext.h"
#include "game/net/friends/model/FriendList.h"
#include "game/net/friends/model/Lobby.h"
#include "game/net/friends/protocol/MessageDispatchers.h"
#include "game/net/friends/transport/TransportFactories.h"
#include "game/services/gameserver/ITimeProvider.h"

namespace FriendsClient {

using namespace FriendsDelegate;

// ---- what the server sends unasked

// The event that each of them raises; its argument is the record that travels.
template <class Visit> void FriendsClient::ForEachPush(Visit visit) const {
    // A pair added here gets its handler, its raising and its unsubscribing with no other change,
    // as long as its id lies between FriendInvite and ProfileUpdate, the range that
    // IncomingMessage lets through.
    visit(FriendEvent::FriendInvite, OnInvite);
    visit(FriendEvent::FriendAccept, OnInviteAccepted);
    visit(FriendEvent::FriendReject, OnInviteRejected);
    visit(FriendEvent::FriendInviteCancel, OnInviteCanceled);
    visit(FriendEvent::FriendInviteExpired, OnInviteExpired);
    visit(FriendEvent::FriendRemoved, OnFriendRemoved);
    visit(FriendEvent::NewFriend, OnNewFriend);
    visit(FriendEvent::StatusChanged, OnFriendStatus);
    visit(FriendEvent::Gift, OnFriendGift);
    visit(FriendEvent::GiftClaimed, OnFriendGiftClaimed);
    // IncomingMessage does not raise this event through the table, but the pair is still needed:
    // it registers the handler and lets StopListening find the event.
    visit(FriendEvent::RoomInvite, OnRoomInvite);
    visit(FriendEvent::RoomAccept, OnRoomAccept);
    visit(FriendEvent::RoomReject, OnRoomReject);
    visit(FriendEvent::RoomHostChange, OnRoomNewHost);
    visit(FriendEvent::RoomJoin, OnRoomJoin);
    visit(FriendEvent::RoomLeave, OnRoomLeave);
    visit(FriendEvent::RoomKick, OnRoomKick);
    visit(FriendEvent::RoomStartBattle, OnRoomStartBattle);
    visit(FriendEvent::RoomInfo, OnRoomInfo);
    visit(FriendEvent::RoomGameData, OnRoomGameData);
    visit(FriendEvent::RoomCountdown, OnRoomCountdown);
    visit(FriendEvent::RoomAutoReject, OnRoomAutoReject);
    visit(FriendEvent::ProfileUpdate, OnProfileUpdate);
}

// Knows the record type of one push, so that the bytes can be read before the type is hidden in a
// std::any. The reference to the client is weak because the client holds the MessageClient that
// was given these handlers; a strong one would close a ring and keep the client alive.
template <class T> class FriendsClient::FriendsClientMessageHandler : public IMessageHandler {
public:
    FriendsClientMessageHandler(FriendsClient& client, FriendEvent eventType)
        : _client(&client), _eventType(eventType) {}
    void Handle(int32_t, const Bytes& data, int32_t, const Ref<IAnswerContext>&) override {
        _client->IncomingMessage(_eventType, FriendServerSerializer::Deserialize<T>(data));
    }

private:
    WeakRef<FriendsClient> _client;
    FriendEvent _eventType;
};

class FriendsClient::FriendsMessageClientDispatcher : public StMessageDispatcher {
public:
    explicit FriendsMessageClientDispatcher(FriendsClient& client) {
        // T is deduced from each event's argument, so the type that is read from the bytes cannot
        // differ from the one that the event passes on.
        client.ForEachPush([&]<class T>(FriendEvent id, const Event<const T&>&) {
            RegisterHandler(static_cast<int32_t>(id), New<FriendsClientMessageHandler<T>>(client, id));
        });
    }
};

void FriendsClient::IncomingMessage(FriendEvent evt, const std::any& record) {
    if (evt < FriendEvent::FriendInvite || evt > FriendEvent::ProfileUpdate) throw RangeError("evt");
    // Invitations to rooms take their own way, as they may have to wait or may have been shown
    // already.
    if (evt == FriendEvent::RoomInvite) return OfferRoomInvite(std::any_cast<const RoomInviteEventMessage&>(record));
    // Noted before the event is raised, so that its subscribers already find the new time in
    // GetRoomInviteCooldown. With a cooldown of 30 seconds, a refusal at 12:00:00 gives 12:00:30;
    // a cooldown of zero notes nothing.
    if (evt == FriendEvent::RoomReject && RoomReinviteCooldown > TimeSpan())
        _roomReinviteCooldown[std::any_cast<const RoomInviteEventMessage&>(record).From] =
            _time->Now() + RoomReinviteCooldown;
    ForEachPush([&]<class T>(FriendEvent id, const Event<const T&>& event) {
        // The id must be compared before the cast: the visitor runs for each event in the table,
        // and any_cast throws when the record is of another type.
        if (id == evt) event(std::any_cast<const T&>(record));
    });
}

void FriendsClient::StopListening(const Referable* owner) {
    // Reaches only the events in the table. Subscriptions to others, such as OnConnected or
    // OnInitialized, stay and have to be ended by themselves.
    ForEachPush([owner](FriendEvent, const auto& event) { event.Unsubscribe(owner); });
}

void FriendsClient::OfferRoomInvite(const RoomInviteEventMessage& invite) {
    // A postponed invitation is not yet marked as shown; otherwise it would be taken for a repeat
    // when it is offered again.
    if (_muteBattleInvites) return _postponedInvites.push_back(invite);
    // The same sender, room and expiry count as one invitation, which is shown once. If the friend
    // invites to the same room again with a later expiry, that is a new one and is shown.
    if (_shownRoomInvites.emplace(invite.From, invite.RoomId, invite.Expiry.Ticks()).second) OnRoomInvite(invite);
}

void FriendsClient::SetMuteBattleInvitations(bool mute) {
    // Set before the loop, or OfferRoomInvite would postpone each invitation again.
    _muteBattleInvites = mute;
    if (mute) return;
    // The list is emptied before any event is raised, so a subscriber may mute again during the
    // loop: the remaining invitations then go into the fresh list. Those that expired while
    // waiting are dropped.
    for (const RoomInviteEventMessage& invite : std::exchange(_postponedInvites, {}))
        if (invite.Expiry >= _time->Now()) OfferRoomInvite(invite);
}

DateTime FriendsClient::GetRoomInviteCooldown(QuvId friendId) const {
    // A friend without an entry gives the default DateTime. Entries are not removed here once they
    // have passed, so the caller has to compare the result with the present time.
    auto mark = _roomReinviteCooldown.find(friendId);
    return mark == _roomReinviteCooldown.end() ? DateTime() : mark->second;
}

// ---- connection and login

FriendsClient::FriendsClient(const Guid& playerId, const String& authData) : _playerId(playerId), _authData(authData) {
    // Makes a router of the fitting type for each member. Commands with the same kind of answer
    // share one, and the tags keep their callbacks apart.
    auto make = [](auto&... routers) { ((routers = New<typename std::decay_t<decltype(routers)>::Type>()), ...); };
    make(_initResponse, _friendBaseResponse, _friendInviteResponse, _roomResponse, _giftResponse, _lobbyInviteResponse);
    Service<IFriendsClientTransportFactory> factory;
    // The order matters: the sender and the message client are both built on the provider. Nothing
    // connects here; that is left to Start.
    _messageProvider = factory->CreateMessageProvider();
    _messageSender = factory->CreateMessageSender(_messageProvider);
    _messageClient = New<MessageClient>(*_messageProvider, New<FriendsMessageClientDispatcher>(*this));
    _messageProvider->OnConnected.Subscribe(this, [this] {
        Init(); // goes out before whatever the subscribers send
        OnConnected();
    });
    _messageProvider->OnConnectionError.Subscribe(this, [this] { OnConnectionError(); });
    _messageProvider->OnDisconnected.Subscribe(this, [this] { OnDisconnected(); });
}

void FriendsClient::Start() {
    // Asked before the provider starts. A connection that was already up gets its new login here,
    // while one that comes up later gets it from the OnConnected subscription; asking afterwards
    // could log in twice.
    bool wasConnected = _messageProvider->IsConnected();
    _messageProvider->Start();
    if (wasConnected) Init();
}

void FriendsClient::Dispose() {
    // The member is emptied before Close runs, so whatever that calls back finds no list, and
    // Status answers Offline. The sender goes last, and after that no command may be given, since
    // Request and Notify use it unchecked.
    if (_friendList) std::exchange(_friendList, nullptr)->Close();
    if (_lobby) std::exchange(_lobby, nullptr)->Dispose();
    for (const Ref<FriendInviteContext>& invitation : _friendInviteContexts) invitation->Close();
    _friendInviteContexts.Clear();
    _messageClient = nullptr;
    _messageSender = nullptr;
    _messageProvider = nullptr;
}

template <class Answer, class T>
void FriendsClient::Request(FriendRequest command, const T& record, const Router<Answer>& router,
                            typename FriendsServerAnswerToCallback<Answer>::Callback callback) {
    // The sender picks the tag, so the callback can be registered only once the request has been
    // handed over.
    int32_t tag = _messageSender->Request(Server, static_cast<int32_t>(command),
                                          FriendServerSerializer::Serialize(record), router);
    router->RegisterCallback(tag, std::move(callback));
}

// True means that the sender is valid after the call, not that the server has received or accepted
// anything.
template <class T> bool FriendsClient::Notify(FriendRequest command, const T& record) {
    _messageSender->Notify(Server, static_cast<int32_t>(command), FriendServerSerializer::Serialize(record));
    return _messageSender->IsValid();
}

void FriendsClient::Init() {
    // _authData is read anew at each login, so a changed value takes effect with the next one.
    Request(FriendRequest::Init, FriendInitRequest{.PlayerId = _playerId, .AuthData = _authData}, _initResponse,
            [this](const FriendInitResponse& answer) { OnInitAnswer(answer); });
}

void FriendsClient::OnInitAnswer(const FriendInitResponse& answer) {
    // A refusal leaves the list, the lobby and the invitations as they were, and only the
    // subscribers hear of it. Other failures throw and raise no event.
    if (answer.Code == FriendInitResult::InvalidAuth) return OnInitialized(answer.Code);
    if (answer.Code != FriendInitResult::Success)
        throw FormatError(fmt::format("Init result {} is not supported.", static_cast<int32_t>(answer.Code)));
    // Must be read before Reinit is given the server's record of the player; StatusChanged below
    // needs the old value.
    int32_t before = Status();
    _id = answer.Info->Id;
    for (QuvId invited : OrEmpty(answer.InvitedFriends))
        _friendInviteContexts.Add(New<FriendInviteContext>(*this, invited, nullptr));
    // Made once and then refilled, so references handed out earlier stay good after a new login.
    // The full name is needed because the method FriendList hides the class inside this one; the
    // same goes for Lobby.
    if (!_friendList) _friendList = New<::FriendsClient::FriendList>(*this);
    _friendList->Reinit(answer.Info, answer.Friends, answer.PendingFriendInvites, answer.Gifts);
    _config = answer.Config;
    if (_lobby)
        _lobby->Reinit(_config.DontCloseRoomOnBattleStart);
    else
        _lobby = New<::FriendsClient::Lobby>(*this, _config.DontCloseRoomOnBattleStart);
    if (_config.QuvIdMixed) QuvId::SetMode(QuvIdMode::Mixed);
    _initialized = true;
    // Comes before OnInitialized, so that its subscribers already see the restored status.
    if (before >= FriendStatus::Count) StatusChanged(before); // a battle outlasts the connection, and a party does not
    OnInitialized(answer.Code);
}

// ---- what is known

Ref<IFriendList> FriendsClient::FriendList() const { return _friendList; }
Ref<ILobby> FriendsClient::Lobby() const { return _lobby; }
int32_t FriendsClient::Status() const { return _friendList ? _friendList->Me()->Status : FriendStatus::Offline; }

// Builds a new list at each call, empty before the first login, so changing it does not change who
// is a friend.
List<Ref<FriendBase>> FriendsClient::GetFriends() const {
    List<Ref<FriendBase>> records;
    if (_friendList)
        for (const Ref<IFriendContext>& one : _friendList->Friends()) records.Add(one->FriendInfo());
    return records;
}

Ref<FriendBase> FriendsClient::FriendOf(QuvId id) const {
    return GetFriends().Find([id](const Ref<FriendBase>& one) { return one->Id == id; });
}

Ref<IFriendInviteContext> FriendsClient::GetInvitationByFriend(QuvId friendId) const {
    return _friendInviteContexts.Find([friendId](const auto& one) { return one->FriendId() == friendId; });
}

// Those that it replaces stay open for whoever holds them.
Ref<IFriendInviteContext> FriendsClient::CreateInvitaion(QuvId friendId, InviteFriendCallback callback) {
    // Taking out the older ones first leaves one invitation per friend, so GetInvitationByFriend
    // finds the new one.
    _friendInviteContexts.RemoveAll([friendId](const auto& one) { return one->FriendId() == friendId; });
    _friendInviteContexts.Add(New<FriendInviteContext>(*this, friendId, std::move(callback)));
    return _friendInviteContexts.Last();
}

void FriendsClient::RemoveInvitationByFriend(QuvId friendId) {
    // Unlike CreateInvitaion, this also closes what it takes out.
    CloseAndRemove(_friendInviteContexts, [friendId](const auto& one) { return one->FriendId() == friendId; });
}

// ---- commands

static auto UnpackInvite(InviteFriendCallback callback) {
    // These three take an answer record apart into the plain arguments of the caller's callback,
    // so that commands with the same answer can share them.
    return [callback](const FriendInviteResponse& answer) { Tell(callback, answer.InviteId, answer.Result); };
}
static auto UnpackRoom(RoomAnswerCallback callback) {
    return [callback](const FriendRoomResponse& answer) { Tell(callback, answer.RoomId, answer.Result); };
}
static auto UnpackGift(FriendGiftCallback callback) {
    return
        [callback](const FriendGiftResponse& answer) { Tell(callback, answer.GiftId, answer.Result, answer.NextGift); };
}

void FriendsClient::StatusChanged(int32_t statusId) {
    if (!_friendList) return;
    // The player's own record changes at once, connected or not, and Status reads it from there.
    // Before the first login there is no record, and the change is dropped.
    _friendList->Me()->Status = statusId;
    _friendList->Me()->LastStatus = _time->Now();
    if (_messageProvider->IsConnected()) // else the next login tells it
        Notify(FriendRequest::StatusChange, FriendStatusNotify{.Status = statusId});
}

void FriendsClient::FindFriend(QuvId id, FindFriendCallback callback) {
    // Without a login, or for a known friend, the callback runs before FindFriend returns;
    // otherwise it waits for the server. Callers must be ready for both.
    if (!_friendList) return callback(nullptr);
    if (Ref<FriendBase> known = FriendOf(id)) return callback(known);
    Request(FriendRequest::FindFriend, FriendOpRequest{.FriendId = id}, _friendBaseResponse,
            [callback](const FriendBaseResponse& answer) {
                callback(answer.Friends.IsNullOrEmpty() ? nullptr : answer.Friends.First());
            });
}

void FriendsClient::FindFriends(const List<Guid>& playerIds, FindFriendsCallback callback) {
    // Asks the server even about known friends, and passes the list on as it came, without
    // FindFriend's check for null or empty.
    Request(FriendRequest::FindFriendsByPlayerId, FindFriendsRequest{.PlayerIds = playerIds}, _friendBaseResponse,
            [callback](const FriendBaseResponse& answer) { callback(answer.Friends); });
}

void FriendsClient::InviteFriend(QuvId id, InviteFriendCallback callback) {
    Request(FriendRequest::FriendInvite, FriendOpRequest{.FriendId = id}, _friendInviteResponse,
            UnpackInvite(callback));
}

void FriendsClient::InviteFriendAnswer(int64_t inviteId, bool accept, InviteFriendCallback callback) {
    // Both answers carry the same record; only the command tells yes from no.
    Request(accept ? FriendRequest::FriendInviteAccept : FriendRequest::FriendInviteReject,
            FriendInviteOpRequest{.Id = inviteId}, _friendInviteResponse, UnpackInvite(callback));
}

bool FriendsClient::InviteFriendCancel(int64_t inviteId) {
    return Notify(FriendRequest::FriendInviteCancel, FriendInviteOpRequest{.Id = inviteId});
}

void FriendsClient::RemoveFriend(QuvId id, FriendsClientCallback callback) {
    // The callback runs before this returns, with the result of Notify. The friend list is not
    // touched here.
    Tell(callback, Notify(FriendRequest::RemoveFriend, FriendOpRequest{.FriendId = id}));
}

void FriendsClient::SendGift(QuvId friendId, int32_t gameSpecificId, FriendGiftCallback callback) {
    Request(FriendRequest::GiftSend, FriendGiftRequest{.FriendId = friendId, .GameSpecificId = gameSpecificId},
            _giftResponse, UnpackGift(callback));
}

void FriendsClient::ClaimGift(int64_t giftId, FriendGiftCallback callback) {
    // Shares its record type with SendGift but fills only the gift's id, where SendGift names the
    // friend and the kind of gift.
    Request(FriendRequest::GiftClaim, FriendGiftRequest{.GiftId = giftId}, _giftResponse, UnpackGift(callback));
}

void FriendsClient::CreateRoom(TimeSpan autostartDelay, const String& data, CreateRoomAnswerCallback callback) {
    Request(
        FriendRequest::RoomCreate,
        CreateFriendRoomRequest{.AutoStartDelay = autostartDelay + BattleStartDecisionDelay, .GameSpecificData = data},
        _roomResponse,
        [callback](const FriendRoomResponse& answer) { callback(answer.RoomId, answer.PartyLimit, answer.Result); });
}

void FriendsClient::InviteRoom(int64_t roomId, QuvId friendId, RoomAnswerCallback callback) {
    // _id comes from the login's answer, so this needs a successful login first.
    Request(FriendRequest::RoomInvite, FriendRoomInviteRequest{.SenderId = _id, .FriendId = friendId, .RoomId = roomId},
            _lobbyInviteResponse,
            [callback](const FriendRoomInviteResponse& answer) { Tell(callback, answer.RoomId, answer.Code); });
}

void FriendsClient::InviteRoomAnswer(int64_t roomId, bool accept, RoomAnswerCallback callback) {
    // Answers by the room's id, where InviteFriendAnswer goes by the invitation's.
    Request(accept ? FriendRequest::RoomInviteAccept : FriendRequest::RoomInviteReject,
            FriendRoomRequest{.RoomId = roomId}, _roomResponse, UnpackRoom(callback));
}

void FriendsClient::LeaveRoom(int64_t roomId, FriendsClientCallback callback) {
    // As in RemoveFriend, the callback does not wait for the server.
    Tell(callback, Notify(FriendRequest::RoomLeave, FriendRoomRequest{.RoomId = roomId}));
}

void FriendsClient::KickRoom(int64_t roomId, QuvId friendId, RoomAnswerCallback callback) {
    Request(FriendRequest::RoomKick, FriendRoomRequest{.RoomId = roomId, .FriendId = friendId}, _roomResponse,
            UnpackRoom(callback));
}

void FriendsClient::StartBattle(int64_t roomId, const String& data, StartBattleCallback callback) {
    Request(FriendRequest::RoomStartBattle, FriendRoomRequest{.RoomId = roomId, .GameSpecificData = data},
            _roomResponse, [callback](const FriendRoomResponse& answer) { Tell(callback, answer.Result); });
}

void FriendsClient::RoomUpdate(int64_t roomId, const String& data) {
    // The result of Notify is dropped, so the caller does not learn whether the update could be
    // sent.
    Notify(FriendRequest::RoomUpdate, FriendRoomRequest{.RoomId = roomId, .GameSpecificData = data});
}

} // namespace FriendsClient
