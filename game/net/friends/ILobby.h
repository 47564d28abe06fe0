// Parties, which the friends server calls rooms: a host invites friends, and takes all who came into one battle.
#pragma once

#include "game/net/friends/FriendsDelegate.h"

namespace FriendsClient {

class InviteableFriend;
class InvitedFriend;

ENUM_HERE(RoomStatus, Party, Left, Battle) // the last two are final

class IFriendsRoom : public Referable {
public:
    virtual int64_t RoomId() const = 0;
    virtual bool ImHost() const = 0;
    virtual ::FriendsClient::RoomStatus RoomStatus() const = 0;
    virtual int32_t PartyLimit() const = 0;
    virtual const List<Ref<InvitedFriend>>& Party() const = 0;        // the player too
    virtual const List<Ref<InviteableFriend>>& CanInvite() const = 0; // the host's other friends, offline ones too
    virtual const String& GameSpecificData() const = 0;
    virtual void SetGameSpecificData(const String& data) = 0; // the host's reaches the guests
    virtual TimeSpan BattleCountdown() const = 0;

    // In a room that is no party any more these do nothing and never call back.
    virtual void Leave(FriendsDelegate::FriendsClientCallback callback = {}) = 0;
    virtual void StartBattle(FriendsDelegate::StartBattleCallback callback) = 0;
    void Close() { Leave(); }

    Event<IFriendsRoom&> OnImHost, OnCanInviteChanged, OnPartyChanged, OnStartBattle, OnBattleAlreadyStarted, OnClosed;
    Event<IFriendsRoom&, const FriendStatusChangedMessage&> OnFriendStatus;
    Event<IFriendsRoom&, const Ref<FriendBase>&> OnJoined;
    Event<IFriendsRoom&, QuvId> OnKick, OnLeave;
    Event<IFriendsRoom&, const String&> OnGameData;
    Event<IFriendsRoom&, TimeSpan> OnRoomCountdown;
};

// A friend's invitation to a party.
class IIncomingRoomInvite : public Referable {
public:
    virtual DateTime Timeout() const = 0;
    virtual QuvId FriendId() const = 0;
    virtual const Ref<FriendBase>& FriendInfo() const = 0; // none when the inviter is not among the friends
    virtual Ref<IFriendsRoom> Room() = 0;                  // none while the lobby has not heard of it
    virtual bool Expired() const = 0;
    virtual void Accept(FriendsDelegate::RoomAnswerCallback callback) = 0;
    virtual void Reject(FriendsDelegate::RoomAnswerCallback callback) = 0;

    Event<> OnExpired;
};

class ILobby : public Referable {
public:
    using CreateRoomCallback = std::function<void(RoomResult, const Ref<IFriendsRoom>&)>;

    virtual bool MuteBattleInvitations() const = 0;
    virtual void SetMuteBattleInvitations(bool mute) = 0;        // they wait meanwhile
    virtual Ref<IFriendsRoom> Room() const = 0;                  // the last one made or joined; it may be over
    virtual Ref<IFriendsRoom> GetRoom(int64_t roomId) const = 0; // one to which the player was invited
    virtual void CreateRoom(TimeSpan autostartDelay, const String& gameSpecificData, CreateRoomCallback callback) = 0;

    Event<const Ref<IIncomingRoomInvite>&> OnRoomInvite;
    Event<const Ref<IFriendsRoom>&> OnJoinRoom;    // again with every description of the room that the server sends
    Event<const Ref<IFriendsRoom>&> OnRoomCreated; // also after a failure: with the room before, or none
};

} // namespace FriendsClient
