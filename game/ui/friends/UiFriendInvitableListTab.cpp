#include "game/ui/friends/UiFriendInvitableListTab.h"

#include "game/kit/framework/GenericStatusMessage.h"
#include "game/ui/friends/UiFriendInviteListTab.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/FriendsModule.h"

COMPONENT(UiFriendInvitableListTab, BASE(UiFriendRowsTab))
COMPONENT(UiFriendInvitableListItem, BASE(UiFriendRow), HANDLER(OnAcceptInvitation))

void UiFriendInvitableListTab::UpdateInvitableFriends() {
    Clean();
    for (S::QuvId id : _friendsModule->InvitableFromBattles())
        FriendList->FindFriend(id, Bound(this, [this](const auto& player) { AddInvitableFriend(player); }));
}

void UiFriendInvitableListTab::AddInvitableFriend(const Ref<FriendsClient::IFriendContext>& player) {
    if (!player) return;
    if (player->IsMyFriend())
        SharedLogicCommand::FriendsModule::RemoveInvitable(player->FriendInfo()->Id.Value());
    else if (!player->InviteContext())
        AddRow<UiFriendInvitableListItem>(player)->OnHidden.Subscribe(this, &UiFriendInvitableListTab::OnRowHidden);
}

void UiFriendInvitableListTab::OnRowHidden() {
    _empty->SetActive(
        std::ranges::none_of(_container->Place().Children(), [](const auto& row) { return row->Owner().IsActive(); }));
}

void UiFriendInvitableListItem::UpdateData() {
    UiFriendRow::UpdateData();
    if (_context->IsMyFriend()) Hide();
}

void UiFriendInvitableListItem::Hide() {
    Owner().SetActive(false);
    OnHidden();
}

void UiFriendInvitableListItem::OnAcceptInvitation() {
    Hide();
    _context->InviteFriend(&InviteAnswerCallback)->Send();
}

void UiFriendInvitableListItem::InviteAnswerCallback(int64_t inviteId, FriendsClient::InviteFriendResult result) {
    Log::Info("InviteAnswerCallback | result: {}", EnumText(result));
    if (result == FriendsClient::InviteFriendResult::Success)
        Keldrath::GenericStatusMessage::ShowBriefly(Service<ILocalization>()->Get("friends_invitation_sent"));
    else if (result != FriendsClient::InviteFriendResult::AlreadyFriend)
        UiFriendInviteListItem::ReportFailure(inviteId, result);
}
