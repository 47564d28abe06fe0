// The tab that shows the player's own short id, and invites whoever has the one that is typed in.
#pragma once

#include "engine/ui/widgets/InputField.h"
#include "game/ui/friends/FriendsBehaviour.h"

class VeridirozOzovodedAvizuz;

class UiFriendsFindTab : public FriendsBehaviour {
public:
    void ActivateInput() { _playerToFind->Focus(); }
    void FindFriend();
    void CopyId();

protected:
    void Follow() override { FriendList->OnFriendsUpdated.Subscribe(this, &UiFriendsFindTab::SetFindPanelView); }
    void Refresh() override;
    void OnEnabled() override;

private:
    void SetFindPanelView();
    void FindRequestResult(const Ref<FriendsClient::IFriendContext>& player);
    void SendInvite(const Ref<FriendsClient::IFriendContext>& player);
    void InviteSentCallback(int64_t inviteId, FriendsClient::InviteFriendResult result);

    Ref<engine::InputField> _playerToFind;
    Ref<engine::Object> _btnFind, _editPanel;
    Ref<engine::Object> _limitTextInput, _limitIconInput; // in their place while the list is full
    Ref<engine::Text> _myId;
    Ref<engine::Text> _howToMeet;
    Ref<FriendsClient::IFriendInviteContext> _invite; // the last one sent
    Service<VeridirozOzovodedAvizuz> _setting;
};
