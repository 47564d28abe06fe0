// The tab of the players met in recent battles, and its row, which invites one of them to be a friend. It is filled
// once; a row goes when its player was invited or has become a friend.
#pragma once

#include "game/ui/friends/UiFriendRows.h"

class FriendsModule;

class UiFriendInvitableListTab : public UiFriendRowsTab {
protected:
    void Follow() override { UpdateInvitableFriends(); }

private:
    void UpdateInvitableFriends();
    void AddInvitableFriend(const Ref<FriendsClient::IFriendContext>& player);
    void OnRowHidden();

    Service<FriendsModule> _friendsModule;
};

class UiFriendInvitableListItem : public UiFriendRow {
public:
    Event<> OnHidden;

    void SetData(const Ref<FriendsClient::IFriendContext>& context) { SwitchContext(context); }
    void OnAcceptInvitation();

protected:
    void OnEnabled() override { UpdateData(); }
    void UpdateData() override;

private:
    static void InviteAnswerCallback(int64_t inviteId, FriendsClient::InviteFriendResult result);
    void Hide();
};
