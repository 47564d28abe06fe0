// The tab that lists who wants to be the player's friend, and its row with Accept and Decline.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/ui/friends/UiFriendRows.h"

class UiFriendInviteListTab : public UiFriendRowsTab {
protected:
    void OnEnabled() override { InitInvites(); }
    void Follow() override { FriendList->OnInvitesUpdated.Subscribe(this, &UiFriendInviteListTab::InitInvites); }
    void Refresh() override { InitInvites(); }

private:
    void InitInvites();
};

class UiFriendInviteListItem : public UiFriendRow {
public:
    void SetData(const Ref<FriendsClient::IIncomingFriendInvite>& invite);
    void OnAcceptInvitation();
    void OnRejectInvitation();
    static void ReportFailure(int64_t inviteId, FriendsClient::InviteFriendResult result);

protected:
    void OnFrame() override;
    void UpdateData() override { FriendsUi::ShowPlayer(*_infoItem, *_invite->FriendInfo()); }

private:
    static void InviteAnswerCallback(int64_t inviteId, FriendsClient::InviteFriendResult result);
    void LockButtons(bool locked = true);

    Ref<engine::Button> _btnAcceptInvitation, _btnRejectInvitation;
    Ref<FriendsClient::IIncomingFriendInvite> _invite;
};
