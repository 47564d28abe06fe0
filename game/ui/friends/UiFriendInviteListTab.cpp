#include "game/ui/friends/UiFriendInviteListTab.h"

#include "game/kit/players/UiPlayerInfoItem.h"
#include "game/ui/friends/UiFriendStatusText.h"

COMPONENT(UiFriendInviteListTab, BASE(UiFriendRowsTab))
COMPONENT(UiFriendInviteListItem, BASE(UiFriendRow), FIELD(_btnAcceptInvitation), FIELD(_btnRejectInvitation),
          HANDLER(OnAcceptInvitation), HANDLER(OnRejectInvitation))

void UiFriendInviteListTab::InitInvites() {
    Clean();
    if (!FriendList) return;
    for (const auto& invite : FriendList->FriendInvitations()) AddRow<UiFriendInviteListItem>(invite);
}

void UiFriendInviteListItem::SetData(const Ref<FriendsClient::IIncomingFriendInvite>& invite) {
    if (!invite) throw NullError("invite");
    if (_invite) _invite->OnStatusChanged.Unsubscribe(this);
    _invite = invite;
    _invite->OnStatusChanged.Subscribe(this, &UiFriendInviteListItem::UpdateData);
    _status->SetData(nullptr, invite);
    UpdateData();
}

void UiFriendInviteListItem::OnFrame() {
    if (_invite->Expired() && _btnAcceptInvitation->Interactable()) LockButtons();
}

void UiFriendInviteListItem::LockButtons(bool locked) {
    _btnAcceptInvitation->SetInteractable(!locked);
    _btnRejectInvitation->SetInteractable(!locked);
}

void UiFriendInviteListItem::OnAcceptInvitation() {
    using enum FriendsClient::InviteFriendResult;
    LockButtons();
    _invite->Accept([unlock = Bound(this, [this] { LockButtons(false); })](int64_t inviteId, auto result) mutable {
        InviteAnswerCallback(inviteId, result);
        if (result == MyLimit || result == OtherLimit) unlock(); // once there is room, it can be accepted
    });
}

void UiFriendInviteListItem::OnRejectInvitation() {
    LockButtons();
    _invite->Reject(&InviteAnswerCallback);
}

void UiFriendInviteListItem::InviteAnswerCallback(int64_t inviteId, FriendsClient::InviteFriendResult result) {
    if (result != FriendsClient::InviteFriendResult::Success) ReportFailure(inviteId, result);
}

void UiFriendInviteListItem::ReportFailure(int64_t inviteId, FriendsClient::InviteFriendResult result) {
    if (result == FriendsClient::InviteFriendResult::MyLimit)
        return FriendsUi::Tell({"FriendsInviteAnswerErrorCaption", "friends_list_full"});
    Log::Error("Answer invite {} failed. Code={}.", inviteId, EnumText(result));
    FriendsUi::Tell({"FriendsInviteAnswerErrorCaption", "FriendsInviteAnswerErrorDesc", EnumText(result)});
}
