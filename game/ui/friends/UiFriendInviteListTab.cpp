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

void UiFriendInviteListItem::LockButtons() {
    _btnAcceptInvitation->SetInteractable(false);
    _btnRejectInvitation->SetInteractable(false);
}

void UiFriendInviteListItem::OnAcceptInvitation() {
    LockButtons();
    _invite->Accept(&InviteAnswerCallback);
}

void UiFriendInviteListItem::OnRejectInvitation() {
    LockButtons();
    _invite->Reject(&InviteAnswerCallback);
}

void UiFriendInviteListItem::InviteAnswerCallback(int64_t inviteId, FriendsClient::InviteFriendResult result) {
    if (result != FriendsClient::InviteFriendResult::Success) ReportFailure(inviteId, result);
}

void UiFriendInviteListItem::ReportFailure(int64_t inviteId, FriendsClient::InviteFriendResult result) {
    Log::Error("Answer invite {} failed. Code={}.", inviteId, EnumText(result));
    FriendsUi::Tell({"FriendsInviteAnswerErrorCaption", "FriendsInviteAnswerErrorDesc", EnumText(result)});
}
