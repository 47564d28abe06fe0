// Speaks with the friends server: logs in on every new connection, sends the commands, gives each answer to whoever
// asked, and raises what the server sends unasked. It owns the friend list and the lobby. Main thread only; there are
// no time-outs, so a callback whose answer is lost is never called.
#pragma once

#include "base/Container.h"
#include "game/net/friends/IFriendsClientPrivate.h"
#include "game/net/friends/protocol/FriendsServerAnswerToCallback.h"

#include <any>
#include <set>

// Commands leave through two private templates: `Request` ties a record to the router for its
// answer type and to the caller's callback, while `Notify` can report only the result of the
// write. What the server sends unasked enters at `IncomingMessage` and goes on as inherited
// events, which listeners such as a friend context filter by player id. `Start` comes first, and
// the accessors for list and lobby have nothing to give until a login succeeds. Room invitations
// have state of their own, for muting, repeats and cooldowns.
class ITimeProvider;

namespace FriendsClient {

class FriendInviteContext;
class FriendList;
class Lobby;
class MessageClient;

class FriendsClient : public IFriendsClientPrivate {
public:
    FriendsClient(const Guid& playerId, const String& authData);       // nothing is sent before `Start`
    void SetAuthData(const String& authData) { _authData = authData; } // for the next login
    void Dispose();
    // `std::any` hides the record's type from the compiler, so a record that does not fit `evt`
    // shows up only at run time.
    void IncomingMessage(FriendEvent evt, const std::any& record); // which holds the record of that event

    QuvId Id() const override { return _id; }
    bool IsConnected() const override { return _messageProvider && _messageProvider->IsConnected(); }
    bool Initialized() const override { return _initialized; }
    int32_t Status() const override;
    void SetStatus(int32_t status) override { StatusChanged(status); }
    Ref<IFriendList> FriendList() const override;
    Ref<ILobby> Lobby() const override;
    SharedConfig Config() const override { return _config; }

    void Start() override;
    void Stop() override { _messageProvider->Stop(); }
    // `FriendContext::Close` relies on this to end its subscriptions here in one call. Events of
    // other objects, such as a gift's `OnClaimed`, are not covered.
    void StopListening(const Referable* owner) override;
    bool MuteBattleInvitations() const override { return _muteBattleInvites; }
    void SetMuteBattleInvitations(bool mute) override;
    DateTime GetRoomInviteCooldown(QuvId friendId) const override;
    List<Ref<FriendBase>> GetFriends() const override;
    bool IsMyFriend(QuvId id) const override { return !!FriendOf(id); }
    void IncomingInvite(const FriendsInviteEventMessage& invite) override { OnInvite(invite); }

    Ref<IFriendInviteContext> GetInvitationByFriend(QuvId friendId) const override;
    Ref<IFriendInviteContext> CreateInvitaion(QuvId friendId, FriendsDelegate::InviteFriendCallback) override;
    // A friend context calls this once its removal command is written and again when the server
    // confirms, so a friend without an invitation must be accepted.
    void RemoveInvitationByFriend(QuvId friendId) override;

    void FindFriend(QuvId id, FriendsDelegate::FindFriendCallback) override;
    void FindFriends(const List<Guid>& playerIds, FriendsDelegate::FindFriendsCallback) override;
    void InviteFriend(QuvId id, FriendsDelegate::InviteFriendCallback) override;
    void InviteFriendAnswer(int64_t inviteId, bool accept, FriendsDelegate::InviteFriendCallback) override;
    bool InviteFriendCancel(int64_t inviteId) override;
    // The callback learns only that the command was written; the server's confirmation arrives
    // separately, as `OnFriendRemoved`.
    void RemoveFriend(QuvId id, FriendsDelegate::FriendsClientCallback) override;
    void CreateRoom(TimeSpan autostartDelay, const String& data, FriendsDelegate::CreateRoomAnswerCallback) override;
    void InviteRoom(int64_t roomId, QuvId friendId, FriendsDelegate::RoomAnswerCallback) override;
    void InviteRoomAnswer(int64_t roomId, bool accept, FriendsDelegate::RoomAnswerCallback) override;
    void LeaveRoom(int64_t roomId, FriendsDelegate::FriendsClientCallback) override;
    void KickRoom(int64_t roomId, QuvId friendId, FriendsDelegate::RoomAnswerCallback) override;
    void StartBattle(int64_t roomId, const String& data, FriendsDelegate::StartBattleCallback) override;
    void RoomUpdate(int64_t roomId, const String& data) override;
    void SendGift(QuvId friendId, int32_t gameSpecificId, FriendsDelegate::FriendGiftCallback) override;
    void ClaimGift(int64_t giftId, FriendsDelegate::FriendGiftCallback) override;
    void StatusChanged(int32_t statusId) override;

private:
    static constexpr int32_t Server = 1;
    template <class T> using Router = Ref<FriendsServerAnswerToCallback<T>>;
    template <class T> class FriendsClientMessageHandler;
    class FriendsMessageClientDispatcher;

    template <class Visit> void ForEachPush(Visit visit) const;
    // `Answer` is deduced from `router` alone, because the nested `Callback` type cannot take part
    // in deduction. That lets callers pass a plain lambda.
    template <class Answer, class T> void Request(FriendRequest command, const T& record, const Router<Answer>& router,
                                                  typename FriendsServerAnswerToCallback<Answer>::Callback callback);
    template <class T> bool Notify(FriendRequest command, const T& record); // whether it was written

    void Init();
    // Runs for later logins too. Screens keep the list object, so its contents have to be
    // replaced, not the object.
    void OnInitAnswer(const FriendInitResponse& answer);
    void OfferRoomInvite(const RoomInviteEventMessage& invite);
    Ref<FriendBase> FriendOf(QuvId id) const;

    Guid _playerId;
    String _authData;
    QuvId _id;
    bool _initialized = false;
    SharedConfig _config;
    // The leading `::` is needed: in this class `FriendsClient` names the class, and `FriendList`
    // its method.
    Ref<::FriendsClient::FriendList> _friendList;
    Ref<::FriendsClient::Lobby> _lobby;
    List<Ref<FriendInviteContext>> _friendInviteContexts;

    bool _muteBattleInvites = false;
    std::vector<RoomInviteEventMessage> _postponedInvites;
    // The expiry is part of the key, so a renewed invitation counts as new: (7, 40, 1000) twice is
    // one entry, but (7, 40, 1060) is another.
    std::set<std::tuple<QuvId, int64_t, int64_t>> _shownRoomInvites; // sender, room, expiry
    std::unordered_map<QuvId, DateTime> _roomReinviteCooldown;

    Service<ITimeProvider> _time;
    Ref<IMessageProviderEvents> _messageProvider;
    Ref<IMessageSender> _messageSender;
    Ref<MessageClient> _messageClient;
    Router<FriendInitResponse> _initResponse;
    Router<FriendBaseResponse> _friendBaseResponse;
    Router<FriendInviteResponse> _friendInviteResponse;
    Router<FriendRoomResponse> _roomResponse;
    Router<FriendGiftResponse> _giftResponse;
    Router<FriendRoomInviteResponse> _lobbyInviteResponse;
};

} // namespace FriendsClient
