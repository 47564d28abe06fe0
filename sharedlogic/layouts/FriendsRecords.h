// What the friends server and its clients send each other. Each frame is a Message; its Data holds the record that its
// Type names.
#pragma once

#include "sharedlogic/layouts/PlayerProfileRecords.h"
#include "sharedlogic/layouts/QuvId.h"

// Carries requests, answers and pushed events between a player and the friends service. An outer
// Message holds a number in Type and the encoded inner record in Data, so the receiver must look
// at Type before it can choose a record to decode. FriendEvent is numbered from 128, and several
// names, such as RoomKick, occur in both FriendRequest and FriendEvent, so the enum matters as
// much as the name. Event records repeat their FriendEvent as field 0. FriendInitResponse brings
// the starting picture, with friends, pending invites, gifts and limits, and later events report
// single changes to it. Invites, gifts and rooms are referred to by 64-bit ids, players by QuvId.
ENUM(FriendsClient, FriendRequest, Ping, Init, RemoveFriend, FindFriend, FriendInvite, FriendInviteAccept,
     FriendInviteReject, FriendInviteCancel, RoomCreate, RoomInvite, RoomInviteAccept, RoomInviteReject, RoomLeave,
     RoomKick, RoomStartBattle, RoomUpdate, StatusChange, GiftSend, GiftClaim, FindFriendsByPlayerId)
ENUM(FriendsClient, FriendEvent, FriendInvite = 128, FriendAccept, FriendReject, FriendInviteCancel,
     FriendInviteExpired, FriendRemoved, NewFriend, StatusChanged, Gift, GiftClaimed, RoomInvite, RoomAccept,
     RoomReject, RoomHostChange, RoomJoin, RoomLeave, RoomKick, RoomStartBattle, RoomInfo, RoomGameData, RoomCountdown,
     RoomAutoReject, ProfileUpdate)
ENUM(FriendsClient, FriendInitResult, None, Success, InvalidAuth)
ENUM(FriendsClient, InviteFriendResult, None, Success, MyLimit, OtherLimit, InviteLimit, AlreadyFriend, AlreadySent,
     SelfInvite, Error)
ENUM(FriendsClient, RoomResult, None, Success, NoRoom, RoomTimeout, NotFriend, NotAllowed, NotInvited, InvalidStatus,
     AlreadyJoined, AlreadyInvited, UserOffline, RoomIsFull, UserBusy, Error)
ENUM(FriendsClient, GiftResult, None, Success, NotAllowed, NotFriend, NoGift, Error, StackLimit)

// Plain numbers in Status and StatusCode; games add their own from Count on.
namespace FriendsClient::FriendStatus {
// Offline is 0, so a test for a status above Offline takes in players in a room, players online
// and whatever a game adds. A game's first own status is 3, the value of Count. Another built-in
// status would push Count to 4 and so shift each game status that is counted from it, while peers
// built with the old numbers would still read 3 as the game's. The numbers travel as bare int32_t
// values, with no enum type to show such a mismatch.
constexpr int32_t Offline = 0, InRoom = 1, Online = 2, Count = 3;
}

// Tag: above 0 on a request and on its answer.
MESSAGE(FriendsClient, Message, (0, Type, int32_t), (1, Data, Bytes), (2, Tag, int32_t), (3, Answer, bool))

// The server's limits.
MESSAGE(FriendsClient, SharedConfig, (0, MaxFriends, int32_t), (1, MaxInvites, int32_t), (2, MaxRoomParty, int32_t),
        (3, InviteTTL, TimeSpan), (4, RoomInviteTTL, TimeSpan), (5, GiftCooldown, TimeSpan),
        (6, UnlockGiftsAtMidnight, bool), (7, QuvIdMixed, bool), (8, GiftsStackSize, int32_t),
        (9, DontCloseRoomOnBattleStart, bool))

// A player as the friends service knows him. NextGift: when he may get the next one.
MESSAGE(FriendsClient, FriendBase, (0, Profile, Ref<ServerShared::PlayerProfile::ProfileDTO>), (1, Id, QuvId),
        (3, Status, int32_t), (4, LastStatus, DateTime), (5, NextGift, DateTime))

MESSAGE(FriendsClient, InviteFriendDescription, (0, InviteId, int64_t), (1, FromId, QuvId),
        (2, FriendInfo, Ref<FriendBase>), (3, ExpireTime, DateTime))

MESSAGE(FriendsClient, GiftDescription, (0, From, QuvId), (1, To, QuvId), (2, GameSpecificId, int32_t),
        (3, Id, int64_t), (4, FriendInfo, Ref<FriendBase>))

MESSAGE(FriendsClient, FriendInitRequest, (0, PlayerId, Guid), (1, AuthData, Masked<String>))

MESSAGE(FriendsClient, FriendOpRequest, (0, FriendId, QuvId))

MESSAGE(FriendsClient, FriendInviteOpRequest, (0, Id, int64_t))

MESSAGE(FriendsClient, CreateFriendRoomRequest, (0, AutoStartDelay, TimeSpan), (1, GameSpecificData, String))

MESSAGE(FriendsClient, FriendRoomInviteRequest, (0, SenderId, QuvId), (1, FriendId, QuvId), (2, RoomId, int64_t))

MESSAGE(FriendsClient, FriendRoomRequest, (0, RoomId, int64_t), (1, FriendId, QuvId), (2, GameSpecificData, String))

MESSAGE(FriendsClient, FriendStatusNotify, (0, Status, int32_t))

MESSAGE(FriendsClient, FriendGiftRequest, (0, FriendId, QuvId), (1, GameSpecificId, int32_t), (2, GiftId, int64_t))

MESSAGE(FriendsClient, FindFriendsRequest, (0, PlayerIds, List<Guid>))

MESSAGE(FriendsClient, FriendInitResponse, (0, Code, FriendInitResult), (1, Info, Ref<FriendBase>),
        (2, InvitedFriends, List<QuvId>), (3, Friends, List<Ref<FriendBase>>),
        (4, PendingFriendInvites, List<Ref<InviteFriendDescription>>), (5, Gifts, List<Ref<GiftDescription>>),
        (9, Config, SharedConfig))

MESSAGE(FriendsClient, FriendBaseResponse, (0, Friends, List<Ref<FriendBase>>))

MESSAGE(FriendsClient, FriendInviteResponse, (0, InviteId, int64_t), (1, Result, InviteFriendResult))

MESSAGE(FriendsClient, FriendRoomResponse, (0, RoomId, int64_t), (1, Result, RoomResult), (2, PartyLimit, int32_t))

MESSAGE(FriendsClient, FriendRoomInviteResponse, (0, RoomId, int64_t), (1, Code, RoomResult))

MESSAGE(FriendsClient, FriendGiftResponse, (0, Result, GiftResult), (1, GiftId, int64_t), (2, NextGift, DateTime))

MESSAGE(FriendsClient, FriendEventMessage, (0, Event, FriendEvent), (1, From, QuvId))

MESSAGE(FriendsClient, FriendsInviteEventMessage, (0, Event, FriendEvent), (1, From, QuvId), (2, InviteId, int64_t),
        (3, FriendInfo, Ref<FriendBase>), (4, ExpireTime, DateTime))

MESSAGE(FriendsClient, FriendsInviteCancelEventMessage, (0, Event, FriendEvent), (1, From, QuvId),
        (2, InviteId, int64_t))

MESSAGE(FriendsClient, FriendStatusChangedMessage, (0, Event, FriendEvent), (1, From, QuvId), (2, StatusCode, int32_t),
        (3, Time, DateTime))

MESSAGE(FriendsClient, FriendGiftEventMessage, (0, Event, FriendEvent), (1, From, QuvId), (2, GameSpecificId, int32_t),
        (3, GiftId, int64_t))

MESSAGE(FriendsClient, FriendsProfileUpdateMessage, (0, Event, FriendEvent), (1, From, QuvId),
        (2, Profile, Ref<ServerShared::PlayerProfile::ProfileDTO>))

MESSAGE(FriendsClient, RoomInviteEventMessage, (0, Event, FriendEvent), (1, From, QuvId), (2, RoomId, int64_t),
        (3, Expiry, DateTime))

MESSAGE(FriendsClient, RoomJoinEventMessage, (0, Event, FriendEvent), (1, RoomId, int64_t),
        (2, Friend, Ref<FriendBase>), (3, Timeout, DateTime))

MESSAGE(FriendsClient, RoomLeaveKickEventMessage, (0, Event, FriendEvent), (2, RoomId, int64_t), (3, FriendId, QuvId))

MESSAGE(FriendsClient, RoomChangeHostEventMessage, (0, Event, FriendEvent), (1, RoomId, int64_t), (2, NewHost, QuvId),
        (3, Timeout, DateTime))

MESSAGE(FriendsClient, RoomHostChangeEventMessage, (0, Event, FriendEvent), (1, InviteId, int64_t), (2, OldHost, QuvId),
        (3, NewHost, QuvId), (4, AutostartDelay, TimeSpan))

MESSAGE(FriendsClient, RoomInfoEventMessage, (0, Event, FriendEvent), (1, RoomId, int64_t),
        (2, GameSpecificData, String), (3, Timeout, DateTime), (4, Party, List<Ref<FriendBase>>), (5, Host, QuvId),
        (6, PartyLimit, int32_t))

MESSAGE(FriendsClient, RoomGameDataMessage, (0, Event, FriendEvent), (1, RoomId, int64_t), (2, GameSpecificId, String))

MESSAGE(FriendsClient, RoomCountdownEventMessage, (0, Event, FriendEvent), (1, RoomId, int64_t), (2, Timeout, DateTime))

MESSAGE(FriendsClient, RoomStartBattleEventMessage, (0, Event, FriendEvent), (1, RoomId, int64_t),
        (2, GameData, String))

// An older envelope, with the three records after it.
MESSAGE(FriendsClient, FriendServerMessage, (0, Sender, QuvId), (1, ClientTag, uint32_t), (2, CommandType, int32_t),
        (3, CommandData, Bytes))

MESSAGE(FriendsClient, FriendServerMessageInviteFriend, (0, Dest, QuvId))

MESSAGE(FriendsClient, FriendServerMessageServerResponse, (0, Error, int32_t), (1, ClientTag, uint32_t))

MESSAGE(FriendsClient, FriendServerMessageStatusChanged, (1, Status, int32_t))
