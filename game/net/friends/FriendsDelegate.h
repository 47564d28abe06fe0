// The callbacks of the friends client. An answer may come much later or never, so screens hand in `Bound(this, …)`.
// Any of them may be empty, except those that bring what was looked for.
#pragma once

#include "base/Event.h"
#include "sharedlogic/layouts/FriendsRecords.h"

namespace FriendsClient {

using S::QuvId;

namespace FriendsDelegate {
using FriendsClientCallback = std::function<void(bool written)>;
using FriendGiftCallback = std::function<void(int64_t giftId, GiftResult, DateTime nextGift)>;
using InviteFriendCallback = std::function<void(int64_t inviteId, InviteFriendResult)>;
using RoomAnswerCallback = std::function<void(int64_t roomId, RoomResult)>;
using StartBattleCallback = std::function<void(RoomResult)>;
using CreateRoomAnswerCallback = std::function<void(int64_t roomId, int32_t partyLimit, RoomResult)>;
using FindFriendCallback = std::function<void(const Ref<FriendBase>&)>;
using FindFriendsCallback = std::function<void(const List<Ref<FriendBase>>&)>;
} // namespace FriendsDelegate

// Of an invitation that the player has sent, to be friends or to a party.
ENUM_HERE(InviteStatus, None, Pending, Accepted, Rejected, AutoRejected, Error)

namespace InviteStatusExtensions {
inline bool CanResend(InviteStatus status) {
    return status != InviteStatus::Pending && status != InviteStatus::Accepted;
}
} // namespace InviteStatusExtensions

} // namespace FriendsClient

// The statuses in which friends see each other: those of the friends service, and this game's own.
namespace RuzuvedaroRoroverAvadir {
using FriendsClient::FriendStatus::InRoom, FriendsClient::FriendStatus::Offline, FriendsClient::FriendStatus::Online;
constexpr int32_t InBattle = FriendsClient::FriendStatus::Count, Count = InBattle + 1;
} // namespace RuzuvedaroRoroverAvadir
